/*
 * Words the distance between a moment and now, in a long form and a short one, and finds the start
 * of a week. Both forms go through rising limits, where the first match wins, so the order of the
 * tests matters. The long form has its own phrases for past and future, while the short one only
 * adds a suffix for the future.
 */
#include "platform/utilities/date_time_helper.h"

#include "engine/core/clock.h"

#include <cmath>

#include <fmt/format.h>

namespace platform {
namespace {

std::string ShortDistance(double minutes) {
    // A day has 1440 minutes. Days are cut off, whereas minutes and hours are rounded: 100 minutes
    // are 1.67 hours and give "2 Hrs".
    const auto days = static_cast<long>(minutes / 1440);
    if (minutes < 0.75) return "Seconds";
    if (minutes < 1.5) return "1 Min";
    if (minutes < 45) return fmt::format("{} Min", std::lrint(minutes));
    if (minutes < 90) return "1 Hr";
    if (days < 1) return fmt::format("{} Hrs", std::lrint(minutes / 60));
    if (days < 2) return "1 Day";
    if (days < 30) return fmt::format("{} Days", days);
    if (days < 60) return "a Month";
    if (days < 365) return fmt::format("{} Months", days / 30);
    if (days < 730) return "a Year";
    return fmt::format("{} Years", days / 365);
}

}  // namespace

std::string DateTimeHelper::GetFriendlyRelativeTime(engine::Moment time) {
    using namespace std::chrono_literals;
    const engine::Moment now = engine::Clock::UtcNow();
    if (now == time) return "Right Now!";
    const Direction direction = now < time ? Direction::Future : Direction::Past;
    const engine::TimeSpan span = std::chrono::abs(now - time);
    const int days = static_cast<int>(span / 24h);
    if (span < 1min) return FormatSeconds(direction, static_cast<int>(span / 1s));
    if (span < 2min) return SelectByDirection(direction, "In A Minute", "A Minute Ago");
    if (span < 45min) return FormatUnits(direction, static_cast<int>(span / 1min), "Minutes");
    if (span < 90min) return SelectByDirection(direction, "In An Hour", "An Hour Ago");
    if (days < 1) return FormatUnits(direction, static_cast<int>(span / 1h), "Hours");
    if (days < 2) return SelectByDirection(direction, "Tomorrow", "Yesterday");
    if (days < 30) return FormatUnits(direction, days, "Days");
    // The limit of 360 keeps the months at 11 or fewer, as 359 / 30 is 11. From 360 to 364 days
    // the years come out as 0, which FormatCountOrOne words as one.
    if (days < 360) return FormatCountOrOne(direction, days / 30, "One Month", "Months");
    return FormatCountOrOne(direction, days / 365, "One Year", "Years");
}

std::string DateTimeHelper::ToRelativeDate(engine::DateTime local) {
    return ToRelativeDate(engine::Clock::Now() - local);
}

std::string DateTimeHelper::ToRelativeDate(engine::TimeSpan span) {
    const double minutes = std::chrono::duration<double, std::ratio<60>>(span).count();
    // The size is worded without its sign, and a negative span lies in the future: -120 minutes
    // give "2 Hrs from Now".
    return ShortDistance(std::abs(minutes)) + (minutes < 0 ? " from Now" : "");
}

engine::DateTime DateTimeHelper::StartOfWeek(engine::DateTime dateTime, std::chrono::weekday firstDay) {
    // The difference of two weekdays is always 0 to 6 days, so the result never lies after the
    // date. With Monday as the first day, a Sunday goes back 6 days.
    return dateTime.Midnight() - (dateTime.DayOfWeek() - firstDay);
}

std::string DateTimeHelper::FormatSeconds(Direction direction, int seconds) {
    if (seconds == 1) return SelectByDirection(direction, "in one second", "One Second Ago");
    return SelectByDirection(direction, fmt::format("in {} seconds", seconds),
                             fmt::format("{} Seconds Ago", seconds));
}

std::string DateTimeHelper::FormatUnits(Direction direction, int count, const std::string& unit) {
    const std::string phrase = fmt::format("{} {}", count, unit);
    return SelectByDirection(direction, "In " + phrase, phrase + " Ago");
}

std::string DateTimeHelper::FormatCountOrOne(Direction direction, int count, const std::string& one,
                                             const std::string& units) {
    // A count of 0 takes the singular phrase as well.
    return count > 1 ? FormatUnits(direction, count, units)
                     : SelectByDirection(direction, "In " + one, one + " Ago");
}

std::string DateTimeHelper::SelectByDirection(Direction direction, std::string future, std::string past) {
    return direction == Direction::Future ? future : past;
}

}  // namespace platform
