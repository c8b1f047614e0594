/*
 * Holds one check for the whole program, with its latest verdict and the handlers that want to
 * hear of it. The check calls NetworkStateChanged, which stores the verdict and passes it on; who
 * subscribes later is answered from the stored one.
 */
#include "platform/http/global_network_checker.h"

#include "foundation/diagnostics/guard.h"
#include "foundation/diagnostics/singleton.h"
#include "platform/core/handlers.h"

#include <memory>

namespace platform {
namespace {

constexpr int globalCheckKey = -1;

struct GlobalCheck : foundation::Singleton<GlobalCheck> {
    bool isReachable = false;
    bool isReceived = false;
    Handlers<void(bool)> onNetworkStateChanged;
    std::unique_ptr<CheckRoutine> routine;
};

void NetworkStateChanged(bool isReachable) {
    GlobalCheck& check = GlobalCheck::Instance();
    // Stored before the handlers run, so that one which calls IsReachable gets the new verdict.
    check.isReachable = isReachable;
    check.isReceived = true;
    foundation::Guard("GlobalNetworkChecker.NetworkStateChanged",
                      [&] { check.onNetworkStateChanged.Call(isReachable); });
}

}  // namespace

void GlobalNetworkChecker::SetCheckerWithHttpHead(std::string targetUrl, CheckSchedule schedule) {
    // The assignment destroys the old check, and its loop with it. The stored verdict and the
    // handlers stay, so IsReachable gives the old answer until the new check reports.
    GlobalCheck::Instance().routine = std::make_unique<HeadCheckRoutine>(std::move(targetUrl), schedule,
                                                                         globalCheckKey, NetworkStateChanged);
}

void GlobalNetworkChecker::SetCheckerWithEngineDefault(CheckSchedule schedule) {
    GlobalCheck::Instance().routine =
        std::make_unique<EngineDefaultCheckRoutine>(schedule, globalCheckKey, NetworkStateChanged);
}

bool GlobalNetworkChecker::IsReachable() {
    return GlobalCheck::Instance().isReachable;
}

engine::Subscription GlobalNetworkChecker::OnNetworkStateChanged(CheckRoutine::Callback handler) {
    GlobalCheck& check = GlobalCheck::Instance();
    engine::Subscription subscription = check.onNetworkStateChanged.Add(handler);
    if (check.isReceived)
        foundation::Guard("GlobalNetworkChecker.OnNetworkStateChanged", [&] { handler(check.isReachable); });
    return subscription;
}

}  // namespace platform
