/*
 * Keeps one shared runner and turns each kind of work into what its FrameTask can hold. A Routine
 * given to Run is wrapped in a task that steps a RoutineStack and translates yields into engine
 * waits. Managed routines skip that and go to the fixed step.
 */
#include "platform/tasks/task_runner.h"

#include "engine/core/frame_loop.h"
#include "engine/core/stack_trace.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "foundation/diagnostics/singleton.h"
#include "platform/core/module_guard.h"
#include "platform/tasks/tasks.h"

namespace platform {
namespace {

struct RunnerHolder : foundation::Singleton<RunnerHolder> {
    std::shared_ptr<TaskRunner> instance;
};

engine::Task<> AdvanceEachFrame(Routine routine) {
    for (RoutineStack stack(std::move(routine)); !stack.IsEmpty();) {
        const Yield* const yielded = stack.Step();
        // Entering an inner routine and leaving it take no frame.
        if (!yielded) continue;
        // A yielded request matches neither case here. Step has put AwaitRequest on the stack,
        // whose empty yields reach the second case, so the request is checked once a frame.
        if (const auto* wait = std::get_if<WaitForSeconds>(yielded)) {
            co_await engine::Delay(wait->seconds);
        } else if (std::holds_alternative<std::monostate>(*yielded)) {
            co_await engine::NextFrame();
        }
    }
}

}  // namespace

TaskRunner& TaskRunner::Instance() {
    auto& instance = RunnerHolder::Instance().instance;
    // The pointer is empty on first use and again after Destroy, which takes it out.
    if (!instance) instance = std::make_shared<TaskRunner>();
    return *instance;
}

std::optional<RoutineHandle> TaskRunner::Run(engine::Task<> routine) {
    if (!CanRun(typeid(routine))) return std::nullopt;
    return runner.StartRoutine(std::move(routine));
}

std::optional<RoutineHandle> TaskRunner::Run(Routine routine) {
    if (!CanRun(typeid(routine))) return std::nullopt;
    return runner.StartRoutine(AdvanceEachFrame(std::move(routine)));
}

std::optional<RoutineHandle> TaskRunner::Run(std::shared_ptr<IEnumerable> enumerable) {
    return Run(RoutineOf(std::move(enumerable)));
}

void TaskRunner::RunSync(const Routine& routine) {
    ModuleGuard("TaskRunner.RunSync", [&] {
        // Yields are ignored and no frame passes in this loop, so a routine that waits for
        // something a later frame brings would never return.
        while (routine.MoveNext()) {
        }
    });
}

void TaskRunner::RunManaged(Routine routine) {
    if (CanRun(typeid(routine))) runner.StartRoutineManaged(std::move(routine));
}

void TaskRunner::RunManaged(std::shared_ptr<IEnumerable> enumerable) {
    RunManaged(RoutineOf(std::move(enumerable)));
}

void TaskRunner::Destroy() {
    Stop();
    // Callers that still hold a reference to this runner are refused by CanRun from now on, and
    // Update returns before it advances managed routines.
    runner.enabled = false;
    // One of its own routines may be the caller.
    engine::FrameLoop::Current().AtFrameEnd(
        [ended = std::exchange(RunnerHolder::Instance().instance, {})] {});
}

bool TaskRunner::CanRun(const std::type_info& routine) const {
    if (!runner.enabled)
        foundation::QorviLogger::LogWarning("TaskRunner._runner is null?. Run Failed : " +
                                            engine::NameOf(routine));
    return runner.enabled;
}

}  // namespace platform
