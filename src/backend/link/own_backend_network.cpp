#include "backend/link/own_backend_network.h"

#include "backend/backend.h"
#include "backend/link/loopback_server.h"

#include <atomic>

namespace backend {

struct OwnBackendNetwork::Question {
    Request request;
    Delivery delivery{};
    std::atomic<bool> isAnswered = false;
};

OwnBackendNetwork::OwnBackendNetwork(Backend& servers)
    : servers(servers), thread(std::bind_front(&OwnBackendNetwork::Serve, this)) {}

OwnBackendNetwork::~OwnBackendNetwork() = default;

std::unique_ptr<engine::HttpTransfer> OwnBackendNetwork::Open(const engine::HttpRequest& request) {
    std::optional<Request> question = RequestFor(request);
    return question ? ReceiveInProcess(request, Ask(std::move(*question))) : SystemNetwork::Open(request);
}

engine::Task<std::vector<engine::HostAddress>> OwnBackendNetwork::LookUp(std::string hostName) {
    return SystemNetwork::LookUp(ServiceOfHost(hostName) ? LoopbackServer::address : hostName);
}

engine::Task<std::optional<std::string>> OwnBackendNetwork::Exchange(engine::Datagram datagram,
                                                                     double timeout) {
    std::optional<Request> question = RequestFor(datagram);
    return question ? ReceivePacketInProcess(Ask(std::move(*question)), timeout)
                    : SystemNetwork::Exchange(std::move(datagram), timeout);
}

Arrival OwnBackendNetwork::Ask(Request request) {
    const auto question = std::make_shared<Question>(std::move(request));
    {
        const std::lock_guard lock(mutex);
        asked.push_back(question);
    }
    changed.notify_one();
    return [question] { return question->isAnswered ? &question->delivery : nullptr; };
}

void OwnBackendNetwork::Serve(const std::stop_token& stop) {
    // Nobody tells when a service that holds a request has something to say.
    constexpr std::chrono::milliseconds tick(10);
    std::vector<std::shared_ptr<Question>> held;
    while (!stop.stop_requested()) {
        std::vector<std::shared_ptr<Question>> fresh;
        {
            std::unique_lock lock(mutex);
            const auto isAsked = [this] { return !asked.empty(); };
            held.empty() ? changed.wait(lock, stop, isAsked) : changed.wait_for(lock, stop, tick, isAsked);
            fresh.swap(asked);
        }
        for (const std::shared_ptr<Question>& question : fresh) {
            question->delivery = servers.Handle(question->request);
            held.push_back(question);
        }
        std::erase_if(held, [this](const std::shared_ptr<Question>& question) {
            const bool hasHungUp = question.use_count() == 1;
            return hasHungUp || (question->isAnswered = servers.Settle(question->delivery));
        });
    }
}

}  // namespace backend
