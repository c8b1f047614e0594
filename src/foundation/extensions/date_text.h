#pragma once

#include "engine/core/moment.h"

#include <optional>
#include <string>
#include <string_view>

namespace foundation {

// Dates and lengths of time as texts, the same on every device. A pattern is made of yyyy, MM, dd, HH (hh: 12
// hours), mm, ss and fff, of MMM and ddd for short English names, tt for AM or PM and zz for the hours that
// the device's time zone is ahead of UTC. A single letter, also after a %, writes no leading zero. 'Text in
// quotes', a character after a backslash and all others stand for themselves.
inline constexpr std::string_view exactDateForm = "yyyy-MM-dd HH:mm:ss";

std::string ToText(engine::DateTime time, std::string_view pattern);
// In a length of time d counts the days, and a sign is not shown.
std::string ToText(engine::TimeSpan span, std::string_view pattern);

// Nothing unless the text has exactly that form. For patterns of numbers.
std::optional<engine::DateTime> ParseDateTime(std::string_view text, std::string_view pattern);
// The same for a text that is in UTC.
std::optional<engine::Moment> ParseUtc(std::string_view text, std::string_view pattern);

// In exactDateForm, and back. A text of another form throws, or gives the zero date.
std::string ToExactString(engine::DateTime time);
engine::DateTime ToExactDateTime(std::string_view text);
engine::DateTime ToExactDateTimeOrDefault(std::string_view text);

// "2 days" for more than a day, otherwise "01:30:00".
std::string ToPrettyString(engine::TimeSpan span);

// The form of date preferences, "05/17/2024 14:03:09".
std::string ToGeneralText(engine::DateTime time);
// Reads that form and year-first dates ("2024-05-17 14:03:09"), each with or without a time of day.
std::optional<engine::DateTime> ParseDateTime(std::string_view text);

}  // namespace foundation
