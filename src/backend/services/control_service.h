#pragma once

#include "backend/service.h"

#include <string_view>

namespace backend {

// What a tester does to running servers. It answers whoever names no service's host:
//     GET /clock    POST /clock +1d    POST /fault time:status=503    DELETE /fault    GET /requests/SERVICE
//     POST /account "ban USER"    PUT /level?version=3&level=12
class ControlService final : public Service {
public:
    static constexpr const char* name = "control";

    explicit ControlService(const Site& site);

    // For a server that starts anew: what was written by an ordered clock would else lie in the future.
    void RestoreClock();

private:
    void SetClock(engine::Moment utcNow);
    Reply ListRequests(const Request& request);
};

// The next two read what testers type, and throw when they can't.

// A moment in UTC ("2026-12-26T12:00:00"), or a distance from `now` ("+1d", "-2h", "+30m", "+45s").
engine::Moment ReadClockSetting(std::string_view text, engine::Moment now);
// "SERVICE:FAULT", with a fault as Fault::Parse takes it; a service alone is down.
void SetFaultFromText(Backend& servers, std::string_view text);

}  // namespace backend
