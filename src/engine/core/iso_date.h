#pragma once

#include "engine/core/date_time.h"

#include <optional>
#include <string>
#include <string_view>

namespace engine {

// What a DateTime is a reading of. Its text ends in nothing, in "Z", or in the device's offset ("+09:00").
enum class DateKind { Unspecified, Utc, Local };
// Shortest: no zeros at the end, and none at all for a full second. Full: always seven digits.
enum class SecondFraction { Shortest, Full };

// "2025-03-01T12:00:00.25Z"
std::string ToIso8601(DateTime time, DateKind kind, SecondFraction fraction = SecondFraction::Shortest);
// A date, perhaps with a time of day (after "T" or a blank) and a zone. A text that names its zone is turned
// into the wanted kind, Unspecified counting as UTC; one that names none is taken as it reads.
std::optional<DateTime> ParseIso8601(std::string_view text, DateKind kind);

}  // namespace engine
