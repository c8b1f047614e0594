#pragma once

#include "engine/net/network.h"

namespace engine {

class CurlConnections;

// The machine's real network. Its sockets are looked after once a frame, so times are true to within a frame.
class SystemNetwork : public Network {
public:
    SystemNetwork();

    std::unique_ptr<HttpTransfer> Open(const HttpRequest& request) override;
    Task<std::vector<HostAddress>> LookUp(std::string hostName) override;
    // Throws where the system lets this user send no pings.
    Task<int> Ping(std::string address) override;
    Task<std::optional<std::string>> Exchange(Datagram datagram, double timeout) override;

private:
    std::shared_ptr<CurlConnections> connections;
};

}  // namespace engine
