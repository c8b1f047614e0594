/*
 * Keeps one socket to the chat server, says on it who the player is, and sends events once they
 * may go. Init must come first; ConnectAsync then creates the socket manager, subscribes the
 * handlers and opens it. OnRequestInfoEvent sends the user id and sets registered, which lets the
 * queue in EmitStringAsJsonAsync move. Entering and leaving a room go through that queue and keep
 * EnteredTeamList, which decides whether a deed may be posted. A lost line sets unfinished deeds
 * back to waiting, while the room caches stay until they are cleared.
 */
#include "services/team/chat/qorvi_chat_server_connector.h"

#include "engine/core/clock.h"
#include "engine/net/socket_io/socket_manager.h"
#include "foundation/diagnostics/assertion.h"
#include "platform/account/ostrane_helper.h"
#include "platform/core/warn_on_failure.h"
#include "platform/rest/rest_call.h"
#include "platform/utilities/dispose_guard.h"
#include "services/team/chat/qorvi_chat_constants.h"
#include "services/team/chat/sent_records.h"
#include "services/team/operations.h"
#include "services/team/troupel_config.h"

#include <algorithm>

#include <fmt/format.h>

namespace services::team {

using engine::Task;
using foundation::Assertion;
using foundation::QorviLogger;
using platform::OstraneHelper;
using platform::WarnOnFailure;
using Connector = QorviChatServerConnector;

namespace {

// Anybody may learn a user id, so the token proves that it is ours.
engine::JsonValue ProofOfAccount() {
    return engine::JsonObject{{"token", OstraneHelper::AccessToken().Reveal()}};
}

}  // namespace

// The timeout is read once, here, and is const: a later change of the configuration doesn't reach
// this object.
Connector::QorviChatServerConnector() : TimeoutSec(TroupelConfig::TimeOutSecond()) {}

std::string Connector::Line(std::string_view text) {
    return fmt::format("QorviChatServerConnector :: {}", text);
}

bool Connector::HasTroupel(std::string_view operation) const {
    return troupel || Assertion::Check(false, Line(operation) + " : troupel is null");
}

void Connector::Init(std::shared_ptr<Troupel> settings) {
    if (!settings) {
        QorviLogger::Log(Line("Init failed, troupel is null"));
        // Settings from an earlier Init stay in force when null is given.
        return QorviLogger::LogWarning("troupel is null");
    }
    QorviLogger::Log(Line("Init ChatServerURL : ") + settings->ChatServerURL());
    troupel = std::move(settings);
}

// -- the connection

bool Connector::Connected() const {
    // Both must be open, the manager's line and the socket on it. An open line alone is not enough
    // to emit.
    return socketManager && socketManager->CurrentState() == engine::socket_io::SocketManager::State::Open &&
           socketManager->GetSocket().IsOpen();
}

Task<bool> Connector::ConnectAsync() {
    if (Connected()) {
        QorviLogger::Log(Line("ConnectAsync : passed, already connected"));
        co_return true;
    }
    // The exchange sets the flag and tells its former value in one step. The guard is made only
    // after this check, so a call that is turned away can't clear the flag of the one still
    // running.
    if (std::exchange(_connecting, true)) {
        QorviLogger::LogWarning(Line("ConnectAsync : cancelled, already connecting"));
        co_return false;
    }
    const platform::DisposeGuard ended([this] { _connecting = false; });
    WarnOnFailure(Line("InitSocketIO : "), [this] { InitSocketIO(); });
    // It may be disconnected before it has connected.
    const bool isOpening = socketManager != nullptr;
    // Ends early when DisposeSocketIO drops the manager during the wait. isOpening keeps a manager
    // that was never created from being taken for one that was dropped.
    co_await WaitAtMost(TimeoutSec, [&] { return Connected() || (isOpening && !socketManager); });
    const bool isConnected = Connected();
    if (!isConnected) QorviLogger::LogWarning(Line("ConnectAsync, error : timeout"));
    co_return isConnected;
}

Task<bool> Connector::DisconnectAsync() {
    if (!socketManager) {
        QorviLogger::Log(Line("DisconnectAsync : passed, already disconnected"));
        co_return true;
    }
    // The flag works as in ConnectAsync: the guard comes after the check, so only the call that
    // set it clears it.
    if (std::exchange(_disconnecting, true)) {
        QorviLogger::LogWarning(Line("DisconnectAsync : cancelled, already disconnecting"));
        co_return false;
    }
    const platform::DisposeGuard ended([this] { _disconnecting = false; });
    co_return WarnOnFailure(Line("DisconnectAsync, error : "), [this] { DisposeSocketIO(); });
}

void Connector::InitSocketIO() {
    using namespace engine::socket_io;
    // What is thrown here ends in ConnectAsync's WarnOnFailure as a warning. This check also
    // guards the uses of troupel below.
    if (!Initialized()) throw std::logic_error("InitSocketIO must be called after Init");
    if (socketManager) return QorviLogger::LogWarning(Line("InitSocketIO socketManager is not null"));
    if (troupel->MyUserId().empty()) throw std::runtime_error("InitSocketIO UserId is null or empty");
    // With autoConnect off, nothing is opened before Subscribe has run, so the first events find
    // their handlers. ProofOfAccount is passed as a function, not as a finished token.
    socketManager = SocketManager::Create(
        troupel->ChatServerURL() + "/socket/", std::make_unique<JsonPacketParser>(),
        {.autoConnect = false, .timeout = TimeoutSec, .authentication = ProofOfAccount});
    Subscribe(socketManager->GetSocket());
    socketManager->Open();
}

void Connector::Subscribe(engine::socket_io::Socket& socket) {
    using namespace engine::socket_io;
    using Names = QorviChatConstants;
    // Data is deduced from the handler's parameter, so the signature alone decides what the
    // payload is parsed into. The handlers hold a bare this, so the connector must outlive the
    // socket.
    const auto on = [&]<typename Data>(const char* eventName, void (Connector::*handler)(const Data&)) {
        socket.On<Data>(eventName, std::bind_front(handler, this));
    };
    on(Names::RequestInfoEvent, &Connector::OnRequestInfoEvent);
    on(Names::EnterTeamResultEvent, &Connector::OnEnterTeamResultEvent);
    on(Names::ChatEvent, &Connector::OnChatEvent);
    on(Names::ChatLogEvent, &Connector::OnChatLogEvent);
    on(Names::HeartReceiveEvent, &Connector::OnHeartReceived);
    on(Names::RaiseHeartCountEvent, &Connector::OnRaiseHeartCountEvent);
    on(Names::HeartMessageEvent, &Connector::OnHeartMessageEvent);
    on(Names::DeleteChatEvent, &Connector::OnDeleteChatEvent);
    on(Names::KickEvent, &Connector::OnKickEvent);
    on(Names::LeaveTeamResultEvent, &Connector::OnLeaveTeamResultEvent);
    // The answer may be missing. Then an empty sid is passed on, and OnConnected reports it.
    socket.On<std::optional<ConnectResponse>>(
        SocketIOEvent::Connect, [this](const auto& answer) { OnConnected(answer ? answer->sid : ""); });
    socket.On<>(SocketIOEvent::Disconnect, [this] { OnDisconnected(); });
    socket.On<Error>(SocketIOEvent::Error, [this](const Error& error) { OnError(error); });
    on(Names::ReceiveGiftRequestEvent, &Connector::OnReceiveGiftRequestEvent);
    on(Names::SendGiftRequestEvent, &Connector::OnSendGiftRequestEvent);
    on(Names::RequestGiftRequestEvent, &Connector::OnRequestGiftRequestEvent);
    on(Names::TransferGiftRequestEvent, &Connector::OnTransferGiftRequestEvent);
}

// Needs a manager; DisconnectAsync checks for one first. registered and EnteredTeamList are left
// alone here, as ClearAllCache resets them.
void Connector::DisposeSocketIO() {
    socketManager->Close();
    socketManager.reset();
    isRefused = false;
}

void Connector::OnConnected(const std::string& sid) {
    isRefused = false;
    // Advance counts silence from here if the deed is older: with since at 100, connectedAt at 130
    // and now 135, it has waited 5 seconds, not 35.
    connectedAt = Now();
    // Both measure the present line only. Until the first answer on it, LongestAnswer falls back
    // to TimeoutSec.
    entryAskedAt = entryTook = {};
    Assertion::Check(!sid.empty(), Line("OnConnected : sid is null"));
    QorviLogger::Log(Line("OnConnected sid : ") + sid);
    SocketStatusChanged.Call(SocketStatusEvent::Connected);
}

void Connector::OnError(const engine::socket_io::Error& error) {
    QorviLogger::LogWarning(
        Line(fmt::format("OnError, {}error : {}", error.code == 0 ? "Not Critical " : "", error.ToString())));
    // Whether the session has ended only the account's own service can say: without the chat one can play.
    if (platform::IsSessionRefusal(error.message)) isRefused = true;
}

void Connector::OnDisconnected() {
    QorviLogger::Log(Line("OnDisconnected"));
    ++lostLines;
    unconfirmedLives = 0;
    // What was sent on the lost line may be posted again on the next. posts isn't reset, so the
    // limit on posts holds across lines.
    for (Deed& deed : deeds) {
        if (!deed.IsOver()) deed.Become(Deed::State::Waiting);
    }
    // Comes last, so that listeners already see the new LostLines and the deeds set back.
    SocketStatusChanged.Call(SocketStatusEvent::Disconnected);
}

void Connector::OnRequestInfoEvent(const RequestInfoResponseData& data) {
    QorviLogger::Log(Line("OnRequestInfoEvent cid : ") + data.cid);
    Assertion::Check(!data.cid.empty(), Line("OnRequestInfoEvent : cid is null"));
    if (!HasTroupel("OnRequestInfoEvent")) return;
    if (!Assertion::Check(socketManager != nullptr, Line("OnRequestInfoEvent : socketManager is null")))
        return;
    WarnOnFailure(Line("OnRequestInfoEvent error : "), [this] {
        socketManager->GetSocket().Emit(QorviChatConstants::ResponseInfoEvent,
                                        {engine::ToJson(SendInfo{troupel->MyUserId()})});
        // Set after the Emit: if that throws, the queued events stay held back, since the server
        // hasn't been told who we are.
        registered = true;
    });
}

Task<bool> Connector::EmitStringAsJsonAsync(std::string eventName, engine::JsonValue argument) {
    if (!socketManager) co_return false;
    const std::string line = Line("EmitStringAsJSONAsync eventType:") + eventName;
    QorviLogger::Log(line);
    // Without the queue, a call in the frame of the identification would pass those who have waited for it.
    const auto place = waitingEvents.insert(waitingEvents.end(), eventName);
    // Erases the entry on every way out, a timeout included; otherwise those behind it would never
    // be first. A list iterator stays valid while others come and go.
    const platform::DisposeGuard served([&] { waitingEvents.erase(place); });
    // The time runs for each call from its own start, including what it spends behind others.
    // MayPost also waits until this queue is empty.
    const bool mayGo = co_await WaitAtMost(
        TimeoutSec, [&] { return Connected() && registered && place == waitingEvents.begin(); });
    co_return WarnOnFailure(line + ", error:", [&] {
        // Thrown so that a timeout takes the same way as a failing Emit: a warning, and false.
        if (!mayGo) throw std::runtime_error("timeout");
        socketManager->GetSocket().Emit(eventName, {std::move(argument)});
    });
}

double Connector::Now() {
    return engine::FrameLoop::Current().Time();
}

bool Connector::CanInvoke(const std::string& name, engine::TimeSpan coolDown) {
    // Real running time, unlike Now(), which follows the frame loop.
    const engine::TimeSpan now = engine::Clock::RunningTime();
    const auto last = LastCallTimes.find(name);
    // A refused call leaves the stamp as it is. With a cool-down of 10 seconds, calls at 0, 6 and
    // 12 give true, false, true.
    if (last != LastCallTimes.end() && coolDown > now - last->second) return false;
    LastCallTimes[name] = now;
    return true;
}

// -- rooms

Task<bool> Connector::EnterTeamChatAsync(std::string teamId, Force isForceEnter) {
    if (teamId.empty()) {
        QorviLogger::LogWarning(Line("EnterTeamChatAsync Rejected, teamId is null or empty"));
        co_return false;
    }
    if (isForceEnter == Force::No && std::ranges::count(EnteredTeamList, teamId) > 0) {
        QorviLogger::Log(Line("EnterTeamChatAsync already entered"));
        co_return true;
    }
    if (!HasTroupel("EnterTeamChatAsync")) co_return false;
    const EnterTeamChatRequestData request{teamId, troupel->MyUserId(), troupel->MyUserName()};
    const bool isSent =
        co_await EmitStringAsJsonAsync(QorviChatConstants::EnterTeamChatEvent, engine::ToJson(request));
    if (!isSent) co_return false;
    // Noted once the request is handed over, not when the server answers; OnEnterTeamResultEvent
    // leaves the list alone.
    EnteredTeamList.push_back(teamId);
    // Only the first request on a line is timed. Asked at 20 and answered at 26, entryTook is 6
    // and LongestAnswer gives 12; an answer after 3 seconds would give its lower bound, 8.
    if (!entryAskedAt) entryAskedAt = Now();
    co_return true;
}

Task<bool> Connector::LeaveTeamChatAsync(std::string teamId) {
    CheckGiven(Line("LeaveTeamChatAsync : "), {{"teamId", teamId}});
    // A room that isn't in the list counts as left, and the server isn't asked.
    if (std::ranges::count(EnteredTeamList, teamId) == 0) co_return true;
    if (!HasTroupel("LeaveTeamChatAsync")) co_return false;
    const LeaveTeamChatRequestData request{teamId, troupel->MyUserId(), troupel->MyUserName()};
    const bool isSent =
        co_await EmitStringAsJsonAsync(QorviChatConstants::LeaveTeamChatEvent, engine::ToJson(request));
    // Looked up again after the wait, because OnLeaveTeamResultEvent may have cleared the list
    // meanwhile.
    const auto entered = std::ranges::find(EnteredTeamList, teamId);
    if (isSent && entered != EnteredTeamList.end()) EnteredTeamList.erase(entered);
    co_return isSent;
}

void Connector::OnEnterTeamResultEvent(const EnterTeamResultResponseData& data) {
    QorviLogger::Log(Line("OnEnterTeamResultEvent isSuccess:").append(TrueOrFalse(data.result)));
    if (entryAskedAt && !entryTook) entryTook = Now() - *entryAskedAt;
}

void Connector::OnLeaveTeamResultEvent(const LeaveTeamResultResponseData& data) {
    QorviLogger::Log(Line("OnLeaveTeamResultEvent isSuccess: ").append(TrueOrFalse(data.result)));
    // Must come before the calls below: with Force::No, a room still in the list or a log already
    // marked as received would make them do nothing.
    ClearTeamChatCache();
    // He may be in the next team already.
    if (!HasTroupel("OnLeaveTeamResultEvent") || troupel->MyTeamId().empty()) return;
    // Started before the request for the log, so that the entry is ahead of it.
    Start(EnterTeamChatAsync(troupel->MyTeamId(), Force::No));
    Start(RequestAllChatLogAsync(troupel->MyTeamId(), Force::No));
}

// Leaves registered as it is: on the same line the server still knows the player.
void Connector::ClearTeamChatCache() {
    _chatLogUpdated = false;
    logAskedAt.reset();
    EnteredTeamList.clear();
}

void Connector::ClearAllCache() {
    // From here on queued events wait for the next OnRequestInfoEvent, and MayPost refuses deeds
    // until then.
    registered = false;
    ClearTeamChatCache();
}

}  // namespace services::team
