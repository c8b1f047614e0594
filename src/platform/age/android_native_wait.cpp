/*
 * Waits frame by frame for an answer and gives up when one of two time budgets is spent. CallAsync
 * sends the request and then feeds the length of each frame to the timer, which books it as native
 * or as access time. Which of the two applies comes from a shared flag and counter that
 * StartAccessRequest and FinishAccessRequest change while the wait runs.
 */
#include "platform/age/android_native_wait.h"

#include "engine/core/tasks/waits.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "foundation/diagnostics/singleton.h"
#include "foundation/extensions/format.h"

#include <algorithm>
#include <atomic>

namespace platform::age_signals {
namespace {

using Phase = AndroidNativeWaitTimer::Phase;

struct AccessRequests : foundation::Singleton<AccessRequests> {
    std::atomic<bool> inProgress = false;
    std::atomic<int> finishedCount = 0;
};

std::string TimeoutWarning(Phase phase) {
    return phase == Phase::AccessRequest
               ? foundation::Format("PlatformSignal access request timeout({0}s). Treating as adult.",
                                    AndroidNativeWait::AccessRequestTimeoutSeconds)
               : foundation::Format("PlatformSignal native timeout({0}s). Treating as adult.",
                                    AndroidNativeWait::NativeTimeoutSeconds);
}

}  // namespace

bool AndroidNativeWaitTimer::Advance(double seconds, Phase phase, int finishedNow) {
    // A frame of 3 s counts as 0.1 s, so the 5 s of native time take about 50 frames at least.
    const double step = std::clamp(seconds, 0.0, maxFrameDelta);
    // Stores the new count and compares it with the old in one step. Only the native time begins
    // anew; the access time adds up, so several access requests within one wait share the same 60
    // s.
    if (std::exchange(finishedCount, finishedNow) != finishedNow) nativeElapsed = 0;
    if (phase == Phase::AccessRequest) return (accessElapsed += step) >= accessTimeout;
    return (nativeElapsed += step) >= nativeTimeout;
}

engine::Task<bool> AndroidNativeWait::CallAsync(std::function<void()> request,
                                                std::function<bool()> hasAnswered) {
    AccessRequests& access = AccessRequests::Instance();
    // A flag left over from an earlier wait would book this one's time to the longer budget. The
    // counter needs no reset, as the timer starts from its present value.
    access.inProgress = false;
    AndroidNativeWaitTimer timer(access.finishedCount, NativeTimeoutSeconds, AccessRequestTimeoutSeconds,
                                 MaxFrameDeltaSeconds);
    request();
    while (!hasAnswered()) {
        co_await engine::FrameAfterThis();
        // Asked again before the frame is booked, so that an answer which came during the last
        // frame isn't given up as a timeout.
        if (hasAnswered()) break;
        // The flag is read before the counter, the counterpart to the order in
        // FinishAccessRequest. Read the other way round, a request that ends in between would
        // charge this frame to the old native time.
        const Phase phase = access.inProgress ? Phase::AccessRequest : Phase::Native;
        if (!timer.Advance(engine::FrameLoop::Current().UnscaledDeltaTime(), phase, access.finishedCount))
            continue;
        foundation::QorviLogger::LogWarning(TimeoutWarning(phase));
        co_return false;
    }
    co_return true;
}

void AndroidNativeWait::StartAccessRequest() {
    AccessRequests::Instance().inProgress = true;
}

// In this order: whoever sees that the request is over also sees that the native time begins anew.
void AndroidNativeWait::FinishAccessRequest() {
    ++AccessRequests::Instance().finishedCount;
    AccessRequests::Instance().inProgress = false;
}

}  // namespace platform::age_signals
