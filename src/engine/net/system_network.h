#pragma once

#include "engine/net/network.h"

namespace engine {

class CurlConnections;
class WebSocketContext;

// The machine's real network. Its sockets are looked after once a frame, so times are true to within a frame.
class SystemNetwork : public Network {
public:
    // With a file of certificates it trusts their issuers, in place of the system's.
    explicit SystemNetwork(std::string trustedIssuers = {});

    std::unique_ptr<HttpTransfer> Open(const HttpRequest& request) override;
    std::unique_ptr<WebSocket> OpenWebSocket(const WebSocketTarget& target) override;
    Task<std::vector<HostAddress>> LookUp(std::string hostName) override;
    // Throws where the system lets this user send no pings.
    Task<int> Ping(std::string address) override;
    Task<std::optional<std::string>> Exchange(Datagram datagram, double timeout) override;

private:
    std::string trustedIssuers;
    std::shared_ptr<CurlConnections> connections;
    std::shared_ptr<WebSocketContext> webSockets;
};

}  // namespace engine
