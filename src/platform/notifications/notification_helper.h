#pragma once

#include "foundation/diagnostics/result.h"

#include <string>

namespace platform {

// Sets up the phone's notification centre, and tells whether the player lets it show the game's.
class NotificationHelper {
public:
    static bool IsSupportedPlatform();
    // Whether it is set up. After a failure the next call tries again.
    static bool Init();

    // Both fail until Init has succeeded.
    static foundation::QorviResult<> OpenNotificationSettings(const std::string& channelId);
    static foundation::QorviResult<bool> GetNotificationSettingsEnabled();
};

}  // namespace platform
