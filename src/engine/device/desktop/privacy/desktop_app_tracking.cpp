/*
 * Plays the tracking prompt of an iPhone and remembers the choice in the phone's storage. Request
 * shows the prompt while nothing is decided, and later repeats the stored status without asking.
 * Either way the result goes out through the same event.
 */
#include "engine/device/desktop/privacy/desktop_app_tracking.h"

#include "engine/core/preferences.h"
#include "engine/device/desktop/system_screens.h"
#include "engine/device/device.h"

#include <fmt/format.h>

namespace engine {

void DesktopAppTracking::Request() {
    using enum TrackingAuthorizationStatus;
    if (!Accept("Request")) return;
    if (Status() != NOT_DETERMINED) return answered.Call(Status());
    const auto choice = [this](const char* text,
                               TrackingAuthorizationStatus status) -> std::vector<SystemItem> {
        return {{SystemItemLook::Choice, text, [this, status] {
                     // Stored before the listeners are called, so that one which reads Status on
                     // an iPhone finds the new choice.
                     Set(status);
                     answered.Call(status);
                 }}};
    };
    screens.Show(
        {.name = "Tracking",
         .title = fmt::format("Allow {} to track you across other apps?", Device::Facts().productName),
         .message = "Your data will be used to show ads that suit you.",
         .rows = {choice("Ask not to track", DENIED), choice("Allow", AUTHORIZED)}});
}

TrackingAuthorizationStatus DesktopAppTracking::Status() const {
    // Other platforms report the value 0, even if a choice is stored.
    const bool hasPermission = Device::Facts().platform == RuntimePlatform::IPhone;
    return TrackingAuthorizationStatus(hasPermission ? storage.GetInt("tracking") : 0);
}

std::string DesktopAppTracking::SystemVersion() const {
    constexpr std::string_view prefix = "iOS ";
    const std::string& system = Device::Facts().operatingSystem;
    // Cuts off the four characters of the prefix. Any other system gives an empty text.
    return system.starts_with(prefix) ? system.substr(prefix.size()) : "";
}

void DesktopAppTracking::Set(TrackingAuthorizationStatus status) {
    storage.SetInt("tracking", static_cast<int>(status));
    storage.Save();
}

}  // namespace engine
