/*
 * Passes locking and unlocking on to ui::ScreenLock, each call inside its own named ModuleGuard; a
 * lock asks for curtain and indicator and carries the caller's message.
 */
#include "platform/ads/ad_screen_lock.h"

#include "platform/core/module_guard.h"
#include "ui/lock/screen_lock.h"

namespace platform::promotion {

void DefaultScreenLock::Lock(const std::string& displayMessage) {
    ModuleGuard("DefaultScreenLock.Lock", [&] {
        ui::ScreenLock::Lock({.enableCurtain = true, .message = displayMessage, .enableIndicator = true});
    });
}

void DefaultScreenLock::Unlock() {
    ModuleGuard("DefaultScreenLock.Unlock", ui::ScreenLock::Unlock);
}

}  // namespace platform::promotion
