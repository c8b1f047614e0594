#pragma once

#include "platform/time/server_time.h"

#include <optional>

namespace platform {

// The time that most features read: the server's in UTC, moved by what a tester has set on this device.
class ClientTime {
public:
    static constexpr const char* JumpSecKey = "ClientTime_JumpSec";

    static engine::Moment GetClientTime(ServerJump serverJump = ServerJump::Apply);
    // The same, but none until the servers have answered since the phone was switched on: for whatever
    // begins, ends, resets, sells or pays something by time. A countdown may show the best time known.
    static std::optional<engine::Moment> GetTrustedTime();

    // It is stored, and counts only while ServerTime::IsCheater.
    static int JumpSec();
    static void SetJumpSec(int seconds);
};

}  // namespace platform
