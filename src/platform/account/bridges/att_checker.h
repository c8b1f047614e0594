#pragma once

#include "engine/device/app_tracking.h"

#include <optional>
#include <string>

namespace platform {

using ATTrackingAuthorizationStatus = engine::TrackingAuthorizationStatus;

// Whether the player may be tracked. Only iOS asks him.
class ATTChecker {
public:
    static ATTrackingAuthorizationStatus GetAuthorizationStatus();
    // The key to the wallet is made of it: never log it.
    static std::optional<std::string> GetIdentifierForAdvertising();
};

}  // namespace platform
