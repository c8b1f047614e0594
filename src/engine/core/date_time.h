#pragma once

#include <chrono>
#include <compare>
#include <cstdint>
#include <ctime>
#include <optional>

namespace engine {

// A length of time in ticks of 100 nanoseconds, the unit in which dates are stored.
using TimeSpan = std::chrono::duration<int64_t, std::ratio<1, 10'000'000>>;

// A reading: what a calendar and a clock on the wall show, wherever they hang. Days, weeks and what the
// player reads belong to it; how long something lasts doesn't, see Moment. Differences and comparisons go by
// the reading alone. The default value, 0001-01-01 00:00:00, stands for "never".
class DateTime {
public:
    constexpr DateTime() = default;
    // DateTime(2024y / 5 / 17, 14h + 3min)
    constexpr explicit DateTime(std::chrono::year_month_day date, TimeSpan timeOfDay = {})
        : sinceYearOne(std::chrono::sys_days(date) - yearOne + timeOfDay) {}
    static constexpr DateTime FromTicks(int64_t ticks) { return DateTime() + TimeSpan(ticks); }

    constexpr int64_t Ticks() const { return sinceYearOne.count(); }
    constexpr bool IsZero() const { return Ticks() == 0; }

    constexpr std::chrono::year_month_day Date() const { return Day(); }
    constexpr std::chrono::weekday DayOfWeek() const { return Day(); }
    constexpr TimeSpan TimeOfDay() const { return sinceYearOne % std::chrono::days(1); }
    constexpr DateTime Midnight() const { return *this - TimeOfDay(); }
    // The first week is the one of 1 January, however short it is.
    int WeekOfYear(std::chrono::weekday firstDayOfWeek = std::chrono::Monday) const;

    // Year, month, hour and so on, as the C library wants them, and back; nothing when there is no such
    // date.
    std::tm Fields() const;
    static std::optional<DateTime> FromFields(const std::tm& fields);

    constexpr DateTime& operator+=(TimeSpan span) {
        sinceYearOne += span;
        return *this;
    }
    friend constexpr DateTime operator+(DateTime time, TimeSpan span) { return time += span; }
    friend constexpr DateTime operator-(DateTime time, TimeSpan span) { return time += -span; }
    friend constexpr TimeSpan operator-(DateTime a, DateTime b) { return a.sinceYearOne - b.sinceYearOne; }
    friend constexpr auto operator<=>(DateTime, DateTime) = default;

private:
    static constexpr std::chrono::sys_days yearOne{std::chrono::year(1) / 1 / 1};

    constexpr std::chrono::sys_days Day() const {
        return yearOne + std::chrono::floor<std::chrono::days>(sinceYearOne);
    }

    TimeSpan sinceYearOne{};
};

}  // namespace engine
