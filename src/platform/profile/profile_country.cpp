/*
 * Asks the back end for the player's country and keeps the answer in the preferences.
 * GetUserCountry decides whether to ask, LookUpCountry sends the request and reads the reply, and
 * SetUserCountry stores it. A flag in ProfileState marks a request under way.
 */
#include "engine/core/json/json_record.h"
#include "engine/core/preferences.h"
#include "engine/device/device.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "platform/http/service_address.h"
#include "platform/http/vostrel_request.h"
#include "platform/profile/profile_state.h"
#include "platform/utilities/dispose_guard.h"

#include <map>

namespace platform {

using detail::ProfileState;
using foundation::QorviLogger;

namespace {

constexpr const char* countryKey = "Profile.country";

engine::Task<> LookUpCountry() {
    bool& isDownloading = ProfileState::Instance().isCountryDataDownloading;
    // Also after a bad reply, or nobody could ask again.
    const DisposeGuard downloading([&] { isDownloading = true; }, [&] { isDownloading = false; });
    const auto reply = co_await VostrelRequest::GetAsyncWithoutEncrypt(ServiceUrl("country"));
    // No reply, or one without a country, leaves the stored country as it was.
    if (!reply || reply->empty()) co_return;
    // Expects one flat object of texts: {"country":"DE"} stores "DE".
    const auto values = engine::FromJsonText<std::map<std::string, std::string>>(*reply);
    const auto country = values.find("country");
    if (country == values.end()) co_return;
    QorviLogger::Log("Core :: Profile :: GetUserCountry :: User Country: " + country->second);
    Profile::SetUserCountry(country->second);
}

}  // namespace

std::string Profile::UserCountry() {
    return engine::Preferences::Current().GetString(countryKey, DEFAULT_COUNTRY);
}

// An empty country overwrites the stored one with "ZZ", so UserCountry doesn't return an empty
// text on its account.
void Profile::SetUserCountry(std::string country) {
    if (country.empty()) {
        QorviLogger::Log("Profile.SetUserCountry: country is null or empty");
        country = DEFAULT_COUNTRY;
    }
    engine::Preferences::Current().SetString(countryKey, country);
    QorviLogger::Log("Profile.SetUserCountry: " + country);
}

engine::Task<> Profile::GetUserCountry() {
    // The flag is raised in LookUpCountry, so a second call during the request ends here.
    if (!engine::Device::IsReachable() || IsCountryDataDownloading()) co_return;
    co_await ModuleGuard("Profile.GetUserCountry", LookUpCountry());
}

bool Profile::IsCountryDataDownloading() {
    return ProfileState::Instance().isCountryDataDownloading;
}

}  // namespace platform
