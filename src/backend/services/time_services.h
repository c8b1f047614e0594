#pragma once

#include "backend/service.h"

namespace backend {

// The time as fourteen digits.
class TimeService final : public Service {
public:
    explicit TimeService(const Site& site);
};

// The time as JSON, with the jump in milliseconds that testers' devices are to add: "diff" of its state.
class TimeFunctionService final : public Service {
public:
    explicit TimeFunctionService(const Site& site);

    void SetJump(std::chrono::milliseconds jump);

private:
    Reply GetTime(const Request& request);
};

// The time by SNTP (RFC 4330). It alone is asked by UDP.
class NtpService final : public Service {
public:
    static constexpr const char* name = "ntp";
    static constexpr int port = 123;

    explicit NtpService(const Site& site);

    // A packet in the form that records and faults know.
    static Request AsRequest(std::string packet) { return {name, "UDP", "/", "", {}, std::move(packet)}; }

private:
    Reply TellTime(const Request& request);
};

}  // namespace backend
