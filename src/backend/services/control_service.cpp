/*
 * Turns plain HTTP requests of testers into changes to the running servers: their clock, their
 * faults, accounts and levels. Most commands run inside Obey, which answers OK or makes a 400 of
 * an invalid argument. The clock is kept in the state as a distance from the real time, from which
 * RestoreClock sets it again after a restart.
 */
#include "backend/services/control_service.h"

#include "backend/backend.h"
#include "backend/services/account_service.h"
#include "backend/services/level_service.h"
#include "engine/core/clock.h"
#include "foundation/extensions/date_text.h"

#include <charconv>
#include <map>

#include <fmt/format.h>
#include <nlohmann/json.hpp>

namespace backend {
namespace {

constexpr const char* shiftKey = "clockIsAheadBySeconds";

// Reads a sign, a whole number and one unit: "-2h" gives 2 times 3600 seconds, negated. Anything
// else gives nothing, so that the caller can try another form.
std::optional<engine::TimeSpan> ReadDistance(std::string_view text) {
    using namespace std::chrono;
    const std::map<std::string_view, seconds> units{{"d", days(1)}, {"h", 1h}, {"m", 1min}, {"s", 1s}};
    constexpr days farthest(36'500);
    if (!text.starts_with('+') && !text.starts_with('-')) return std::nullopt;
    // Being unsigned, it makes from_chars reject a second sign, as in "+-5d".
    uint32_t count = 0;
    const auto [end, error] = std::from_chars(text.data() + 1, text.data() + text.size(), count);
    // All that follows the digits must be the unit, so "+1dx" finds none.
    const auto unit = units.find(text.substr(static_cast<size_t>(end - text.data())));
    // Even the largest count of days is about 3.7e14 seconds, which fits 64 bits, so the product
    // can be compared with the limit.
    if (error != std::errc() || unit == units.end() || unit->second * count > farthest) return std::nullopt;
    return unit->second * count * (text.starts_with('-') ? -1 : 1);
}

// A mistyped command is the tester's mistake, not a failure of the service.
template <typename Command>
Reply Obey(Command command) {
    try {
        command();
        return Reply::Text("OK\n");
    } catch (const std::invalid_argument& error) {
        throw Refusal(400, error.what());
    }
}

}  // namespace

ControlService::ControlService(const Site& site) : Service(site) {
    On("GET", "/clock", [this](const Request&) {
        return Reply::Text(foundation::ToText(UtcNow().ToUtc(), foundation::exactDateForm) + " UTC\n");
    });
    On("POST", "/clock", [this](const Request& request) {
        // A distance counts from the time that GET /clock shows, not from the engine's clock.
        return Obey([&] { SetClock(ReadClockSetting(request.body, UtcNow())); });
    });
    On("POST", "/fault",
       [this](const Request& request) { return Obey([&] { SetFaultFromText(Servers(), request.body); }); });
    On("DELETE", "/fault", [this](const Request&) { return Obey([&] { Servers().ClearFaults(); }); });
    On("POST", "/account", [this](const Request& request) {
        return Obey([&] { Servers().Get<AccountService>().Obey(request.body); });
    });
    // Not wrapped in Obey, since Publish makes its own reply.
    On("PUT", "/level",
       [this](const Request& request) { return Servers().Get<LevelService>().Publish(request); });
    On("GET", "/requests/*", &ControlService::ListRequests);
}

void ControlService::SetClock(engine::Moment utcNow) {
    Servers().SetUtcNow(utcNow);
    // Stores the distance and not the moment, so that time goes on while the server is down. A
    // clock set one day ahead is kept as 86400.
    State()[shiftKey] = std::chrono::round<std::chrono::seconds>(utcNow - engine::Clock::UtcNow()).count();
}

void ControlService::RestoreClock() {
    // Without an ordered clock the distance is 0, which gives the real time.
    const std::chrono::seconds shift(State().value(shiftKey, int64_t{0}));
    Servers().SetUtcNow(engine::Clock::UtcNow() + shift);
}

// Without headers and bodies: they hold passwords and tokens.
Reply ControlService::ListRequests(const Request& request) {
    std::string lines;
    // The service's name is what follows the last slash: "/requests/time" asks for "time".
    for (const Request& asked : Servers().Requests(request.path.substr(request.path.rfind('/') + 1)))
        lines +=
            fmt::format("{} {}{}{}\n", asked.method, asked.path, asked.query.empty() ? "" : "?", asked.query);
    return Reply::Text(lines);
}

engine::Moment ReadClockSetting(std::string_view text, engine::Moment now) {
    // A distance is tried first; text that is none falls through to the date.
    if (const auto distance = ReadDistance(text)) return now + *distance;
    if (const auto utc = foundation::ParseDateTime(text)) return engine::Moment::FromUtc(*utc);
    throw std::invalid_argument(
        fmt::format("\"{}\" is neither a time such as 2026-12-26T12:00:00 nor a distance such as +1d", text));
}

void SetFaultFromText(Backend& servers, std::string_view text) {
    // The first colon splits: "time:status=503" gives the service "time" and the fault
    // "status=503". Later colons stay in the fault.
    const size_t colon = text.find(':');
    servers.SetFault(std::string(text.substr(0, colon)),
                     colon == text.npos ? Fault{.down = true} : Fault::Parse(text.substr(colon + 1)));
}

}  // namespace backend
