#include "backend/services/time_services.h"

#include "foundation/extensions/date_text.h"

#include <nlohmann/json.hpp>

namespace backend {
namespace {

engine::TimeSpan SinceNewYear(int year, engine::Moment utc) {
    return utc - engine::Moment(std::chrono::year(year) / 1 / 1);
}

// Seconds since 1900 and their fraction, 32 bits each, the highest byte first.
std::string NtpTimestamp(engine::Moment utc) {
    constexpr uint64_t ticksPerSecond = engine::TimeSpan::period::den;
    const auto ticks = static_cast<uint64_t>(SinceNewYear(1900, utc).count());
    const uint64_t stamp = (ticks / ticksPerSecond << 32) | ((ticks % ticksPerSecond << 32) / ticksPerSecond);
    std::string bytes;
    for (int shift = 56; shift >= 0; shift -= 8)
        bytes += static_cast<char>(stamp >> shift);
    return bytes;
}

}  // namespace

TimeService::TimeService(const Site& site) : Service(site) {
    On("GET", "/api/time.php", [this](const Request&) {
        return Reply::Text(foundation::ToText(UtcNow().ToUtc(), "yyyyMMddHHmmss"));
    });
}

TimeFunctionService::TimeFunctionService(const Site& site) : Service(site) {
    SetInitialState({{"diff", 0}});
    On("GET", "/getTime", &TimeFunctionService::GetTime);
}

void TimeFunctionService::SetJump(std::chrono::milliseconds jump) {
    State()["diff"] = jump.count();
}

Reply TimeFunctionService::GetTime(const Request& request) {
    if (request.Query("dbUrl").empty() || request.Query("bundleId").empty())
        throw Refusal(400, "dbUrl and bundleId must not be empty");
    const auto now = std::chrono::floor<std::chrono::milliseconds>(SinceNewYear(1970, UtcNow()));
    return Reply::Of({{"now", now.count()}, {"diff", State().at("diff")}});
}

NtpService::NtpService(const Site& site) : Service(site) {
    On("UDP", "/", &NtpService::TellTime);
}

Reply NtpService::TellTime(const Request& request) {
    constexpr size_t packetSize = 48, originate = 24, receive = 32, transmit = 40, stampSize = 8;
    constexpr char versionBits = 0x38, modeBits = 0x07, clientMode = 3, serverMode = 4, primaryServer = 1;
    const std::string& asked = request.body;
    if (asked.size() < packetSize || (asked[0] & modeBits) != clientMode)
        throw Refusal(400, "No packet of a client");

    std::string packet(packetSize, '\0');
    packet[0] = static_cast<char>((asked[0] & versionBits) | serverMode);
    packet[1] = primaryServer;
    packet.replace(originate, stampSize, asked, transmit, stampSize);
    packet.replace(receive, stampSize, NtpTimestamp(UtcNow()));
    packet.replace(transmit, stampSize, NtpTimestamp(UtcNow()));
    return {.body = packet};
}

}  // namespace backend
