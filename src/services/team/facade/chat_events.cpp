/*
 * Handles what the chat server reports to the player: chat lines, lives, kicks, invitations and
 * the answers to gift requests. Lines are held in chats, in order, while ChatDict gives the place
 * of each by its id, so they come and go here through PutMessage, RemoveMessage and ClearChats,
 * which keep the two in step. A handler that adds or removes lines then raises
 * OnMyChatValueChanged. Offline lives are stored first and confirmed to the server afterwards.
 * News about members only starts a new read of the team or the membership, for which the handler
 * doesn't wait.
 */
#include "engine/core/encoding/utf8.h"
#include "engine/core/json/json_record.h"
#include "engine/core/preferences.h"
#include "foundation/diagnostics/assertion.h"
#include "platform/age/controllers.h"
#include "services/team/chat/qorvi_chat_server_connector.h"
#include "services/team/facade/open_helps.h"
#include "services/team/operations.h"
#include "services/team/team_db_controller.h"

#include <algorithm>

#include <fmt/format.h>

namespace services::team {

using foundation::Assertion;
using foundation::QorviLogger;
using platform::age_signals::Controllers;
using platform::age_signals::Restrictions;

namespace {

// The server sends lives again until it has heard that they have arrived, which a stop may prevent. These are
// the ids of the last that came.
constexpr const char* lastHeartIdsKey = "QorviTroupel_LastHeartIds_Key";

// These three set off a new read of the team in OnChatMessageAdded. Other subtypes, such as
// Promote or AcceptJoin, are just stored.
bool TellsOfMembers(const ChatMessage& message) {
    return message.SubType == ChatSubType::Join || message.SubType == ChatSubType::Leave ||
           message.SubType == ChatSubType::Kicked;
}

}  // namespace

// -- the list

bool TeamDBController::PutMessage(const ChatMessage& message) {
    // chats.size() is the place that push_back gives the line below, so it has to be read before.
    // With two lines stored, a new id gets place 2. A known id keeps its old place, as try_emplace
    // leaves an existing entry alone.
    const auto [place, isNew] = ChatDict.try_emplace(message.UId, chats.size());
    if (isNew) {
        chats.push_back(message);
    } else {
        chats[place->second] = message;
    }
    return isNew;
}

// chatId has to be a copy: OnHeartCountRaised passes the UId of an element of chats, which
// erase_if overwrites or destroys. An unknown id gives 0 and leaves the list as it is.
size_t TeamDBController::RemoveMessage(std::string chatId) {
    if (ChatDict.erase(chatId) == 0) return 0;
    const size_t removed =
        std::erase_if(chats, [&](const ChatMessage& message) { return message.UId == chatId; });
    // The lines behind the gap have moved up. With a, b and c at 0, 1 and 2, removing b puts c at
    // 1, while ChatDict would still say 2.
    for (size_t place = 0; place < chats.size(); ++place)
        ChatDict[chats[place].UId] = place;
    return removed;
}

void TeamDBController::ClearChats() {
    chats.clear();
    ChatDict.clear();
}

// Gives the first request for lives by this player, or null if he has none. The pointer goes into
// chats, so it holds only until a line is added or removed.
ChatMessage* TeamDBController::GetHeartMessage(const std::string& userId) {
    const auto found = std::ranges::find_if(chats, [&](const ChatMessage& message) {
        return message.Type == ChatType::HeartRequest && message.SenderId == userId;
    });
    return found == chats.end() ? nullptr : &*found;
}

void TeamDBController::OnChatMessageAdded(const ChatMessage& message) {
    if (!Assertion::Check(!message.UId.empty(), Line("OnChatMessageAdded chatMessage.UId can't be null")))
        return;
    // Only what players write is held back. A notice of a join or a kick must still reach
    // FollowTeam below.
    if (IsWrittenByPlayers(message.Type) && Controllers::IsRestricted(Restrictions::Chat)) return;
    const bool isNew = PutMessage(message);
    QorviLogger::Log(isNew ? Line("OnChatMessageAdded message: ") + message.Message
                           : Line("OnChatMessageUpdated(via Added) chatId: ") + message.UId);
    // A line that comes again replaces the stored one and needs no further read of the team.
    if (isNew && TellsOfMembers(message)) Start(FollowTeam());
    OnMyChatValueChanged.ThrottleInvoke(chats);
}

// Replaces the list with the server's whole log. Rewards are looked for once the list is full,
// because RewardOpenHelps searches ChatDict, and before OpenHelps::Clear throws the notes away.
void TeamDBController::OnChatMessageListUpdated(const std::vector<ChatMessage>& messages) {
    const bool isRestricted = Controllers::IsRestricted(Restrictions::Chat);
    ClearChats();
    for (const ChatMessage& message : messages) {
        if (isRestricted && IsWrittenByPlayers(message.Type)) continue;
        // A message without an id isn't stored, and a repeated id replaces the earlier line in its
        // place. Messages with the ids a, a and b give a count of 2 and one warning, for message
        // 1.
        if (message.UId.empty() || !PutMessage(message))
            QorviLogger::LogWarning(Line(fmt::format(
                "OnChatMessageListUpdated : message {} has no id of its own", &message - messages.data())));
    }
    QorviLogger::Log(Line(fmt::format("OnChatMessageListUpdated count: {}", chats.size())));
    RewardOpenHelps();
    // What the whole log doesn't show never arrived.
    if (helpsUnderWay == 0) OpenHelps::Clear();
    OnMyChatValueChanged.ThrottleInvoke(chats);
}

void TeamDBController::OnChatMessageRemoved(const std::string& chatId) {
    if (!Assertion::Check(!chatId.empty(), Line("OnChatMessageRemoved : chatId can't be null or empty")))
        return;
    const size_t removeCount = RemoveMessage(chatId);
    QorviLogger::Log(
        Line(fmt::format("OnChatMessageRemoved chatId: {}, removeCount:{}", chatId, removeCount)));
    OnMyChatValueChanged.ThrottleInvoke(chats);
}

// -- lives

void TeamDBController::GiveHeart(const HeartData& heart) {
    Settings().AfterReceiveHeart(heart.senderName);
    Settings().AfterReceiveHeart(Heart{heart._id, heart.userId, heart.senderName});
}

void TeamDBController::OnOnlineHeartReceived(const HeartData& heart) {
    if (!Assertion::Check(!heart.senderName.empty(),
                          Line("OnOnlineHeartReceived : senderName can't be null or empty")))
        return;
    QorviLogger::Log(Line("OnOnlineHeartReceived senderName: ") + heart.senderName);
    GiveHeart(heart);
}

void TeamDBController::OnOfflineHeartReceived(const std::vector<HeartData>& hearts) {
    QorviLogger::Log(Line(fmt::format("OnHeartReceived Received heart count: {}", hearts.size())));
    if (!hearts.empty()) Start(TakeHearts(hearts));
}

engine::Task<> TeamDBController::TakeHearts(std::vector<HeartData> hearts) {
    // Whether there is a wait must be asked before the co_await, which takes the task away. If the
    // answer is no, nothing is stored or confirmed, so the server still has the lives to send
    // again.
    engine::Task<bool> receiving = MayReceiveHearts();
    const bool hasToWait = !receiving.IsDone();
    if (!co_await std::move(receiving)) co_return;
    if (hasToWait) {
        // The player's other phone may have taken them meanwhile, and its game be here by now. The server
        // knows what is still to be had.
        chat.ResetCoolDowns();
        co_return co_await CheckHearts();
    }
    {
        // All are stored before the server forgets them, or none.
        const engine::Preferences::Batch together;
        const std::string lastIds = engine::Preferences::Current().GetString(lastHeartIdsKey);
        const auto given = engine::Split(lastIds, '\n');
        std::string ids;
        for (const HeartData& heart : hearts) {
            // With a and b noted last time and a, b and c arriving now, only c is given. A life
            // without an id can't be recognised, so it is given whenever it comes.
            if (heart._id.empty() || std::ranges::count(given, heart._id) == 0) GiveHeart(heart);
            ids += heart._id + '\n';
        }
        // Replaces the old ids with those of this delivery, including the ones just skipped, since
        // they may come once more.
        engine::Preferences::Current().SetString(lastHeartIdsKey, ids);
    }
    // Follows the closed batch. If this confirmation is lost, the same lives come again, and the
    // stored ids keep them from counting twice.
    co_await chat.HeartMessageReceiveOk(Settings().MyUserId());
}

void TeamDBController::OnHeartCountRaised(const std::string& requestUserId, const std::string& senderUserId) {
    if (!CheckGiven(Line("OnHeartCountRaised : "),
                    {{"requestUserId", requestUserId}, {"senderUserId", senderUserId}}))
        return;
    QorviLogger::Log(Line(
        fmt::format("OnHeartCountRaised requestUserId:{}, senderUserId: {}", requestUserId, senderUserId)));
    ChatMessage* const request = GetHeartMessage(requestUserId);
    if (!request) return;

    request->HeartSenderIdList.push_back(senderUserId);
    if (senderUserId == Settings().MyUserId())
        QorviLogger::Log(Line("OnHeartCountRaised : My heart raise request"));
    // Has to come before RemoveMessage: RewardOpenHelps looks for the player among the senders of
    // a request that is still in the list.
    RewardOpenHelps();
    // A full request leaves the list without waiting for the server. If OnChatMessageRemoved comes
    // for it later, RemoveMessage finds nothing and returns 0.
    if (request->HeartSenderIdList.size() >= heartsPerRequest) RemoveMessage(request->UId);
    OnMyChatValueChanged.ThrottleInvoke(chats);
}

// -- membership

void TeamDBController::OnKickedRequested(const std::string& kickedUserId) {
    if (!CheckGiven(Line("OnKickedRequested : "), {{"kickedUserId", kickedUserId}})) return;
    QorviLogger::Log(Line("OnKickedRequested kickedUserId: ") + kickedUserId);
    // The team id is read here, before FollowMembership can replace the membership it belongs to.
    Start(chat.LeaveTeamChatAsync(Settings().MyTeamId()));
    // That list still has the team which has just barred him.
    teamListCachingExpiredTime = {};
    Start(FollowMembership());
}

void TeamDBController::OnTeamInvited(const std::string& teamId) {
    if (!Assertion::Check(!teamId.empty(), Line("OnTeamInvited : teamId can't be null or empty"))) return;
    QorviLogger::Log(Line("OnTeamInvited teamId: ") + teamId);
    Start(FollowMembership());
}

// -- gifts

void TeamDBController::OnReceiveGiftRequested(const ReceiveGiftRequestResponseData& data) {
    QorviLogger::Log(Line("OnReceiveGiftRequested : ") + engine::ToJsonText(data));
    // Only a success closes the gift in the stored line. A line that has left the list is passed
    // over, and the listeners are told in either case.
    if (const auto gift = ChatDict.find(data.chatId); data.success && gift != ChatDict.end())
        chats[gift->second].CanReceiveReward = false;
    OnReceiveGiftRequestedAction.ThrottleInvoke(data.success, data.chatId, data.message);
}

void TeamDBController::OnSendGiftRequested(const SendGiftRequestResponseData& data) {
    QorviLogger::Log(Line("OnSendGiftRequested : ") + engine::ToJsonText(data));
    OnSendGiftRequestedAction.ThrottleInvoke(data.success, data.message);
}

void TeamDBController::OnRequestGiftRequested(const RequestGiftRequestResponseData& data) {
    QorviLogger::Log(Line("OnRequestGiftRequested : ") + engine::ToJsonText(data));
    OnRequestGiftRequestedAction.ThrottleInvoke(data.success, data.message);
}

void TeamDBController::OnTransferGiftRequested(const TransferGiftRequestResponseData& data) {
    QorviLogger::Log(Line("OnTransferGiftRequested : ") + engine::ToJsonText(data));
    OnTransferGiftRequestedAction.ThrottleInvoke(data.success, data.message, data.chat);
}

}  // namespace services::team
