#pragma once

#include "engine/core/listeners.h"
#include "engine/core/moment.h"
#include "engine/core/tasks/task_scope.h"
#include "platform/time/time_base.h"

#include <string>

namespace platform {

// The game's clock, with its guard against a device clock that was set back. Features use the static
// operations. The program holds one object for as long as it runs: that asks the time service at the start
// and at each return from the background, and notes the device's time when the player leaves.
class ServerTimeManager {
public:
    static constexpr const char* GapTotalSecondsKey = "GAP_TOTAL_SECONDS";
    static constexpr const char* MostRecentStartServerTimeKey = "MOST_RECENT_START_SERVER_TIME";
    // So it is spelt on the devices.
    static constexpr const char* RecentLocalTimeKey = "RecentLocalIimeKeyForAbusing";
    // In minutes: by how much the clock of that reading was ahead of UTC.
    static constexpr const char* RecentUtcOffsetKey = "RecentLocalIimeKeyForAbusing_UTC_OFFSET";

    ServerTimeManager();

    // The phone is online, and the time service answered when it was last asked. The times below are given
    // either way.
    static bool CanUseServerTime();
    static engine::Moment GetUtcCurrentServerTime();
    static engine::DateTime GetLocalCurrentServerTime();
    static engine::Moment GetUtcTime(TimeBase base);
    static engine::DateTime GetLocalTime(TimeBase base);
    // By how much the server's clock is ahead of the device's, as last measured.
    static double GapTotalSeconds();

    // The latest time that the device showed when the player left; it only moves forward.
    static engine::Moment RecentLocalTime();
    static void UpdateRecentLocalTime();
    // Removes that named timer if it runs while the device's clock stands before RecentLocalTime.
    static void CheckAbusing(const std::string& timerKey);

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
