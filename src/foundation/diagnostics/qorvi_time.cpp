/*
 * Measures running time with one shared stopwatch that pause events stop and start again. Callers
 * on the main thread get a value cached for the current frame, while other threads, and calls made
 * before a frame loop exists, read the stopwatch directly. Time counts from the first use, which
 * makes the state.
 */
#include "foundation/diagnostics/qorvi_time.h"

#include "engine/core/application.h"
#include "engine/core/frame_loop.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "foundation/diagnostics/singleton.h"
#include "foundation/diagnostics/stopwatch.h"

#include <mutex>

namespace foundation {
namespace {

struct FrameTimeState : Singleton<FrameTimeState> {
    std::mutex mutex;
    Stopwatch stopwatch;
    // Declared after the mutex and the stopwatch, so both exist before the handler can run and
    // outlive the subscription.
    engine::Subscription pausing = engine::Application::OnPause([this](bool isPaused) {
        const std::lock_guard lock(mutex);
        if (isPaused) {
            stopwatch.Stop();
        } else {
            stopwatch.Start();
        }
    });

    // Of the main thread.
    double cachedTime = 0;
    // Differs from frame 0, so the first frame already reads the stopwatch.
    long lastUpdateFrame = -1;

    double Read() {
        const std::lock_guard lock(mutex);
        return stopwatch.ElapsedSeconds();
    }
};

}  // namespace

double QorviTime::UnscaledTime() {
    FrameTimeState& state = FrameTimeState::Instance();
    if (CurrentThreadId() != QorviLogger::MainThreadId() || !engine::FrameLoop::HasCurrent())
        return state.Read();
    const long frame = engine::FrameLoop::Current().FrameCount();
    if (frame != state.lastUpdateFrame) {
        state.cachedTime = state.Read();
        state.lastUpdateFrame = frame;
    }
    return state.cachedTime;
}

}  // namespace foundation
