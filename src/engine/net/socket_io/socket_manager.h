#pragma once

#include "engine/core/listeners.h"
#include "engine/core/moment.h"
#include "engine/net/socket_io/packet_parser.h"
#include "engine/net/socket_io/socket.h"

#include <limits>
#include <memory>

namespace engine::socket_io {

class Session;
enum class Ending;

// Times are in seconds.
struct SocketOptions {
    bool autoConnect = true;
    double timeout = 20;  // of the handshake, and of the upgrade
    bool upgrade = true;  // from long-polling to a WebSocket, where the server offers one
    bool reconnection = true;
    int reconnectionAttempts = std::numeric_limits<int>::max();
    double reconnectionDelay = 1;
    double reconnectionDelayMax = 5;
    double dismissalDelayMax = 300;  // where the line is good and the server hangs up each time
    double randomizationFactor = 0.5;
    // Asked at each connect for what proves to the server who is there: the protocol's "auth".
    std::function<JsonValue()> authentication{};
};

// A Socket.IO client. It has no thread: it moves on once a frame, and calls its handlers then. A handler may
// close it, or let go of it. Letting go hangs up without calling a handler.
class SocketManager : public std::enable_shared_from_this<SocketManager> {
public:
    // Paused: between polling and the WebSocket. What is emitted meanwhile goes out afterwards.
    enum class State { Initial, Opening, Open, Paused, Reconnecting, Closed };

    // The address ends in the path of the server's Socket.IO: "https://chat.example/socket/". No proxy is
    // used.
    static std::shared_ptr<SocketManager> Create(std::string address, std::unique_ptr<IParser> parser,
                                                 const SocketOptions& options = {});
    ~SocketManager();

    State CurrentState() const;
    bool IsUpgraded() const;
    // For how long an open line has brought nothing from the server, in seconds. A slow one is not silent.
    double SilentFor() const;
    IParser& Parser() const { return *parser; }

    // Made, and connected, when it is first asked for.
    Socket& GetSocket(std::string_view nameSpace = rootNamespace);
    Socket* FindSocket(std::string_view nameSpace);

    void Open();
    // Takes leave of the server, raises the disconnects, and doesn't reconnect.
    void Close();

private:
    friend class Socket;

    SocketManager(std::string address, std::unique_ptr<IParser> parser, const SocketOptions& options);

    void Send(const OutgoingPacket& packet);
    void Update();
    void Dispatch(const IncomingPacket& packet);
    bool HasBeenDismissed() const;
    void OnSessionLost(const std::string& why, Ending ending);
    double DelayAfter(int attempts, double longest) const;

    std::string address;
    std::unique_ptr<IParser> parser;
    SocketOptions options;
    State state = State::Initial;
    std::shared_ptr<Session> session;
    std::map<std::string, Socket, std::less<>> sockets;
    int failedAttempts = 0, dismissals = 0;
    Ending formerEnding{};
    TimeSpan openedAt{}, reconnectAt{};  // since boot: the application may sleep meanwhile
    Subscription updating;
};

}  // namespace engine::socket_io
