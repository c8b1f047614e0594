#pragma once

#include "foundation/settings/qorvi_version.h"

#include <string>
#include <string_view>

namespace engine {
class JsonFields;
}

namespace platform {

enum class UpdatePriority {
    NearlyNoNeed,
    Minor,
    Flexible,
    Recommended,
    StronglyRecommended,
    MustImmediately
};
constexpr std::string_view EnumNames(UpdatePriority) {
    return "NearlyNoNeed, Minor, Flexible, Recommended, StronglyRecommended, MustImmediately";
}

// A version to which our server wants players to update.
struct VersionSuggestion {
    std::string version;
    int versionCode = 0;
    int priority = 0;
    std::string message;

    // Throws when there is a version text that holds no version.
    foundation::QorviVersion TargetVersion() const { return foundation::QorviVersion(version, versionCode); }
    platform::UpdatePriority UpdatePriority() const;
    std::string ToString() const;

    void Fields(engine::JsonFields& fields);
};

}  // namespace platform
