/*
 * Drives routines from the frame loop's Update phase and carries work from other threads to the
 * main one. Each frame turns elapsed time into fixed steps for the managed routines, then empties
 * the shared queue. Tasks from StartRoutine are only held here under a handle; Update doesn't
 * advance them.
 */
#include "platform/tasks/frame_task.h"

#include "engine/core/frame_loop.h"
#include "engine/core/stack_trace.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "foundation/diagnostics/singleton.h"
#include "platform/core/module_guard.h"
#include "platform/tasks/tasks.h"

#include <deque>
#include <mutex>

#include <fmt/format.h>

namespace platform {
namespace {

using foundation::QorviLogger;

struct MainThreadQueue : foundation::Singleton<MainThreadQueue> {
    std::recursive_mutex lockingObject;
    std::deque<std::function<void()>> executeOnMainThreadQueue;
};

void DrainMainThreadQueue() {
    // Held while the actions run, so a thread that queues work meanwhile waits until the queue is
    // empty.
    const std::lock_guard lock(MainThreadQueue::Instance().lockingObject);
    auto& queue = MainThreadQueue::Instance().executeOnMainThreadQueue;
    while (!queue.empty()) {
        QorviLogger::Log(fmt::format("FrameTask.Update Trying Action: {}", queue.size()));
        // Taken off before it runs, so an action that throws isn't tried again, and the ones
        // behind it still get their turn.
        const auto action = std::move(queue.front());
        queue.pop_front();
        try {
            if (action) action();
        } catch (...) {
            QorviLogger::LogWarning("FrameTask.Update Exception: " +
                                    engine::Describe(std::current_exception()));
        }
    }
}

engine::Task<> RunLoggingFailure(engine::Task<> routine) {
    try {
        co_await routine;
    } catch (const engine::TaskCancelled&) {
        // Whoever cancelled it knows.
    } catch (...) {
        QorviLogger::LogError(std::current_exception(), "TaskRunner.Run");
    }
}

}  // namespace

// The callback captures `this`, so the object must not move while the subscription lasts.
FrameTask::FrameTask()
    : updating(engine::FrameLoop::Current().On(engine::FramePhase::Update, [this] { Update(); })) {}

void FrameTask::ExecuteOnMainThread(std::function<void()> action) {
    if (foundation::CurrentThreadId() == QorviLogger::MainThreadId()) {
        if (action) ModuleGuard("FrameTask.ExecuteOnMainThread", action);
        return;
    }
    const std::lock_guard lock(MainThreadQueue::Instance().lockingObject);
    auto& queue = MainThreadQueue::Instance().executeOnMainThreadQueue;
    queue.push_back(std::move(action));
    QorviLogger::Log(fmt::format("FrameTask.ExecuteOnMainThread Registered: {}", queue.size()));
}

RoutineHandle FrameTask::StartRoutine(engine::Task<> routine) {
    // Finished tasks stay in the map until a later start sweeps them out or a stop removes them.
    std::erase_if(routines, [](const auto& entry) { return entry.second.IsDone(); });
    engine::Task<> running = RunLoggingFailure(std::move(routine));
    // Handles count up from 1 and aren't reused, so stopping with an old one finds nothing.
    routines.emplace(++lastHandle, std::move(running));
    return lastHandle;
}

// Taken out first: the clean-up of a routine may start or stop others.
void FrameTask::StopRoutine(RoutineHandle routine) {
    const auto stopped = routines.extract(routine);
}

void FrameTask::StopAllRoutines() {
    // A routine that is started by the clean-up of these lands in the new, empty map and isn't
    // stopped by this call.
    const auto stopped = std::exchange(routines, {});
}

void FrameTask::StartRoutineManaged(Routine routine) {
    enumerators.push_back(RoutineOf(std::make_shared<SingleTask>(std::move(routine))));
}

void FrameTask::Update() {
    if (!enabled) return;
    unsteppedTime += engine::FrameLoop::Current().DeltaTime();
    // A frame of 0.05 s runs two steps of 0.02 and leaves 0.01 for the next frame. Time is used up
    // while paused too, so resuming doesn't run the missed steps in a burst.
    for (; unsteppedTime >= fixedStep; unsteppedTime -= fixedStep) {
        if (!paused && !enumerators.empty()) ModuleGuard("FrameTask.FixedUpdate", [this] { FixedUpdate(); });
    }
    DrainMainThreadQueue();
}

void FrameTask::FixedUpdate() {
    // By index: a routine may start others.
    for (size_t i = 0; i < enumerators.size();) {
        if (enumerators[i].MoveNext()) {
            ++i;
        } else {
            // The next routine moves into index i, so i stays as it is.
            enumerators.erase(enumerators.begin() + static_cast<std::ptrdiff_t>(i));
        }
    }
}

}  // namespace platform
