/*
 * Runs a series of asynchronous steps without holding a frame for too long, and polls a condition
 * for a limited time. RunActions wraps RunSteps in the module guard; the stopwatches in RunSteps
 * decide when to yield and supply the times for the log.
 */
#include "platform/core/async_utility.h"

#include "engine/core/frame_loop.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "foundation/diagnostics/stopwatch.h"
#include "platform/core/module_guard.h"

#include <fmt/format.h>

namespace platform {
namespace {

using foundation::QorviLogger;
using foundation::Stopwatch;

// The widths are minimums, so hours beyond 99 are printed in full.
std::string Reading(const Stopwatch& stopwatch) {
    const std::chrono::hh_mm_ss time(stopwatch.Elapsed());
    return fmt::format("{:02}:{:02}:{:02}.{:07}", time.hours().count(), time.minutes().count(),
                       time.seconds().count(), time.subseconds().count());
}

engine::Task<> RunSteps(std::string name, int count, std::function<engine::Task<>(int)> step, double budget) {
    Stopwatch total, frame;
    for (int i = 0; i < count; ++i) {
        // Asked before a step and not after it, so nothing waits behind the last one. With a
        // budget of 0.1 and steps of 0.06 seconds, the first two share a frame (0.06 is within the
        // budget), and at 0.12 the third waits for the next.
        if (frame.ElapsedSeconds() > budget) {
            QorviLogger::Log(fmt::format("RunActions: {}: {}: overtime: {}", name, i, Reading(frame)));
            // Stopped during the wait, so that the logged total leaves out the frames given away
            // between steps.
            total.Stop();
            co_await engine::NextFrame();
            total.Start();
            frame.Restart();
        }
        QorviLogger::Log(fmt::format("RunActions: {}: START {}", name, i));
        const Stopwatch own;
        co_await step(i);
        QorviLogger::Log(fmt::format("RunActions: {}: END {}: Elapsed: {}, Total: {}", name, i, Reading(own),
                                     Reading(total)));
    }
    QorviLogger::Log(fmt::format("RunActions: {}: END ALL : {}", name, Reading(total)));
}

}  // namespace

engine::Task<> AsyncUtility::RunActions(std::string logName, int count,
                                        std::function<engine::Task<>(int)> step, double budget) {
    co_await ModuleGuard("AsyncUtility.RunActions",
                         RunSteps(std::move(logName), count, std::move(step), budget));
}

engine::Task<bool> AsyncUtility::PollUntilReady(std::string logName, std::string timeoutLogName,
                                                std::function<bool()> isReady) {
    // Polls at about 0, 1, 2 and so on up to 14 seconds; a condition that already holds returns
    // without any delay.
    for (int poll = 0; poll < readinessPolls; ++poll) {
        if (isReady()) {
            foundation::QorviLogger::Log(logName + " : wait complete");
            co_return true;
        }
        foundation::QorviLogger::Log(logName + " : wait ..");
        co_await engine::Delay(1);
    }
    foundation::QorviLogger::Log("--------------------- " + timeoutLogName + " : timeout !!");
    co_return false;
}

}  // namespace platform
