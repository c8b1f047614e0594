#pragma once

#include "platform/http/check_routine.h"

namespace platform {

// Any number of reachability checks, each with a callback of its own. Adding one gives its key, from 1 on.
class NetworkChecker {
public:
    static int AddCheckerWithPing(std::string targetDomain, CheckSchedule schedule,
                                  CheckRoutine::Callback callback);
    static int AddCheckerWithHttpHead(std::string targetUrl, CheckSchedule schedule,
                                      CheckRoutine::Callback callback);
    static int AddCheckerWithEngineDefault(CheckSchedule schedule, CheckRoutine::Callback callback);
    // Its callback is never called again.
    static void RemoveChecker(int key);
};

}  // namespace platform
