#include "engine/core/moment.h"

#include <algorithm>

namespace engine {
namespace {

// The zone's distance from UTC would carry the first and the last hours out of the calendar.
DateTime Shift(DateTime time, TimeSpan span) {
    return time.IsZero() ? time : std::max(time + span, DateTime());
}

// When the zone's clocks were set from what they show before to what they show after.
Moment ChangeBetween(Moment before, Moment after) {
    while (after - before > TimeSpan(1)) {
        const Moment middle = before + (after - before) / 2;
        (middle.LocalOffset() == after.LocalOffset() ? after : before) = middle;
    }
    return after;
}

}  // namespace

Moment Moment::FromLocal(DateTime reading) {
    const std::tm asked = reading.Fields();
    std::tm fields = asked;
    fields.tm_isdst = -1;
    const std::time_t seconds = std::mktime(&fields);
    const Moment found = FromUtc(Shift(reading, -std::chrono::seconds(fields.tm_gmtoff)));
    if (fields.tm_mday == asked.tm_mday && fields.tm_hour == asked.tm_hour && fields.tm_min == asked.tm_min)
        return found;
    const Moment neighbour(std::chrono::system_clock::from_time_t(seconds));
    return ChangeBetween(std::min(found, neighbour), std::max(found, neighbour));
}

DateTime Moment::ToLocal() const {
    constexpr DateTime unixEpoch(std::chrono::year(1970) / 1 / 1);
    const std::time_t seconds = std::chrono::floor<std::chrono::seconds>(utc - unixEpoch).count();
    std::tm fields{};
    localtime_r(&seconds, &fields);
    return Shift(utc, std::chrono::seconds(fields.tm_gmtoff));
}

}  // namespace engine
