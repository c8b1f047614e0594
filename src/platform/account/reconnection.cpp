#include "platform/account/reconnection.h"

#include "engine/core/frame_loop.h"
#include "engine/device/device.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "platform/account/ostrane_helper.h"
#include "platform/account/service/backend.h"
#include "platform/core/growing_pause.h"

namespace platform::ostrane {
namespace {

using engine::Task;

bool IsDisconnected() {
    return OstraneHelper::CurrentState() == LoginState::Disconnected;
}

// Ends early when somebody else has the account started. True: the phone's network has returned.
Task<bool> PauseUntilNetworkReturns(double seconds) {
    const engine::FrameLoop& loop = engine::FrameLoop::Current();
    const double end = loop.UnscaledTime() + seconds;
    bool wasOffline = false;
    co_await engine::WaitUntil([&] {
        if (!IsDisconnected()) return true;
        if (engine::Device::IsReachable()) return wasOffline || loop.UnscaledTime() >= end;
        wasOffline = true;
        return false;
    });
    co_return wasOffline;
}

}  // namespace

Task<> KeepConnected() {
    co_await OstraneHelper::InitAsync();
    for (GrowingPause pause;;) {
        if (!IsDisconnected()) pause.Reset();
        co_await engine::WaitUntil(IsDisconnected);
        if (co_await PauseUntilNetworkReturns(pause.Next())) pause.Reset();
        const Result<bool> check = co_await Backend::CheckNetwork();
        if (!check.data.value_or(false) || !IsDisconnected()) continue;
        foundation::QorviLogger::Log("OstraneHelper :: start again after a failure");
        co_await OstraneHelper::ManualInitAsync();
    }
}

}  // namespace platform::ostrane
