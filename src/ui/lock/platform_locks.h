#pragma once

#include "platform/core/input_locks.h"
#include "ui/lock/screen_lock.h"

namespace ui {

// The lock, for the platform's flows.
class PlatformLocks final : public platform::InputLocks {
public:
    bool IsLock() const override { return ScreenLock::IsLock(); }
    void Lock() override { ScreenLock::Lock({.enableCurtain = true}); }
    void Unlock() override { ScreenLock::Unlock(); }
};

}  // namespace ui
