#pragma once

#include "engine/core/date_time.h"

#include <functional>
#include <string>
#include <vector>

namespace platform {

// Calls back when a period has passed on the device's local clock, also if that was while the game didn't
// run. The first period begins on the day of the install, and each later one at the midnight before the call.
class PeriodicCondition {
public:
    PeriodicCondition(std::string key, engine::TimeSpan period) : key(std::move(key)), period(period) {}

    std::string FromKey() const { return key + "_From"; }
    engine::DateTime From() const;
    bool IsOnTime() const;
    // When a callback fails, the next check calls them again.
    void Check();
    void Reset();

    std::vector<std::function<void()>> OnTimeCallback;

private:
    std::string key;
    engine::TimeSpan period;
};

// Checks its conditions every ten seconds.
class PeriodicTimer {
public:
    // "PC_1_0_0" for a day. Seconds don't count.
    static std::string PeriodToKey(engine::TimeSpan period);
    static void Add(engine::TimeSpan period, std::function<void()> callback);
    static void Start();
    static void Check();
};

}  // namespace platform
