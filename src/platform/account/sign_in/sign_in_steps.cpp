#include "platform/account/sign_in/sign_in_steps.h"

#include "engine/core/frame_loop.h"
#include "platform/core/module_guard.h"

namespace platform::ostrane {

GetSocialIdParam SocialIdOf(LoginBridge& bridge) {
    return {engine::EnumName(bridge.Type()), bridge.UniqueId()};
}

engine::Task<bool> AttemptBridgeLogin(LoginBridge* bridge) {
    // The flow goes on in a frame of its own, not inside the bridge; and the bridge may outlive it.
    const auto answer = std::make_shared<std::optional<bool>>();
    bridge->Login([answer](bool success) { *answer = success; });
    co_await engine::WaitUntil([&] { return answer->has_value(); });
    co_return **answer;
}

engine::Task<> LogoutWhenReady(LoginBridge* bridge) {
    constexpr double longestWait = 15;
    const engine::FrameLoop& loop = engine::FrameLoop::Current();
    const double end = loop.UnscaledTime() + longestWait;
    co_await engine::WaitUntil([&] { return bridge->IsReady() || loop.UnscaledTime() >= end; });
    ModuleGuard("LoginBridge.Logout", [&] { bridge->IsReady() ? bridge->Logout() : bridge->Reset(); });
}

}  // namespace platform::ostrane
