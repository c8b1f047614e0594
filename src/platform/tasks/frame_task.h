#pragma once

#include "engine/core/listeners.h"
#include "engine/core/tasks/task.h"
#include "platform/tasks/routine.h"

#include <functional>
#include <map>
#include <vector>

namespace platform {

using RoutineHandle = long;

// The runner's place in the frame loop: it holds the routines, and empties the main thread's queue once a
// frame.
class FrameTask {
public:
    static constexpr double fixedStep = 0.02;

    FrameTask();

    // From any thread. On the main thread the action runs at once; otherwise in the next frame, in the order
    // of arrival. It must not wait for a thread that is about to queue work.
    static void ExecuteOnMainThread(std::function<void()> action);

    // Its failure is logged.
    RoutineHandle StartRoutine(engine::Task<> routine);
    void StopRoutine(RoutineHandle routine);
    void StopAllRoutines();
    // Advanced at each fixed step of scaled time, unless paused.
    void StartRoutineManaged(Routine routine);

    bool enabled = true;
    bool paused = false;

private:
    void Update();
    void FixedUpdate();

    std::vector<Routine> enumerators;
    double unsteppedTime = 0;
    std::map<RoutineHandle, engine::Task<>> routines;
    RoutineHandle lastHandle = 0;
    engine::Subscription updating;
};

}  // namespace platform
