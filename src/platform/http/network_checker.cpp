/*
 * Owns a list of independent checks and finds them by key. Each Add function names a routine type
 * and leaves the rest to AddChecker, which makes the key, builds the check and stores it. A check
 * runs until it is removed.
 */
#include "platform/http/network_checker.h"

#include "foundation/diagnostics/singleton.h"

#include <algorithm>
#include <memory>
#include <vector>

namespace platform {
namespace {

struct KeyedChecks : foundation::Singleton<KeyedChecks> {
    int nextKey = 0;
    // Held by pointer, so that a check keeps its address when the list grows or another one is
    // erased: its running loop works on that address.
    std::vector<std::unique_ptr<CheckRoutine>> routineList;
};

template <typename Routine, typename... Target>
int AddChecker(CheckSchedule schedule, CheckRoutine::Callback callback, Target... target) {
    KeyedChecks& checks = KeyedChecks::Instance();
    // Counts only upwards, so the key of a removed check isn't given out again and an old key
    // can't hit a newer check.
    const int key = ++checks.nextKey;
    checks.routineList.push_back(
        std::make_unique<Routine>(std::move(target)..., schedule, key, std::move(callback)));
    return key;
}

}  // namespace

int NetworkChecker::AddCheckerWithPing(std::string targetDomain, CheckSchedule schedule,
                                       CheckRoutine::Callback callback) {
    return AddChecker<PingCheckRoutine>(schedule, std::move(callback), std::move(targetDomain));
}

int NetworkChecker::AddCheckerWithHttpHead(std::string targetUrl, CheckSchedule schedule,
                                           CheckRoutine::Callback callback) {
    return AddChecker<HeadCheckRoutine>(schedule, std::move(callback), std::move(targetUrl));
}

int NetworkChecker::AddCheckerWithEngineDefault(CheckSchedule schedule, CheckRoutine::Callback callback) {
    return AddChecker<EngineDefaultCheckRoutine>(schedule, std::move(callback));
}

void NetworkChecker::RemoveChecker(int key) {
    auto& routines = KeyedChecks::Instance().routineList;
    const auto found = std::ranges::find(routines, key, &CheckRoutine::Key);
    // An unknown key, or one removed before, is ignored.
    if (found == routines.end()) return;
    (*found)->StopUpdateLoop();
    routines.erase(found);
}

}  // namespace platform
