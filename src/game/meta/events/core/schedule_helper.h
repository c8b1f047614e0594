#pragma once

#include "engine/core/date_time.h"

namespace game {

// Gives each day to one of two live events, in a rotation of two weeks, by the device's clock.
class ScheduleHelper {
public:
    enum class CurrentEvent { None, SeasonPass, RavuzizeVozav };

    static constexpr engine::DateTime StartTime{std::chrono::year(2022) / 4 / 11};
    static constexpr int ScheduleIntervalDay = 14;
    // The first day of a rotation that is no longer the pass's.
    static constexpr int SeasonPassEventDay = 9;
    // Before the start: the last hour of a Sunday that is still the pass's.
    static constexpr int SeasonOnStartTime = 16;

    // An answer other than None is kept until Reset, also across midnight.
    static CurrentEvent GetCurrentEvent();
    static void CalculateCurrentEvent();
    static engine::DateTime GetCurrentScheduleStartTime();
    static void Reset();
};

}  // namespace game
