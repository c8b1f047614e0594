#pragma once

#include "platform/time/server_time.h"

namespace game {

// The team screens' clock. It is the server's; only the time zone is the device's.
struct DateTimeWrapper {
    static engine::Moment NowUtc() { return platform::ServerTime::Instance().GetServerTime(); }
    static engine::DateTime Now() { return NowUtc().ToLocal(); }
    static engine::DateTime Today() { return Now().Midnight(); }
    static engine::DateTime Tomorrow() { return Today() + std::chrono::days(1); }
    static engine::DateTime TodayUtc() { return NowUtc().ToUtc().Midnight(); }
    static engine::DateTime TomorrowUtc() { return TodayUtc() + std::chrono::days(1); }
};

}  // namespace game
