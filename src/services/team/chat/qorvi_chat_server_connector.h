#pragma once

#include "engine/core/json/json_value.h"
#include "engine/core/tasks/task.h"
#include "foundation/diagnostics/singleton.h"
#include "platform/core/handlers.h"
#include "services/team/chat/received_records.h"
#include "services/team/troupel.h"

#include <list>
#include <map>
#include <memory>
#include <optional>
#include <set>

namespace engine::socket_io {
class Socket;
class SocketManager;
struct Error;
}  // namespace engine::socket_io

namespace services::team {

// The one connection to the chat server, for TeamDBController. After a loss it reconnects by itself.
//
// What is sent waits for the connection and for the server's question who we are, and goes out in the order
// of the calls. True means that it was handed over. False means that it will never be: the time ran out.
// Nothing fails, and all happens on the main thread.
//
// A message, a request for lives and a life may not get lost: for them true means that the room has told of
// it, as it tells everybody in it. One that it stays silent about goes again on a new line.
class QorviChatServerConnector : public foundation::Singleton<QorviChatServerConnector> {
public:
    using Sent = engine::Task<bool>;

    QorviChatServerConnector();

    void Init(std::shared_ptr<Troupel> settings);
    bool Initialized() const { return troupel != nullptr; }
    // The line is open, and the server has let us in.
    bool Connected() const;
    // It is connected, or tries to be.
    bool IsStarted() const { return socketManager != nullptr; }
    // How many connections have ended: what was sent on one of them may have been lost with it.
    int LostLines() const { return lostLines; }
    // Of the room in which the player is on this line.
    bool HasLog() const { return _chatLogUpdated; }
    // The server has not taken the account's token.
    bool IsRefused() const { return isRefused; }
    engine::Task<bool> ConnectAsync();
    engine::Task<bool> DisconnectAsync();

    Sent EnterTeamChatAsync(std::string teamId, Force isForceEnter);
    Sent LeaveTeamChatAsync(std::string teamId);
    // Forgets which rooms were entered, and that the log has come.
    void ClearTeamChatCache();
    // And that the server knows who we are.
    void ClearAllCache();

    Sent EmitStringAsJsonAsync(std::string eventName, engine::JsonValue argument);
    // True at most once in that much real time.
    bool CanInvoke(const std::string& name, engine::TimeSpan coolDown);
    void ResetCoolDowns() { LastCallTimes.clear(); }

    // Unless forced, only until one has come.
    Sent RequestAllChatLogAsync(std::string teamId, Force forceRequest);
    Sent SendChatAsync(std::string teamId, std::string userId, std::string userName, ChatType chatType,
                       std::string message, ChatSubType chatSubType);
    // For who is back in a team before it could be told that he had left.
    void WithdrawFarewell(std::string_view teamId);
    Sent DeleteChatAsync(std::string teamId, std::string chatId);
    Sent KickAsync(std::string teamId, std::string kickedUserId);
    Sent ResponsePrivateTeamEnterAsync(std::string teamId, std::string requestUserId, bool result);

    Sent RequestHeartAsync(std::string teamId, std::string userId, std::string userName, ChatType chatType,
                           std::string message);
    Sent SendHeartAsync(std::string teamId, std::string requestUserId);
    // Asks for the lives that came while the player was away; at most once an hour.
    Sent CheckHeartMessageAsync(std::string userId);
    // All that the newest list has shown are stored, and so those of the lists before it.
    Sent HeartMessageReceiveOk(std::string userId);

    Sent SendGiftRequestAsync(std::string teamId, std::string userId, std::string userName,
                              std::string eventId, std::string subType);
    Sent ReceiveGiftRequestAsync(std::string userId, std::string chatId, std::string giftId);
    Sent RequestGiftRequestAsync(std::string userId, std::string teamId, std::string name,
                                 RequestGiftRequestInfo requestInfo, int goalCount, std::string eventId,
                                 std::string subType);
    Sent TransferGiftRequestAsync(std::string userId, std::string teamId, std::string chatId,
                                  std::string senderName, int count);

    platform::Handlers<void(SocketStatusEvent)> SocketStatusChanged;
    platform::Handlers<void(const ChatMessage&)> ChatMessageAdded;
    platform::Handlers<void(const std::vector<ChatMessage>&)> ChatMessageListUpdated;
    platform::Handlers<void(const std::string& chatId)> ChatMessageDeleted;
    // A team has accepted the player.
    platform::Handlers<void(const std::string& teamId)> TeamInvited;
    // Only for the player himself.
    platform::Handlers<void(const std::string& kickedUserId)> KickedRequested;
    platform::Handlers<void(const HeartData&)> OnlineHeartReceived;
    platform::Handlers<void(const std::vector<HeartData>&)> OfflineHeartReceived;
    platform::Handlers<void(const std::string& requestUserId, const std::string& senderUserId)>
        HeartCountRaised;
    platform::Handlers<void(const ReceiveGiftRequestResponseData&)> OnReceiveGiftRequested;
    platform::Handlers<void(const SendGiftRequestResponseData&)> OnSendGiftRequested;
    platform::Handlers<void(const RequestGiftRequestResponseData&)> OnRequestGiftRequested;
    platform::Handlers<void(const TransferGiftRequestResponseData&)> OnTransferGiftRequested;

private:
    // What the player does in a room, until the room has told of it. Two of the same kind are told one by
    // one.
    struct Deed {
        // Sent: on the present line. Refused: the room hasn't got it, and gets it no more. GivenUp: nobody
        // waits for it any more, though it may be there.
        enum class State { Waiting, Sent, Told, Refused, GivenUp };

        static std::string Writing(std::string_view teamId, ChatType type, std::string_view userId);
        static std::string Help(std::string_view requestUserId, std::string_view senderUserId);

        void Become(State next);
        bool IsOver() const { return state >= State::Told; }

        std::string kind, teamId, eventName;
        engine::JsonValue argument;
        State state = State::Waiting;
        double begunAt = 0, since = 0;
        int posts = 0;
    };

    static std::string Line(std::string_view text);
    // Reports it when there are no settings.
    bool HasTroupel(std::string_view operation) const;
    // The frame of the events that concern only a player with a team.
    void HandleInTeam(std::string_view handler, const std::function<void()>& work);

    Sent Deliver(std::string kindOfDeed, double patience, std::string teamId, std::string eventName,
                 engine::JsonValue argument);
    void Advance(Deed& deed);
    bool IsInDoubt(const Deed& deed) const;
    bool IsBeingLetIn(const Deed& deed) const;
    bool MayPost(const Deed& deed) const;
    double LongestAnswer() const;
    bool IsRoomSilent(double waited) const;
    void RenewLine();
    void HearOf(const ChatMessage& message);
    void HearOf(const std::vector<ChatMessage>& log);
    void HearOf(const std::string& kindOfDeed, std::string_view text);
    void HearOfHelp(const std::string& requestUserId, const std::string& senderUserId);

    static double Now();
    void InitSocketIO();
    void Subscribe(engine::socket_io::Socket& socket);
    void DisposeSocketIO();

    void OnConnected(const std::string& sid);
    void OnDisconnected();
    void OnError(const engine::socket_io::Error& error);
    void OnRequestInfoEvent(const RequestInfoResponseData& data);
    void OnEnterTeamResultEvent(const EnterTeamResultResponseData& data);
    void OnLeaveTeamResultEvent(const LeaveTeamResultResponseData& data);
    void OnChatLogEvent(const engine::JsonValue& log);
    void OnChatEvent(const engine::JsonValue& chat);
    void OnDeleteChatEvent(const DeleteChatResponseData& data);
    void OnKickEvent(const KickData& data);
    void OnHeartReceived(const HeartReceivedData& data);
    void OnRaiseHeartCountEvent(const RaiseHeartCountReceivedData& data);
    void OnHeartMessageEvent(const std::optional<std::vector<HeartData>>& hearts);
    void OnReceiveGiftRequestEvent(const ReceiveGiftRequestResponseData& data);
    void OnSendGiftRequestEvent(const SendGiftRequestResponseData& data);
    void OnRequestGiftRequestEvent(const RequestGiftRequestResponseData& data);
    void OnTransferGiftRequestEvent(const TransferGiftRequestResponseData& data);

    // In seconds of scaled time, as all times here. It is meant for opening a line, which takes several
    // answers.
    const double TimeoutSec;
    std::shared_ptr<Troupel> troupel;
    bool registered = false, isRefused = false;
    bool _connecting = false;
    bool _disconnecting = false;
    bool _chatLogUpdated = false;
    std::optional<double> logAskedAt;
    std::vector<std::string> EnteredTeamList;
    std::list<std::string> waitingEvents;
    int lostLines = 0;
    int unconfirmedLives = 0;  // lists of them, on this line
    double connectedAt = 0;
    // How long this line's server took to let us into a room.
    std::optional<double> entryAskedAt, entryTook;
    std::list<Deed> deeds;                               // the oldest first
    std::optional<std::set<std::string>> knownMessages;  // their ids; none before the first log
    std::map<std::string, engine::TimeSpan> LastCallTimes;
    std::shared_ptr<engine::socket_io::SocketManager> socketManager;
};

}  // namespace services::team
