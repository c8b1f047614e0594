/*
 * Holds the words that go over the chat socket, so that sender, handler and converter spell them
 * alike. The event names are what the connector subscribes to or emits under. The one-letter types
 * and the subtype words are paired with ChatType and ChatSubType in the converter's two tables. A
 * changed value changes what is said to the server, so it has to match the server's own word.
 */
#pragma once

namespace services::team {

// The chat server's words.
struct QorviChatConstants {
    // This one comes in. The connector answers it with ResponseInfoEvent and the user id, and
    // holds its queued events back until then.
    static constexpr const char* RequestInfoEvent = "requestInfo";
    static constexpr const char* ResponseInfoEvent = "responseInfo";
    static constexpr const char* EnterTeamChatEvent = "enterTeamChat";
    static constexpr const char* EnterTeamResultEvent = "enterTeamResult";
    static constexpr const char* LeaveTeamChatEvent = "leaveTeamChat";
    static constexpr const char* LeaveTeamResultEvent = "leaveTeamResult";
    static constexpr const char* ChatLogEvent = "chatlog";
    static constexpr const char* ChatEvent = "chat";
    static constexpr const char* RequestHeartEvent = "requestHeart";
    static constexpr const char* KickEvent = "kick";
    static constexpr const char* DeleteChatEvent = "deleteChat";
    static constexpr const char* SendHeartEvent = "sendHeart";
    static constexpr const char* HeartReceiveEvent = "heartReceive";
    static constexpr const char* RaiseHeartCountEvent = "raiseHeartCount";
    static constexpr const char* CheckHeartMessageEvent = "checkHeartMessage";
    static constexpr const char* HeartMessageEvent = "heartMessage";
    static constexpr const char* HeartMessageReceiveEvent = "heartMessageReceive";
    static constexpr const char* JoinPrivateTeamResultEvent = "joinPrivateTeamResult";
    static constexpr const char* SendGiftRequestEvent = "sendGift";
    static constexpr const char* ReceiveGiftRequestEvent = "receiveGift";
    static constexpr const char* RequestGiftRequestEvent = "requestGift";
    static constexpr const char* TransferGiftRequestEvent = "transferGift";

    // A letter added here is read as None until typeLetters has a pair for it, since the lookup
    // falls back to its first entry.
    static constexpr const char* NormalMessageType = "n";
    static constexpr const char* SystemMessageType = "s";
    static constexpr const char* HeartMessageType = "h";
    static constexpr const char* JoinMessageType = "j";
    static constexpr const char* KickMessageType = "k";
    static constexpr const char* EventMessageType = "e";
    static constexpr const char* GiftMessageType = "g";
    static constexpr const char* RequestMessageType = "r";
    static constexpr const char* UnknownMessageType = " ";

    static constexpr const char* JoinSubType = "join";
    // WithdrawFarewell looks for this word in the "subType" of deeds that aren't over, so a
    // farewell must be sent with the same word.
    static constexpr const char* LeaveSubType = "leave";
    static constexpr const char* KickedSubType = "kicked";
    static constexpr const char* AcceptJoinSubType = "accept";
    static constexpr const char* PromoteSubType = "promote";
    static constexpr const char* DemoteSubType = "demote";
    static constexpr const char* PremiumSubType = "premium";
    static constexpr const char* RequestSubType = "request";
    static constexpr const char* DefaultSubType = "";
};

}  // namespace services::team
