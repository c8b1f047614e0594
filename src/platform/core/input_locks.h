#pragma once

#include <memory>

namespace platform {

// The locks of the screen, which belong to the ui above. Until it has handed them over nothing is locked.
class InputLocks {
public:
    static InputLocks& Current();
    static void SetCurrent(std::unique_ptr<InputLocks> locks);

    virtual ~InputLocks() = default;

    // The plain lock, with its curtain.
    virtual bool IsLock() const { return false; }
    virtual void Lock() {}
    virtual void Unlock() {}
    // The counted one, which shows nothing.
    virtual bool IsHeld() const { return false; }
    virtual void Hold() {}
    virtual void Release() {}
};

}  // namespace platform
