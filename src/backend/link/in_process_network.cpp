#include "backend/link/in_process_network.h"

#include "backend/link/loopback_server.h"
#include "engine/core/frame_loop.h"

#include <stdexcept>

namespace backend {
namespace {

Arrival AskAtOnce(Backend& servers, const Request& request) {
    return [&servers, delivery = servers.Handle(request)]() mutable {
        return servers.Settle(delivery) ? &delivery : nullptr;
    };
}

engine::Task<> Travel(double seconds, Backend& servers, Request request,
                      std::shared_ptr<std::optional<Delivery>> heard) {
    co_await engine::Delay(seconds);
    *heard = servers.Handle(request);
}

}  // namespace

Arrival InProcessNetwork::Ask(const Request& request) {
    if (!wayToServers) return AskAtOnce(servers, request);
    const auto heard = std::make_shared<std::optional<Delivery>>();
    onTheirWay.Run(Travel(wayToServers(), servers, request, heard));
    return [this, heard] { return *heard && servers.Settle(**heard) ? &**heard : nullptr; };
}

std::unique_ptr<engine::HttpTransfer> InProcessNetwork::Open(const engine::HttpRequest& request) {
    const std::optional<Request> asked = RequestFor(request);
    if (!asked) return std::make_unique<engine::FailedTransfer>("Cannot resolve destination host");
    return ReceiveInProcess(request, Ask(*asked));
}

engine::Task<std::vector<engine::HostAddress>> InProcessNetwork::LookUp(std::string hostName) {
    co_await engine::NextFrame();
    if (!ServiceOfHost(hostName)) throw std::runtime_error(hostName + ": no such host");
    co_return std::vector<engine::HostAddress>{{engine::AddressFamily::Ipv4, LoopbackServer::address}};
}

engine::Task<int> InProcessNetwork::Ping(std::string address) {
    const double start = engine::FrameLoop::Current().UnscaledTime();
    do {
        co_await engine::NextFrame();
    } while (address != LoopbackServer::address);
    co_return static_cast<int>((engine::FrameLoop::Current().UnscaledTime() - start) * 1000);
}

engine::Task<std::optional<std::string>> InProcessNetwork::Exchange(engine::Datagram datagram,
                                                                    double timeout) {
    const std::optional<Request> asked = RequestFor(datagram);
    const Arrival nothing = [] { return nullptr; };
    return ReceivePacketInProcess(asked ? Ask(*asked) : nothing, timeout);
}

}  // namespace backend
