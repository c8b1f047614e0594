/*
 * Takes the events of the chat server, turns their records into chat messages or plain values, and
 * calls the connector's own events with them. Handlers that matter only to a team member go
 * through HandleInTeam, and the answers about gifts are logged and passed straight on. Three
 * members are shared with the sending side: logAskedAt and _chatLogUpdated decide whether the log
 * is asked for again, and unconfirmedLives counts the lists of lives still to be confirmed.
 */
#include "engine/core/json/json_record.h"
#include "foundation/diagnostics/assertion.h"
#include "platform/core/warn_on_failure.h"
#include "platform/http/json_validator.h"
#include "services/team/chat/qorvi_chat_data_converter.h"
#include "services/team/chat/qorvi_chat_server_connector.h"
#include "services/team/operations.h"

namespace services::team {

using foundation::QorviLogger;
using platform::WarnOnFailure;
using Connector = QorviChatServerConnector;

namespace {

// In the log, who has answered a request for lives may stand in `extra`.
void TakeSendersFromExtra(ChatLogData& record) {
    // Text that is empty or no JSON is an ordinary case and leaves the senders as they were read.
    // Only valid JSON of the wrong shape gets as far as the catch below.
    if (record.extra.empty() || !platform::JsonValidator::Validate(record.extra)) return;
    try {
        // The senders are replaced, not added to, and only once the parse has succeeded:
        // {"sender":["a","b"]} leaves exactly a and b.
        record.senders = engine::FromJsonText<ChatExtraData>(record.extra).sender;
    } catch (const engine::JsonError& error) {
        foundation::Assertion::Check(false,
                                     fmt::format("QorviChatServerConnector::OnChatLogEvent Exception Occured:"
                                                 "the extra of {}: {}",
                                                 record._id, error.what()));
    }
}

}  // namespace

void Connector::OnChatLogEvent(const engine::JsonValue& log) {
    QorviLogger::Log(Line("OnChatLogEvent response"));
    // Cleared before the log is read, so that one which can't be read doesn't hold back the next
    // request as if an answer were still to come.
    logAskedAt.reset();
    WarnOnFailure(Line("OnChatLogEvent error : "), [&] {
        std::vector<ChatMessage> messages;
        for (ChatLogData& record : ReadChatLog(log)) {
            // Must come before the conversion, which is given the record with its final senders.
            TakeSendersFromExtra(record);
            messages.push_back(QorviChatDataConverter::ConvertChatLogDataToChatMessage(record));
        }
        // Reached only when the whole list has been converted. If ReadChatLog throws, the flag
        // keeps its value and no listener hears of a partial log.
        _chatLogUpdated = true;
        HearOf(messages);
        ChatMessageListUpdated.Call(messages);
    });
}

void Connector::OnChatEvent(const engine::JsonValue& chat) {
    QorviLogger::Log(Line("OnChatReceived response: ") + chat.ToText());
    // The work below dereferences troupel, so nothing may be done without it.
    if (!HasTroupel("OnChatEvent")) return;
    WarnOnFailure(Line("OnChatEvent error : "), [&] {
        const ChatMessage message =
            QorviChatDataConverter::ConvertChatLogDataToChatMessage(engine::FromJson<ChatLogData>(chat));
        HearOf(message);
        // For a member of team A, a message of A is announced and one of B goes no further than
        // HearOf. Without a team, only a system line in the player's own name counts, and it is
        // taken as an invitation.
        if (!IsBlank(troupel->MyTeamId())) {
            if (message.TeamId == troupel->MyTeamId()) ChatMessageAdded.Call(message);
        } else if (message.Type == ChatType::System && message.SenderId == troupel->MyUserId()) {
            // Whoever accepts a request posts a line in the new member's name.
            TeamInvited.Call(message.TeamId);
        }
    });
}

void Connector::HandleInTeam(std::string_view handler, const std::function<void()>& work) {
    // Without a team the event is dropped before it is logged.
    if (!HasTroupel(handler) || IsBlank(troupel->MyTeamId())) return;
    QorviLogger::Log(Line(handler) + " response");
    WarnOnFailure(Line(handler) + " error : ", work);
}

void Connector::OnDeleteChatEvent(const DeleteChatResponseData& data) {
    HandleInTeam("OnDeleteChatEvent", [&] { ChatMessageDeleted.Call(data.chatId); });
}

void Connector::OnKickEvent(const KickData& data) {
    HandleInTeam("OnKickEvent", [&] {
        // Word of another member's kick ends here. For the player's own, the cache is cleared
        // first, so listeners already find it empty.
        if (data.userId != troupel->MyUserId()) return;
        ClearTeamChatCache();
        KickedRequested.Call(data.userId);
    });
}

void Connector::OnHeartReceived(const HeartReceivedData& data) {
    // The event brings nothing but a name, so the id and the user id stay empty.
    HandleInTeam("OnHeartReceived", [&] { OnlineHeartReceived.Call({"", "", data.userName}); });
}

void Connector::OnRaiseHeartCountEvent(const RaiseHeartCountReceivedData& data) {
    HandleInTeam("OnRaiseHeartCountEvent", [&] {
        HearOfHelp(data.requestUserId, data.senderUserId);
        HeartCountRaised.Call(data.requestUserId, data.senderUserId);
    });
}

void Connector::OnHeartMessageEvent(const std::optional<std::vector<HeartData>>& hearts) {
    QorviLogger::Log(Line("OnHeartMessageEvent response"));
    // Counted before listeners are called, so that one which confirms at once finds this list
    // included. A null or empty list needs no confirmation and isn't counted, though listeners
    // still get an empty vector.
    if (hearts && !hearts->empty()) ++unconfirmedLives;
    WarnOnFailure(Line("OnHeartMessageEvent error : "),
                  [&] { OfflineHeartReceived.Call(hearts.value_or(std::vector<HeartData>())); });
}

void Connector::OnReceiveGiftRequestEvent(const ReceiveGiftRequestResponseData& data) {
    // The record is written back to JSON through its own Fields, so the log shows what was
    // understood and not the raw text.
    QorviLogger::Log(Line("OnReceiveGiftRequestEvent, data : ") + engine::ToJsonText(data));
    OnReceiveGiftRequested.Call(data);
}

void Connector::OnSendGiftRequestEvent(const SendGiftRequestResponseData& data) {
    QorviLogger::Log(Line("OnSendGiftRequestEvent, data : ") + engine::ToJsonText(data));
    OnSendGiftRequested.Call(data);
}

void Connector::OnRequestGiftRequestEvent(const RequestGiftRequestResponseData& data) {
    QorviLogger::Log(Line("OnRequestGiftRequestEvent, data : ") + engine::ToJsonText(data));
    OnRequestGiftRequested.Call(data);
}

void Connector::OnTransferGiftRequestEvent(const TransferGiftRequestResponseData& data) {
    QorviLogger::Log(Line("OnTransferGiftRequestEvent, data : ") + engine::ToJsonText(data));
    OnTransferGiftRequested.Call(data);
}

}  // namespace services::team
