#include "engine/core/preferences.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "platform/profile/profile_state.h"

namespace platform {

using detail::ProfileState;
using foundation::QorviLogger;

namespace {

constexpr const char* countryKey = "Profile.country";

}  // namespace

std::string Profile::UserCountry() {
    return engine::Preferences::Current().GetString(countryKey, DEFAULT_COUNTRY);
}

void Profile::SetUserCountry(std::string country) {
    if (country.empty()) {
        QorviLogger::Log("Profile.SetUserCountry: country is null or empty");
        country = DEFAULT_COUNTRY;
    }
    engine::Preferences::Current().SetString(countryKey, country);
    QorviLogger::Log("Profile.SetUserCountry: " + country);
}

}  // namespace platform
