#pragma once

#include "engine/core/moment.h"

#include <string>

namespace platform {

// Distances in time as English texts.
class DateTimeHelper {
public:
    enum class Direction { Past, Future };

    // "10 Minutes Ago", "Tomorrow"
    static std::string GetFriendlyRelativeTime(engine::Moment time);
    // "5 Min" for the past, "5 Min from Now" for the future.
    static std::string ToRelativeDate(engine::DateTime local);
    // The same for the time that has passed.
    static std::string ToRelativeDate(engine::TimeSpan span);
    // Midnight of the latest such day that is not after the date.
    static engine::DateTime StartOfWeek(engine::DateTime dateTime, std::chrono::weekday firstDay);

    static std::string FormatSeconds(Direction direction, int seconds);
    static std::string FormatUnits(Direction direction, int count, const std::string& unit);
    static std::string FormatCountOrOne(Direction direction, int count, const std::string& one,
                                        const std::string& units);
    static std::string SelectByDirection(Direction direction, std::string future, std::string past);
};

}  // namespace platform
