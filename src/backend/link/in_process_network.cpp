#include "backend/link/in_process_network.h"

#include "backend/link/loopback_server.h"
#include "backend/services/time_services.h"
#include "engine/core/frame_loop.h"
#include "engine/net/url.h"

#include <algorithm>

namespace backend {
namespace {

double LoopTime() {
    return engine::FrameLoop::Current().UnscaledTime();
}

// Plays a delivery back as a connection would bring it.
class InProcessTransfer final : public engine::HttpTransfer {
public:
    InProcessTransfer(const engine::HttpRequest& request, Backend& servers, Delivery delivery)
        : HttpTransfer(request), servers(servers), delivery(std::move(delivery)) {}

    void Advance() override {
        if (!servers.Settle(delivery)) return;
        const Reply& reply = delivery.reply;
        const Fault& fault = delivery.fault;
        const double passed = LoopTime() - sentAt - fault.delay;
        if (passed <= 0 || fault.silent) return;
        if (fault.down) return Fail("Cannot connect to destination host");
        if (Response().status == 0) ReceiveHead(reply.status, reply.headers, reply.body.size());

        const size_t due = delivery.BytesDue(passed);
        ReceiveBody(std::string_view(reply.body).substr(delivered, due - delivered));
        delivered = due;
        if (passed < fault.trickle) return;
        delivered < reply.body.size() ? Fail("The connection broke") : Finish();
    }

private:
    Backend& servers;
    Delivery delivery;
    double sentAt = LoopTime();
    size_t delivered = 0;
};

}  // namespace

std::unique_ptr<engine::HttpTransfer> InProcessNetwork::Open(const engine::HttpRequest& request) {
    const engine::Url url = engine::Url::Parse(request.url).value();
    const std::optional<std::string> service = ServiceOfHost(url.host);
    if (!service) return std::make_unique<engine::FailedTransfer>("Cannot resolve destination host");
    return std::make_unique<InProcessTransfer>(
        request, servers,
        servers.Handle({*service, request.method, url.path, url.query, request.headers, request.body}));
}

engine::Task<std::vector<engine::HostAddress>> InProcessNetwork::LookUp(std::string hostName) {
    co_await engine::NextFrame();
    if (!ServiceOfHost(hostName)) throw std::runtime_error(hostName + ": no such host");
    co_return std::vector<engine::HostAddress>{{engine::AddressFamily::Ipv4, LoopbackServer::address}};
}

engine::Task<int> InProcessNetwork::Ping(std::string address) {
    const double start = LoopTime();
    do {
        co_await engine::NextFrame();
    } while (address != LoopbackServer::address);
    co_return static_cast<int>((LoopTime() - start) * 1000);
}

engine::Task<std::optional<std::string>> InProcessNetwork::Exchange(engine::Datagram datagram,
                                                                    double timeout) {
    const bool arrives = datagram.address == LoopbackServer::address && datagram.port == NtpService::port;
    const Delivery delivery =
        arrives ? servers.Handle(NtpService::AsRequest(datagram.bytes)) : Delivery{{}, {.silent = true}};
    const std::optional<std::string> answer =
        delivery.fault.delay < timeout ? delivery.AsPacket() : std::nullopt;
    const double end = LoopTime() + (answer ? delivery.fault.delay : timeout);
    co_await engine::WaitUntil([end] { return LoopTime() > end; });
    co_return answer;
}

}  // namespace backend
