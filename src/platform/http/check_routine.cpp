/*
 * Counts down frame by frame to the next probe, and turns the results of probes into verdicts.
 * Subclasses supply only the probe itself; the loop, the count of failures and the reports are
 * shared.
 */
#include "platform/http/check_routine.h"

#include "engine/core/frame_loop.h"
#include "engine/device/device.h"
#include "foundation/diagnostics/guard.h"
#include "platform/http/web_request_helper.h"

#include <algorithm>

namespace platform {

CheckRoutine::CheckRoutine(CheckSchedule schedule, int key, Callback callback)
    : schedule(schedule),
      key(key),
      callback(std::move(callback)),
      updateLoop(foundation::Guard("CheckRoutine.UpdateLoop", UpdateLoop())) {}

// A report comes last in its pass: the check may be gone after it, and then the loop ends at its next wait.
engine::Task<> CheckRoutine::UpdateLoop() {
    for (;;) {
        // Waiting first also lets the subclass finish its construction before the loop calls its
        // Check.
        co_await engine::NextFrame();
        if (!engine::Device::IsReachable()) {
            // Going offline clears the countdown, so the first frame back online probes at once.
            if (status != Status::NotReachable) intervalAcc = 0;
            Report(Status::NotReachable);
            continue;
        }
        intervalAcc -= engine::FrameLoop::Current().UnscaledDeltaTime();
        if (intervalAcc <= 0) TakeProbe(co_await Check());
    }
}

void CheckRoutine::TakeProbe(bool succeeded) {
    // With a maxTryCount of 3, two failures only lead to another try after tryInterval, and the
    // third reports. One success sets the count back to 0.
    currTryCount = succeeded ? 0 : std::min<int>(currTryCount + 1, schedule.maxTryCount);
    intervalAcc = succeeded ? schedule.reachableInterval : schedule.tryInterval;
    if (succeeded || currTryCount >= schedule.maxTryCount)
        Report(succeeded ? Status::Reachable : Status::NotReachable);
}

void CheckRoutine::Report(Status verdict) {
    if (std::exchange(status, verdict) == verdict || !callback) return;
    // The callback may destroy this check and its member with it, so a copy is called, and no
    // member is touched afterwards.
    const Callback kept = callback;
    kept(verdict == Status::Reachable);
}

engine::Task<bool> PingCheckRoutine::Check() {
    co_return co_await WebRequestHelper::CheckPing(hostName, probeTimeout) != WebRequestHelper::noPing;
}

engine::Task<bool> HeadCheckRoutine::Check() {
    const auto reply = co_await WebRequestHelper::Head(url, probeTimeout);
    co_return !reply.error.isNetworkError;
}

engine::Task<bool> EngineDefaultCheckRoutine::Check() {
    co_return engine::Device::IsReachable();
}

}  // namespace platform
