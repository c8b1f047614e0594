#include "platform/time/time_getters.h"

#include "engine/core/clock.h"
#include "engine/core/json/json_record.h"
#include "engine/net/network.h"
#include "foundation/extensions/date_text.h"
#include "platform/http/service_address.h"
#include "platform/http/web_request_helper.h"
#include "platform/time/date_time_extension.h"

#include <stdexcept>

namespace platform {
namespace {

constexpr size_t ntpPacketSize = 48;

struct TimeReply {
    std::optional<int64_t> now;
    int64_t diff = 0;

    void Fields(engine::JsonFields& fields) {
        fields("now", now);
        fields("diff", diff);
    }
};

uint64_t ReadBigEndian32(std::string_view bytes) {
    uint64_t number = 0;
    for (const char byte : bytes.substr(0, 4))
        number = number << 8 | static_cast<uint8_t>(byte);
    return number;
}

std::optional<FetchedTime> ParseNetworkTime(std::string_view packet) {
    constexpr size_t transmitTimestamp = 40;
    constexpr engine::Moment ntpEpoch{std::chrono::year(1900) / 1 / 1};
    if (packet.size() < ntpPacketSize) return std::nullopt;
    const uint64_t seconds = ReadBigEndian32(packet.substr(transmitTimestamp));
    const uint64_t fraction = ReadBigEndian32(packet.substr(transmitTimestamp + 4));
    const std::chrono::milliseconds passed(seconds * 1000 + (fraction * 1000 >> 32));
    if (passed.count() == 0) return std::nullopt;
    return FetchedTime{ntpEpoch + passed};
}

}  // namespace

bool ITimeGetter::IsFresh(engine::TimeSpan askedAt) {
    constexpr std::chrono::seconds oldestAnswer(10);
    return engine::Clock::TimeSinceBoot() - askedAt <= oldestAnswer;
}

engine::Task<std::optional<std::string>> BaseTimeGetter::Download(std::string url) {
    constexpr float timeout = 5;
    InvokeCancelTokenSource();
    auto [error, body] = co_await WebRequestHelper::Get(url, timeout, cancelTokenSrc.emplace().Token());
    if (error.isNetworkError) co_return std::nullopt;
    co_return std::move(body);
}

void BaseTimeGetter::InvokeCancelTokenSource() {
    if (auto source = std::exchange(cancelTokenSrc, std::nullopt)) source->Cancel();
}

std::string VostrelTimeGetter::Url() {
    return ServiceUrl("time", "/api/time.php");
}

std::optional<engine::Moment> VostrelTimeGetter::ParseUtc(std::string_view body) {
    return foundation::ParseUtc(body, "yyyyMMddHHmmss");
}

engine::Task<std::optional<FetchedTime>> VostrelTimeGetter::GetTime() {
    const std::optional<std::string> body = co_await Download(Url());
    const std::optional<engine::Moment> utc = ParseUtc(body.value_or(""));
    if (!utc) co_return std::nullopt;
    co_return FetchedTime{*utc};
}

engine::Task<std::optional<FetchedTime>> CustomTimeGetter::GetTime() {
    const std::optional<std::string> body = co_await Download(url);
    if (!body) co_return std::nullopt;
    const auto reply = engine::FromJsonText<TimeReply>(*body);
    if (!reply.now) co_return std::nullopt;
    co_return FetchedTime{engine::Moment::FromUtc(DateTimeExtension::ToDateTime(*reply.now)),
                          static_cast<float>(reply.diff) * 0.001f};
}

engine::Task<std::optional<FetchedTime>> GoogleNTPTimeGetter::GetTime() {
    constexpr int port = 123;
    constexpr double timeout = 0.5;
    constexpr char clientOfVersion3 = 0x1b;
    std::string packet(ntpPacketSize, '\0');
    packet[0] = clientOfVersion3;
    try {
        const std::optional<std::string> address = co_await engine::LookUpIpv4(ServiceHost("ntp"));
        if (!address) co_return std::nullopt;
        const auto answer = co_await engine::RequireNetwork().Exchange({*address, port, packet}, timeout);
        co_return ParseNetworkTime(answer.value_or(""));
    } catch (const std::runtime_error&) {
        co_return std::nullopt;
    }
}

}  // namespace platform
