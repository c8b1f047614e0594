#pragma once

#include "engine/core/date_time.h"

namespace engine {

// A moment, the same for everybody. What clocks show then depends on where they hang: ask for the DateTime of
// a place, and say of which place a DateTime is the reading. Lengths of time run from moment to moment, also
// when the device's zone changes or summer time begins. The default value stands for "never".
class Moment {
public:
    constexpr Moment() = default;
    // In UTC: Moment(2024y / 5 / 17, 14h + 3min)
    constexpr explicit Moment(std::chrono::year_month_day date, TimeSpan timeOfDay = {})
        : utc(date, timeOfDay) {}
    constexpr explicit Moment(std::chrono::system_clock::time_point time)
        : utc(std::chrono::year(1970) / 1 / 1, std::chrono::floor<TimeSpan>(time.time_since_epoch())) {}
    static constexpr Moment FromUtc(DateTime reading) {
        Moment moment;
        moment.utc = reading;
        return moment;
    }
    // By the device's zone. "Never" stays "never", both ways. A reading that the zone's clocks skip, as when
    // summer time begins, stands for the moment of that change.
    static Moment FromLocal(DateTime reading);

    constexpr DateTime ToUtc() const { return utc; }
    DateTime ToLocal() const;
    // By how much the device's clock is ahead of UTC then.
    TimeSpan LocalOffset() const { return ToLocal() - utc; }

    constexpr bool IsZero() const { return utc.IsZero(); }

    constexpr Moment& operator+=(TimeSpan span) {
        utc += span;
        return *this;
    }
    friend constexpr Moment operator+(Moment time, TimeSpan span) { return time += span; }
    friend constexpr Moment operator-(Moment time, TimeSpan span) { return time += -span; }
    friend constexpr TimeSpan operator-(Moment a, Moment b) { return a.utc - b.utc; }
    friend constexpr auto operator<=>(Moment, Moment) = default;

private:
    DateTime utc;
};

}  // namespace engine
