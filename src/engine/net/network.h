#pragma once

#include "engine/core/tasks/task.h"
#include "engine/net/http_transfer.h"

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace engine {

class WebSocket;
struct WebSocketTarget;

enum class AddressFamily { Ipv4, Ipv6 };

struct HostAddress {
    AddressFamily family;
    std::string text;
};

struct Datagram {
    std::string address;  // IPv4
    int port;
    std::string bytes;
};

// Everything that leaves the device goes through here; requests by way of WebRequest or SendHttp. One is
// current at a time: the one made last. Where none was made, nothing is reached, so no test goes online by
// accident. Nothing here holds up a frame, and what was begun may outlive the network.
class Network {
public:
    Network();
    Network(const Network&) = delete;
    Network& operator=(const Network&) = delete;
    virtual ~Network();

    // None too while the device is offline.
    static Network* Current();
    // For a stand-in phone, whose connection can be switched off.
    void SetOnlineWhile(std::function<bool()> condition) { isOnline = std::move(condition); }

    // Sends the request as it stands: without a time limit, and following no redirection.
    virtual std::unique_ptr<HttpTransfer> Open(const HttpRequest& request) = 0;
    // None where the network has no WebSockets.
    virtual std::unique_ptr<WebSocket> OpenWebSocket(const WebSocketTarget& target);
    // Throws when the name is unknown.
    virtual Task<std::vector<HostAddress>> LookUp(std::string hostName) = 0;
    // Milliseconds to an IPv4 address and back. It waits for the echo until the task is ended.
    virtual Task<int> Ping(std::string address) = 0;
    // Sends it by UDP; gives the answer, or nothing when none has come in time.
    virtual Task<std::optional<std::string>> Exchange(Datagram datagram, double timeout) = 0;

private:
    Network* outer;
    std::function<bool()> isOnline;
};

// The current network; throws when there is none.
Network& RequireNetwork();
// The host's first IPv4 address, if it has one. Throws when the name is unknown.
Task<std::optional<std::string>> LookUpIpv4(std::string hostName);

}  // namespace engine
