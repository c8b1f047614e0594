#pragma once

#include "engine/net/system_network.h"

namespace backend {

// The machine's network, in which the back end's hosts lead to a LoopbackServer. So the game's addresses are
// the same wherever the servers run, and one that names a real host reaches that.
class LoopbackNetwork final : public engine::SystemNetwork {
public:
    explicit LoopbackNetwork(int serverPort) : serverPort(serverPort) {}

    std::unique_ptr<engine::HttpTransfer> Open(const engine::HttpRequest& request) override;
    engine::Task<std::vector<engine::HostAddress>> LookUp(std::string hostName) override;
    engine::Task<std::optional<std::string>> Exchange(engine::Datagram datagram, double timeout) override;

private:
    int serverPort;
};

}  // namespace backend
