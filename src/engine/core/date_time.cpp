/*
 * Counts weeks, and turns a reading into the C library's fields and back. FromFields refuses
 * values out of range instead of carrying them over as mktime does. Fractions of a second are lost
 * in Fields.
 */
#include "engine/core/date_time.h"

namespace engine {

int DateTime::WeekOfYear(std::chrono::weekday firstDayOfWeek) const {
    const std::chrono::sys_days newYear(Date().year() / 1 / 1);
    // Weekdays subtract in a circle, giving 0 to 6, so this is the week's first day on or before 1
    // January. For 2024, a Monday, with weeks from Sunday, it is 31 December, and 7 January falls
    // in week 2.
    const std::chrono::sys_days firstWeek = newYear - (std::chrono::weekday(newYear) - firstDayOfWeek);
    return static_cast<int>((Day() - firstWeek).count() / 7) + 1;
}

std::tm DateTime::Fields() const {
    const std::chrono::hh_mm_ss time(std::chrono::floor<std::chrono::seconds>(TimeOfDay()));
    std::tm fields{};
    // The C library counts years from 1900 and months from 0: May 2024 is 124 and 4.
    fields.tm_year = static_cast<int>(Date().year()) - 1900;
    fields.tm_mon = static_cast<int>(static_cast<unsigned>(Date().month())) - 1;
    fields.tm_mday = static_cast<int>(static_cast<unsigned>(Date().day()));
    fields.tm_hour = static_cast<int>(time.hours().count());
    fields.tm_min = static_cast<int>(time.minutes().count());
    fields.tm_sec = static_cast<int>(time.seconds().count());
    fields.tm_wday = static_cast<int>(DayOfWeek().c_encoding());
    return fields;
}

std::optional<DateTime> DateTime::FromFields(const std::tm& fields) {
    const auto isWithin = [](int value, int limit) { return value >= 0 && value < limit; };
    const std::chrono::year_month_day date(std::chrono::year(fields.tm_year + 1900),
                                           std::chrono::month(static_cast<unsigned>(fields.tm_mon + 1)),
                                           std::chrono::day(static_cast<unsigned>(fields.tm_mday)));
    // Turns down 30 February, years before the zero value, and a leap second's 60.
    if (!date.ok() || date.year() < std::chrono::year(1) || !isWithin(fields.tm_hour, 24) ||
        !isWithin(fields.tm_min, 60) || !isWithin(fields.tm_sec, 60)) {
        return std::nullopt;
    }
    return DateTime(date, std::chrono::hours(fields.tm_hour) + std::chrono::minutes(fields.tm_min) +
                              std::chrono::seconds(fields.tm_sec));
}

}  // namespace engine
