#pragma once

#include "engine/core/tasks/task.h"

#include <functional>

namespace platform::age_signals {

// The patience with the store. Each access request that ends gives it the native time anew.
class AndroidNativeWaitTimer {
public:
    enum class Phase { Native, AccessRequest };

    AndroidNativeWaitTimer(int finishedCount, double nativeTimeout, double accessTimeout,
                           double maxFrameDelta)
        : nativeTimeout(nativeTimeout),
          accessTimeout(accessTimeout),
          maxFrameDelta(maxFrameDelta),
          finishedCount(finishedCount) {}

    // True when the time is up.
    bool Advance(double seconds, Phase phase, int finishedNow);

private:
    double nativeTimeout, accessTimeout, maxFrameDelta;
    double nativeElapsed = 0, accessElapsed = 0;
    int finishedCount;
};

class AndroidNativeWait {
public:
    static constexpr double NativeTimeoutSeconds = 5;
    static constexpr double AccessRequestTimeoutSeconds = 60;
    // The long frames of the start are not the store's fault.
    static constexpr double MaxFrameDeltaSeconds = 0.1;

    // False when the answer did not come in time.
    static engine::Task<bool> CallAsync(std::function<void()> request, std::function<bool()> hasAnswered);

    // From any thread.
    static void StartAccessRequest();
    static void FinishAccessRequest();
};

}  // namespace platform::age_signals
