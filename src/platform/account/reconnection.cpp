/*
 * Starts the account once, then loops without end: it sleeps until the login state is
 * Disconnected, pauses, probes the service and only then starts again.
 */
#include "platform/account/reconnection.h"

#include "engine/core/frame_loop.h"
#include "engine/device/device.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "platform/account/ostrane_helper.h"
#include "platform/account/service/backend.h"
#include "platform/account/service/ostrane_config.h"
#include "platform/core/growing_pause.h"

namespace platform::ostrane {
namespace {

using engine::Task;

bool IsDisconnected() {
    return OstraneHelper::CurrentState() == LoginState::Disconnected;
}

}  // namespace

Task<> KeepConnected() {
    co_await OstraneHelper::InitAsync();
    for (GrowingPause pause({OstraneConfig::LoginUrl()});;) {
        // Still disconnected here means that the last round brought no login, so the pause keeps
        // its growth.
        if (!IsDisconnected()) pause.Reset();
        co_await engine::WaitUntil(IsDisconnected);
        // Somebody else may have the account started meanwhile.
        co_await pause.Take(engine::Device::IsReachable, [] { return !IsDisconnected(); });
        const Result<bool> check = co_await Backend::CheckNetwork();
        // A check without data counts as a failed one. The state is asked again because another
        // start may have run during the check.
        if (!check.data.value_or(false) || !IsDisconnected()) continue;
        foundation::QorviLogger::Log("OstraneHelper :: start again after a failure");
        co_await OstraneHelper::ManualInitAsync();
    }
}

}  // namespace platform::ostrane
