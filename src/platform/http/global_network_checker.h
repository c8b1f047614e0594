#pragma once

#include "engine/core/listeners.h"
#include "platform/http/check_routine.h"

namespace platform {

// The game's one answer to "are we online?".
class GlobalNetworkChecker {
public:
    // Each replaces the check before it. The new one's first verdict is told even when it is the old one's.
    static void SetCheckerWithHttpHead(std::string targetUrl, CheckSchedule schedule);
    static void SetCheckerWithEngineDefault(CheckSchedule schedule);

    // False until the first verdict.
    static bool IsReachable();
    // Who comes after the first verdict is told the latest one inside this call.
    static engine::Subscription OnNetworkStateChanged(CheckRoutine::Callback handler);
};

}  // namespace platform
