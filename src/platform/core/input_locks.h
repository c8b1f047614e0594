#pragma once

#include <memory>

namespace platform {

// The lock of the screen, which belongs to the ui above. Until it has handed it over nothing is locked.
class InputLocks {
public:
    static InputLocks& Current();
    static void SetCurrent(std::unique_ptr<InputLocks> locks);

    virtual ~InputLocks() = default;

    // With its curtain.
    virtual bool IsLock() const { return false; }
    virtual void Lock() {}
    virtual void Unlock() {}
};

}  // namespace platform
