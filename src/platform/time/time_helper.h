#pragma once

#include "engine/core/date_time.h"
#include "platform/time/time_base.h"

#include <string>
#include <string_view>

namespace platform {

// The game's calendar, in local time. Its week begins on Monday.
class TimeHelper {
public:
    // No two clocks on the walls of this earth are further apart. A stored reading that is ahead of the
    // trusted time by more comes from a wrong clock; by less, perhaps from a journey west.
    static constexpr std::chrono::hours BetweenFarthestZones{26};

    // Monday is 0.
    static int DayOfWeekIndex(std::chrono::weekday day);
    // Never for a date before the year 2000, which includes "never".
    static bool IsOnSameWeekBetween(engine::DateTime a, engine::DateTime b);

    // Its midnight; on a Monday, that of a week later.
    static engine::DateTime GetNextMonday(TimeBase base);
    // May lie in the past.
    static engine::DateTime GetCurrentWeekDateTime(TimeBase base, std::chrono::weekday day, int hours,
                                                   int minutes, int seconds);

    // These two go by the device's clock.
    static engine::TimeSpan GetSpanUntilTomorrow();
    static bool IsWeekend();

    // "2 Days", "1 Day", "05:03:09"; "Finished" for an event that has no timer any more.
    static std::string GetRemainTime(engine::TimeSpan span, bool canTimer);
    // A pattern for foundation::ToText.
    static std::string_view GetEventTimerFormat(engine::TimeSpan span);
};

class TimeSpanExtension {
public:
    // From a day on, `dayFormat` with the days that have begun in place of {0}; `endText`, unless it is
    // blank, once the time is up; otherwise "05:03:09".
    static std::string ToRemainTimeText(engine::TimeSpan span, std::string_view dayFormat,
                                        std::string_view endText);
};

}  // namespace platform
