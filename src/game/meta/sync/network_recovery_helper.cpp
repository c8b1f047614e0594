#include "game/meta/sync/network_recovery_helper.h"

#include "engine/device/device.h"
#include "platform/account/ostrane_helper.h"

namespace game {

engine::Task<bool> NetworkRecoveryHelper::EnsureOstraneReadyAsync() {
    using platform::OstraneHelper;
    if (OstraneHelper::CurrentState() == platform::LoginState::Disconnected && engine::Device::IsReachable())
        co_await OstraneHelper::ManualInitAsync();
    co_return OstraneHelper::IsReady();
}

}  // namespace game
