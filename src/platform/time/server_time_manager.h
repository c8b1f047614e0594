#pragma once

#include "engine/core/listeners.h"
#include "engine/core/moment.h"
#include "engine/core/tasks/task_scope.h"
#include "platform/time/time_base.h"

#include <string>

namespace platform {

// The game's clock. Features use the static operations. The program holds one object for as long as it runs:
// that asks the time service at the start and at each return from the background, and notes the best time
// known when the player leaves.
class ServerTimeManager {
public:
    static constexpr const char* MostRecentStartServerTimeKey = "MOST_RECENT_START_SERVER_TIME";

    ServerTimeManager();

    // The phone is online, and the time service answered when it was last asked. The times below are given
    // either way.
    static bool CanUseServerTime();
    static engine::Moment GetUtcCurrentServerTime();
    static engine::DateTime GetLocalCurrentServerTime();
    static engine::Moment GetUtcTime(TimeBase base);
    static engine::DateTime GetLocalTime(TimeBase base);

    // Local times. The server's only moves forward.
    static engine::DateTime GetMostRecentStartTime(TimeBase base);
    static void SetMostRecentStartServerTime(engine::DateTime localTime);

private:
    void StartRoutines();

    engine::Task<int> serverTimeRoutine;
    engine::TaskScope startTimeRoutines{"the game clock"};
    engine::Subscription pausing;
    engine::Subscription quitting;
};

}  // namespace platform
