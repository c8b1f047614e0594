#include "engine/core/date_time.h"

#include <algorithm>
#include <ctime>

namespace engine {
namespace {

constexpr DateTime unixEpoch{std::chrono::year(1970) / 1 / 1};

// The zone's distance from UTC would carry the first and the last hours out of the calendar.
DateTime Shift(DateTime time, TimeSpan span) {
    return std::max(time + span, DateTime());
}

}  // namespace

DateTime DateTime::ToLocal() const {
    const std::time_t seconds = std::chrono::floor<std::chrono::seconds>(*this - unixEpoch).count();
    std::tm local{};
    localtime_r(&seconds, &local);
    return Shift(*this, std::chrono::seconds(local.tm_gmtoff));
}

DateTime DateTime::ToUtc() const {
    const std::chrono::hh_mm_ss time(std::chrono::floor<std::chrono::seconds>(TimeOfDay()));
    std::tm local{};
    local.tm_year = static_cast<int>(Date().year()) - 1900;
    local.tm_mon = static_cast<int>(static_cast<unsigned>(Date().month())) - 1;
    local.tm_mday = static_cast<int>(static_cast<unsigned>(Date().day()));
    local.tm_hour = static_cast<int>(time.hours().count());
    local.tm_min = static_cast<int>(time.minutes().count());
    local.tm_sec = static_cast<int>(time.seconds().count());
    local.tm_isdst = -1;
    std::mktime(&local);
    return Shift(*this, -std::chrono::seconds(local.tm_gmtoff));
}

}  // namespace engine
