#pragma once

#include "engine/core/listeners.h"
#include "foundation/diagnostics/log_channel.h"

#include <atomic>

namespace platform {

// Keeps the log on the device while a player who must be asked has not agreed to the terms. Made on the main
// thread, when the phone and the preferences are there.
class DebuggerInitializer final : public foundation::IDebuggerInitializer {
public:
    DebuggerInitializer();

    // One for each of the two loggers.
    static void Install();
    // Tells the console which program this is.
    static void Initialize();

    // From any thread. The others get the main thread's last answer, for the preferences are not theirs to
    // read.
    bool IsDebuggerBlocked() override;

private:
    void Refresh();

    const int mainThreadId = foundation::CurrentThreadId();
    std::atomic<bool> isBlocked = true;
    engine::Subscription consentChange;
};

}  // namespace platform
