#include "backend/link/in_process_transfer.h"

#include "backend/link/loopback_server.h"
#include "backend/services/time_services.h"
#include "engine/core/clock.h"
#include "engine/core/frame_loop.h"
#include "engine/net/url.h"

namespace backend {
namespace {

double LoopTime() {
    return engine::FrameLoop::Current().UnscaledTime();
}

engine::TimeSpan TimeAsleep() {
    return engine::Clock::TimeSinceBoot() - engine::Clock::RunningTime();
}

class InProcessTransfer final : public engine::HttpTransfer {
public:
    InProcessTransfer(const engine::HttpRequest& request, Arrival arrival)
        : HttpTransfer(request), arrival(std::move(arrival)) {}

    void Advance() override {
        const Delivery* const delivery = arrival();
        // The network forgets a line in the device's sleep, and tells nobody. What came before is still read.
        if (HasSlept() && (!delivery || delivery->fault.delay > 0)) isForgotten = true;
        if (!delivery || isForgotten) return;
        const Reply& reply = delivery->reply;
        const Fault& fault = delivery->fault;
        const double passed = LoopTime() - sentAt - fault.delay;
        if (passed <= 0 || fault.silent) return;
        if (fault.down) return Fail("Cannot connect to destination host");
        if (Response().status == 0) ReceiveHead(reply.status, reply.headers, reply.body.size());

        const size_t due = delivery->BytesDue(passed);
        ReceiveBody(std::string_view(reply.body).substr(delivered, due - delivered));
        delivered = due;
        if (passed < fault.trickle) return;
        delivered < reply.body.size() ? Fail("The connection broke") : Finish();
    }

private:
    bool HasSlept() {
        constexpr engine::TimeSpan longestNap = std::chrono::seconds(30);
        const engine::TimeSpan now = TimeAsleep();
        return now - std::exchange(asleepBefore, now) > longestNap;
    }

    Arrival arrival;
    double sentAt = LoopTime();
    engine::TimeSpan asleepBefore = TimeAsleep();
    bool isForgotten = false;
    size_t delivered = 0;
};

}  // namespace

std::optional<Request> RequestFor(const engine::HttpRequest& request) {
    const engine::Url url = engine::Url::Parse(request.url).value();
    const std::optional<std::string> service = ServiceOfHost(url.host);
    if (!service) return std::nullopt;
    return Request{*service, request.method, url.path, url.query, request.headers, request.body};
}

std::optional<Request> RequestFor(const engine::Datagram& packet) {
    if (packet.address != LoopbackServer::address || packet.port != NtpService::port) return std::nullopt;
    return NtpService::AsRequest(packet.bytes);
}

std::unique_ptr<engine::HttpTransfer> ReceiveInProcess(const engine::HttpRequest& request, Arrival arrival) {
    return std::make_unique<InProcessTransfer>(request, std::move(arrival));
}

engine::Task<std::optional<std::string>> ReceivePacketInProcess(Arrival arrival, double timeout) {
    const double sentAt = LoopTime();
    std::optional<std::string> answer;
    co_await engine::WaitUntil([&] {
        const double passed = LoopTime() - sentAt;
        const Delivery* const delivery = arrival();
        if (delivery && passed > delivery->fault.delay) answer = delivery->AsPacket();
        return answer || passed > timeout;
    });
    co_return answer;
}

}  // namespace backend
