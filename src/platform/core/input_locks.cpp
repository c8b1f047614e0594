/*
 * Keeps the one screen lock that the program shares, at first a default whose methods do nothing,
 * so callers need no null check.
 */
#include "platform/core/input_locks.h"

#include "foundation/diagnostics/singleton.h"

namespace platform {
namespace {

struct HandedLocks : foundation::Singleton<HandedLocks> {
    std::unique_ptr<InputLocks> locks = std::make_unique<InputLocks>();
};

}  // namespace

InputLocks& InputLocks::Current() {
    return *HandedLocks::Instance().locks;
}

// Destroys the previous lock, so references from Current must not be kept across this call.
void InputLocks::SetCurrent(std::unique_ptr<InputLocks> locks) {
    HandedLocks::Instance().locks = std::move(locks);
}

}  // namespace platform
