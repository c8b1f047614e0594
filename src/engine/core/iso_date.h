#pragma once

#include "engine/core/moment.h"

#include <optional>
#include <string>
#include <string_view>

namespace engine {

// Whose clock a text shows: UTC's, and then it ends in "Z", or the device's, with its offset ("+09:00").
enum class DateKind { Utc, Local };
// Shortest: no zeros at the end, and none at all for a full second. Full: always seven digits.
enum class SecondFraction { Shortest, Full };

// "2025-03-01T12:00:00.25Z"
std::string ToIso8601(Moment time, DateKind kind = DateKind::Utc,
                      SecondFraction fraction = SecondFraction::Shortest);
// A date, perhaps with a time of day (after "T" or a blank) and a zone. The kind counts for a text that names
// no zone.
std::optional<Moment> ParseIso8601(std::string_view text, DateKind kind = DateKind::Utc);

}  // namespace engine
