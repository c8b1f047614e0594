#pragma once

#include "backend/backend.h"
#include "backend/link/in_process_transfer.h"
#include "engine/core/tasks/task_scope.h"
#include "engine/net/network.h"

namespace backend {

// A network in which only the back end exists, without sockets or threads and on the frame loop's clock: for
// tests and scripts. A service hears a request at once, unless there is a way; its answer comes with the next
// frame at the earliest.
class InProcessNetwork : public engine::Network {
public:
    explicit InProcessNetwork(Backend& servers) : servers(servers) {}

    std::unique_ptr<engine::HttpTransfer> Open(const engine::HttpRequest& request) override;
    engine::Task<std::vector<engine::HostAddress>> LookUp(std::string hostName) override;
    engine::Task<int> Ping(std::string address) override;
    engine::Task<std::optional<std::string>> Exchange(engine::Datagram datagram, double timeout) override;

    // How many seconds each request takes to get there. It does so also when its sender has given it up.
    std::function<double()> wayToServers;

private:
    Arrival Ask(const Request& request);

    Backend& servers;
    engine::TaskScope onTheirWay{"requests on their way"};
};

}  // namespace backend
