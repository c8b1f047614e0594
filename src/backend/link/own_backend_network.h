#pragma once

#include "backend/link/in_process_transfer.h"
#include "engine/net/system_network.h"

#include <condition_variable>
#include <mutex>
#include <thread>

namespace backend {

class Backend;

// The machine's network, in which the back end's hosts lead to one in this process. It opens no port, at
// which others could knock, and its thread answers, so that no frame waits for a service.
class OwnBackendNetwork final : public engine::SystemNetwork {
public:
    explicit OwnBackendNetwork(Backend& servers);
    // Lets the service finish what it is at.
    ~OwnBackendNetwork() override;

    std::unique_ptr<engine::HttpTransfer> Open(const engine::HttpRequest& request) override;
    engine::Task<std::vector<engine::HostAddress>> LookUp(std::string hostName) override;
    engine::Task<std::optional<std::string>> Exchange(engine::Datagram datagram, double timeout) override;

private:
    struct Question;

    Arrival Ask(Request request);
    void Serve(const std::stop_token& stop);

    Backend& servers;
    std::mutex mutex;
    std::condition_variable_any changed;
    std::vector<std::shared_ptr<Question>> asked;
    std::jthread thread;
};

}  // namespace backend
