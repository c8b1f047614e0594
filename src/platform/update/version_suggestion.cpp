/*
 * Reads a suggestion's fields from JSON, gives its priority as an enum value and writes it out for
 * the log.
 */
#include "platform/update/version_suggestion.h"

#include "engine/core/enum_names.h"
#include "engine/core/json/json_record.h"

#include <algorithm>

#include <fmt/format.h>

namespace platform {

UpdatePriority VersionSuggestion::UpdatePriority() const {
    using Priority = platform::UpdatePriority;
    // The server's number may lie outside the enum, so it is drawn to the nearest end: -3 becomes
    // NearlyNoNeed and 9 becomes MustImmediately.
    return std::clamp(static_cast<Priority>(priority), Priority::NearlyNoNeed, Priority::MustImmediately);
}

std::string VersionSuggestion::ToString() const {
    return fmt::format("({}, {}, {}, {})", version, versionCode, engine::EnumName(UpdatePriority()), message);
}

void VersionSuggestion::Fields(engine::JsonFields& fields) {
    fields("version", version);
    fields("versionCode", versionCode);
    fields("priority", priority);
    fields("message", message);
}

}  // namespace platform
