#include "engine/core/moment.h"

#include <algorithm>

namespace engine {
namespace {

// The zone's distance from UTC would carry the first and the last hours out of the calendar.
DateTime Shift(DateTime time, TimeSpan span) {
    return time.IsZero() ? time : std::max(time + span, DateTime());
}

}  // namespace

Moment Moment::FromLocal(DateTime reading) {
    std::tm fields = reading.Fields();
    fields.tm_isdst = -1;
    std::mktime(&fields);
    return FromUtc(Shift(reading, -std::chrono::seconds(fields.tm_gmtoff)));
}

DateTime Moment::ToLocal() const {
    constexpr DateTime unixEpoch(std::chrono::year(1970) / 1 / 1);
    const std::time_t seconds = std::chrono::floor<std::chrono::seconds>(utc - unixEpoch).count();
    std::tm fields{};
    localtime_r(&seconds, &fields);
    return Shift(utc, std::chrono::seconds(fields.tm_gmtoff));
}

}  // namespace engine
