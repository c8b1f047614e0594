#pragma once

#include "engine/core/listeners.h"
#include "engine/device/phone_service.h"

#include <string>
#include <string_view>

namespace engine {

enum class TrackingAuthorizationStatus { NOT_DETERMINED, RESTRICTED, DENIED, AUTHORIZED };
constexpr std::string_view EnumNames(TrackingAuthorizationStatus) {
    return "NOT_DETERMINED, RESTRICTED, DENIED, AUTHORIZED";
}

// An iPhone's permission to follow the player across apps.
class AppTracking : public PhoneService<AppTracking> {
public:
    // The prompt pauses the application. It is shown once; after that the old answer comes at once.
    virtual void Request() = 0;
    // NOT_DETERMINED on a system without this permission.
    virtual TrackingAuthorizationStatus Status() const = 0;
    // "17.0", or empty when the system doesn't tell.
    virtual std::string SystemVersion() const = 0;

    // May be called on any thread.
    Listeners<TrackingAuthorizationStatus> answered;
};

}  // namespace engine
