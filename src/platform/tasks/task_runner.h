#pragma once

#include "platform/tasks/frame_task.h"

#include <memory>
#include <optional>
#include <typeinfo>

namespace platform {

// Runs the platform's routines for as long as the program lives. Main thread only, but for
// ExecuteOnMainThread.
class TaskRunner {
public:
    // Made on first use, for the frame loop that is current then.
    static TaskRunner& Instance();

    // Nothing, and a warning, when the runner is switched off: the routine ends where it is.
    std::optional<RoutineHandle> Run(engine::Task<> routine);
    // Advances it at once, and then once a frame, honouring what it waits for.
    std::optional<RoutineHandle> Run(Routine routine);
    std::optional<RoutineHandle> Run(std::shared_ptr<IEnumerable> enumerable);

    // To its end, whatever it yields.
    static void RunSync(const Routine& routine);
    static void RunSync(IEnumerable& enumerable) { RunSync(enumerable.GetEnumerator()); }

    void RunManaged(Routine routine);
    void RunManaged(std::shared_ptr<IEnumerable> enumerable);
    void PauseManaged() { runner.paused = true; }
    void ResumeManaged() { runner.paused = false; }

    // Ends what Run has started.
    void Stop() { runner.StopAllRoutines(); }
    // The next use makes a new runner.
    void Destroy();

    static void ExecuteOnMainThread(std::function<void()> action) {
        FrameTask::ExecuteOnMainThread(std::move(action));
    }
    FrameTask& Runner() { return runner; }

private:
    bool CanRun(const std::type_info& routine) const;

    FrameTask runner;
};

}  // namespace platform
