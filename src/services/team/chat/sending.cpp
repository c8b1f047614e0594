/*
 * Sends the player's requests to the chat server. A method checks its arguments, fills a record
 * from sent_records.h, turns it into JSON and emits it under its event name. Chat lines, requests
 * for lives and lives given go through Deliver instead, with a Deed that tells what is being done
 * and a limit on the waiting. The request for the log is held back while an earlier one may still
 * be answered, by way of state that OnChatLogEvent resets.
 */
#include "engine/core/json/json_record.h"
#include "foundation/diagnostics/assertion.h"
#include "services/team/chat/qorvi_chat_constants.h"
#include "services/team/chat/qorvi_chat_data_converter.h"
#include "services/team/chat/qorvi_chat_server_connector.h"
#include "services/team/chat/sent_records.h"
#include "services/team/operations.h"

// A check that fails is reported, and the event is sent all the same.

namespace services::team {

using engine::Task;
using engine::ToJson;
using foundation::Assertion;
using Connector = QorviChatServerConnector;
using Events = QorviChatConstants;

namespace {

// Gives a finished task to methods that pass on the task of another call and so can't use
// co_return themselves.
Task<bool> NotSent() {
    co_return false;
}

// In seconds: of a player who waits for it, and of the lines that the game writes by itself. The first is a
// little less than what a screen waits for.
constexpr double playersPatience = 9, gamesPatience = 60;

}  // namespace

Task<bool> Connector::RequestAllChatLogAsync(std::string teamId, Force forceRequest) {
    // Here a failed check does stop the request, unlike in the other methods.
    if (!CheckGiven(Line("RequestAllChatLogAsync : "), {{"teamId", teamId}})) co_return false;
    // The server may have failed to give it.
    const bool isUnderWay = logAskedAt && Now() - *logAskedAt <= LongestAnswer();
    // Force::Yes passes over both conditions. Otherwise the log must not have arrived yet, and no
    // question may be open. If LongestAnswer were 10 seconds, a question asked 4 seconds ago would
    // block this one, and one asked 11 seconds ago would count as lost.
    const bool isDue = forceRequest == Force::Yes || (!_chatLogUpdated && !isUnderWay);
    if (!isDue || !HasTroupel("RequestAllChatLogAsync")) co_return false;
    // Set before the wait, so that a second call made during the sending sees a request under way.
    logAskedAt = Now();
    const bool isSent = co_await EmitStringAsJsonAsync(
        Events::ChatLogEvent, ToJson(ChatLogRequestData{teamId, troupel->MyUserId()}));
    // Nothing will answer a request that wasn't sent, so the next call may try again at once.
    // After a successful send the mark stays until the log arrives or the time runs out.
    if (!isSent) logAskedAt.reset();
    co_return isSent;
}

Task<bool> Connector::SendChatAsync(std::string teamId, std::string userId, std::string userName,
                                    ChatType chatType, std::string message, ChatSubType chatSubType) {
    const std::string prefix = Line("SendChatAsync : ");
    // The results are ignored on purpose of the rule above: these calls only report.
    CheckGiven(prefix, {{"teamId", teamId}, {"userId", userId}, {"userName", userName}});
    Assertion::Check(chatType != ChatType::None, prefix + "chatType is None");
    CheckGiven(prefix, {{"message", message}});
    const ChatRequestData request{teamId,
                                  QorviChatDataConverter::ConvertChatTypeToChatTypeString(chatType),
                                  QorviChatDataConverter::ConvertChatSubTypeToChatSubTypeString(chatSubType),
                                  userId,
                                  userName,
                                  message};
    // A line that players write themselves gets 9 seconds, and one that the game writes gets 60,
    // since nobody watches for it. The deed is made of team, type and author, without the text.
    return Deliver(Deed::Writing(teamId, chatType, userId),
                   IsWrittenByPlayers(chatType) ? playersPatience : gamesPatience, teamId, Events::ChatEvent,
                   ToJson(request));
}

Task<bool> Connector::DeleteChatAsync(std::string teamId, std::string chatId) {
    CheckGiven(Line("DeleteChatAsync : "), {{"teamId", teamId}, {"chatId", chatId}});
    return EmitStringAsJsonAsync(Events::DeleteChatEvent, ToJson(DeleteChatRequestData{teamId, chatId}));
}

Task<bool> Connector::KickAsync(std::string teamId, std::string kickedUserId) {
    CheckGiven(Line("KickAsync : "), {{"teamId", teamId}, {"kickedUserId", kickedUserId}});
    // KickRequestData is another name for ChatLogRequestData, so the kicked member's id goes out
    // as "userId".
    return EmitStringAsJsonAsync(Events::KickEvent, ToJson(KickRequestData{teamId, kickedUserId}));
}

Task<bool> Connector::ResponsePrivateTeamEnterAsync(std::string teamId, std::string requestUserId,
                                                    bool result) {
    CheckGiven(Line("ResponsePrivateTeamEnterAsync : "),
               {{"teamId", teamId}, {"requestUserId", requestUserId}});
    // The record has the result between the two ids, in another order than the parameters of this
    // method.
    return EmitStringAsJsonAsync(Events::JoinPrivateTeamResultEvent,
                                 ToJson(JoinPrivateTeamResultRequest{teamId, result, requestUserId}));
}

// -- lives

Task<bool> Connector::RequestHeartAsync(std::string teamId, std::string userId, std::string userName,
                                        ChatType chatType, std::string message) {
    const std::string prefix = Line("RequestHeartAsync : ");
    CheckGiven(prefix, {{"teamId", teamId}, {"userId", userId}, {"userName", userName}});
    Assertion::Check(chatType == ChatType::HeartRequest, prefix + "chatType is not HeartRequest");
    CheckGiven(prefix, {{"message", message}});
    // The record is filled by position: the user's id and name become requestUserId and
    // requestUserName.
    const RequestHeartData request{teamId, QorviChatDataConverter::ConvertChatTypeToChatTypeString(chatType),
                                   userId, userName, message};
    return Deliver(Deed::Writing(teamId, ChatType::HeartRequest, userId), playersPatience, teamId,
                   Events::RequestHeartEvent, ToJson(request));
}

Task<bool> Connector::SendHeartAsync(std::string teamId, std::string requestUserId) {
    CheckGiven(Line("SendHeartAsync : "), {{"teamId", teamId}, {"requestUserId", requestUserId}});
    // The giver is always the local player and is read from troupel, so without it there is
    // nothing to send.
    if (!HasTroupel("SendHeartAsync")) return NotSent();
    // Four values are given for five members, and chatId stays without a value.
    const HeartSendData life{teamId, requestUserId, troupel->MyUserId(), troupel->MyUserName()};
    // The pair of asker and giver is the same that OnRaiseHeartCountEvent hands to HearOfHelp when
    // the server reports a life given.
    return Deliver(Deed::Help(requestUserId, life.senderUserId), playersPatience, teamId,
                   Events::SendHeartEvent, ToJson(life));
}

Task<bool> Connector::CheckHeartMessageAsync(std::string userId) {
    CheckGiven(Line("CheckHeartMessageAsync : "), {{"userId", userId}});
    // CanInvoke is asked with a span of one hour. A refusal returns false just as a failed send
    // does, so the caller can't tell the two apart.
    if (!CanInvoke("CheckHeartMessageAsync", std::chrono::hours(1))) return NotSent();
    return EmitStringAsJsonAsync(Events::CheckHeartMessageEvent, ToJson(HeartListRequestData{userId}));
}

Task<bool> Connector::HeartMessageReceiveOk(std::string userId) {
    CheckGiven(Line("HeartMessageReceiveOk : "), {{"userId", userId}});
    // Built once, because the same request may be sent several times below.
    const engine::JsonValue request = ToJson(HeartMessageReceivedData{userId});
    foundation::QorviLogger::Log(Line("HeartMessageReceiveOk request only : ") + request.ToText());
    // The server takes each for the oldest list that it has shown.
    for (int others = std::exchange(unconfirmedLives, 0) - 1; others > 0; --others)
        Start(EmitStringAsJsonAsync(Events::HeartMessageReceiveEvent, request));
    // The caller gets the result of this last confirmation only. With three lists unconfirmed, the
    // loop starts two without waiting and this makes the third. With none the loop is skipped and
    // one still goes out. The count is set to zero before the first send, so a second call doesn't
    // confirm the same lists again.
    return EmitStringAsJsonAsync(Events::HeartMessageReceiveEvent, request);
}

// -- gifts

Task<bool> Connector::SendGiftRequestAsync(std::string teamId, std::string userId, std::string userName,
                                           std::string eventId, std::string subType) {
    CheckGiven(Line("SendGiftRequestAsync : "), {{"teamId", teamId},
                                                 {"userId", userId},
                                                 {"userName", userName},
                                                 {"eventId", eventId},
                                                 {"subType", subType}});
    // The record begins with the user and not the team, and userName fills its member name.
    return EmitStringAsJsonAsync(Events::SendGiftRequestEvent,
                                 ToJson(SendGiftRequestData{userId, teamId, userName, eventId, subType}));
}

Task<bool> Connector::ReceiveGiftRequestAsync(std::string userId, std::string chatId, std::string giftId) {
    CheckGiven(Line("ReceiveGiftRequestAsync : "),
               {{"userId", userId}, {"chatId", chatId}, {"giftId", giftId}});
    return EmitStringAsJsonAsync(Events::ReceiveGiftRequestEvent,
                                 ToJson(ReceiveGiftRequestData{userId, chatId, giftId}));
}

Task<bool> Connector::RequestGiftRequestAsync(std::string userId, std::string teamId, std::string name,
                                              RequestGiftRequestInfo requestInfo, int goalCount,
                                              std::string eventId, std::string subType) {
    // Only the ids and the name are checked. The goal, the index, the event id and the subtype go
    // out as they are given.
    CheckGiven(Line("RequestGiftRequestAsync : "),
               {{"userId", userId}, {"teamId", teamId}, {"name", name}, {"requestInfo.id", requestInfo.id}});
    return EmitStringAsJsonAsync(
        Events::RequestGiftRequestEvent,
        ToJson(RequestGiftRequestData{userId, teamId, name, requestInfo, goalCount, eventId, subType}));
}

Task<bool> Connector::TransferGiftRequestAsync(std::string userId, std::string teamId, std::string chatId,
                                               std::string senderName, int count) {
    CheckGiven(Line("TransferGiftRequestAsync : "),
               {{"userId", userId}, {"teamId", teamId}, {"chatId", chatId}, {"senderName", senderName}});
    // The count isn't checked here and is sent as given, even when it is zero or negative.
    return EmitStringAsJsonAsync(Events::TransferGiftRequestEvent,
                                 ToJson(TransferGiftRequestData{userId, teamId, chatId, senderName, count}));
}

}  // namespace services::team
