/*
 * Answers questions about the local calendar and turns lengths of time into countdown text. The
 * week functions build on MondayOf, which steps back from a day's midnight by the day's index
 * counted from Monday. They work on the times they are given or on the time ServerTimeManager has
 * for a base, while the weekend and the time until tomorrow are read from the device's clock.
 * Nothing is kept between calls.
 */
#include "platform/time/time_helper.h"

#include "engine/core/clock.h"
#include "engine/core/encoding/utf8.h"
#include "foundation/extensions/format.h"
#include "platform/time/server_time_manager.h"

namespace platform {
namespace {

using namespace std::chrono_literals;

engine::DateTime MondayOf(engine::DateTime time) {
    return time.Midnight() - std::chrono::days(TimeHelper::DayOfWeekIndex(time.DayOfWeek()));
}

std::string ClockText(engine::TimeSpan span) {
    return foundation::Format("{0:D2}:{1:D2}:{2:D2}", span / 1h % 24, span / 1min % 60, span / 1s % 60);
}

}  // namespace

int TimeHelper::DayOfWeekIndex(std::chrono::weekday day) {
    // Subtracting weekdays wraps round within the week and gives 0 to 6 days, so Sunday is 6 and
    // not -1.
    return static_cast<int>((day - std::chrono::Monday).count());
}

bool TimeHelper::IsOnSameWeekBetween(engine::DateTime a, engine::DateTime b) {
    // Comparing Mondays instead of week numbers keeps a week whole across New Year.
    return a.Date().year() >= 2000y && b.Date().year() >= 2000y && MondayOf(a) == MondayOf(b);
}

engine::DateTime TimeHelper::GetNextMonday(TimeBase base) {
    return MondayOf(ServerTimeManager::GetLocalTime(base)) + std::chrono::weeks(1);
}

engine::DateTime TimeHelper::GetCurrentWeekDateTime(TimeBase base, std::chrono::weekday day, int hours,
                                                    int minutes, int seconds) {
    return MondayOf(ServerTimeManager::GetLocalTime(base)) + std::chrono::days(DayOfWeekIndex(day)) +
           hours * 1h + minutes * 1min + seconds * 1s;
}

engine::TimeSpan TimeHelper::GetSpanUntilTomorrow() {
    return 24h - engine::Clock::Now().TimeOfDay();
}

bool TimeHelper::IsWeekend() {
    return DayOfWeekIndex(engine::Clock::Now().DayOfWeek()) >= DayOfWeekIndex(std::chrono::Saturday);
}

std::string TimeHelper::GetRemainTime(engine::TimeSpan span, bool canTimer) {
    if (!canTimer) return "Finished";
    const int64_t days = span / 24h;
    return days < 1 ? ClockText(span) : foundation::Format(days == 1 ? "{0} Day" : "{0} Days", days);
}

std::string_view TimeHelper::GetEventTimerFormat(engine::TimeSpan span) {
    return span / 24h == 0 ? "hh':'mm':'ss" : "%d' days'";
}

std::string TimeSpanExtension::ToRemainTimeText(engine::TimeSpan span, std::string_view dayFormat,
                                                std::string_view endText) {
    // A day that has begun counts in full: 24 hours and 47 hours both give 2, where GetRemainTime
    // rounds down and gives 1.
    if (span >= 24h) return foundation::Format(dayFormat, span / 24h + 1);
    if (span <= 0s && !engine::Trim(endText).empty()) return std::string(endText);
    return ClockText(span);
}

}  // namespace platform
