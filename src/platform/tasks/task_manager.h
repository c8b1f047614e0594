#pragma once

#include "platform/tasks/task_runner.h"

namespace platform {

// Work for later, or for the main thread. What an action fails with is logged.
class TaskManager {
public:
    // After that many frames; inside the call for none.
    static void DoNextFrame(std::function<void()> act, int yieldCount = 1);
    // Of scaled time.
    static void DoSecondsAfter(std::function<void()> act, double sec);

    static std::optional<RoutineHandle> StartRoutine(Routine routine) {
        return TaskRunner::Instance().Run(std::move(routine));
    }
    static std::optional<RoutineHandle> StartRoutine(engine::Task<> routine) {
        return TaskRunner::Instance().Run(std::move(routine));
    }
    // From any thread; see FrameTask.
    static void ExecuteOnMainThread(std::function<void()> act) {
        TaskRunner::ExecuteOnMainThread(std::move(act));
    }
};

}  // namespace platform
