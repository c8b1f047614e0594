#include "platform/account/sign_in/sign_in_steps.h"

#include "engine/core/frame_loop.h"
#include "platform/account/ostrane_helper.h"
#include "platform/account/service/backend.h"
#include "platform/core/module_guard.h"
#include "platform/core/phone_wait.h"

namespace platform::ostrane {

GetSocialIdParam SocialIdOf(LoginBridge& bridge) {
    return {engine::EnumName(bridge.Type()), bridge.UniqueId(), bridge.GetAccessToken()};
}

engine::Task<bool> AttemptBridgeLogin(LoginBridge* bridge) {
    // The flow goes on in a frame of its own, not inside the bridge; and the bridge may outlive it.
    const auto answer = std::make_shared<std::optional<bool>>();
    bridge->Login([answer](bool success) { *answer = success; });
    // A network's package may stay silent; or its page doesn't pause the game, and he types his password.
    constexpr double longestWait = 60;
    co_return co_await WaitForPhone([&] { return answer->has_value(); }, longestWait) && **answer;
}

engine::Task<> LogoutWhenReady(LoginBridge* bridge) {
    constexpr double longestWait = 15;
    const engine::FrameLoop& loop = engine::FrameLoop::Current();
    const double end = loop.UnscaledTime() + longestWait;
    co_await engine::WaitUntil([&] { return bridge->IsReady() || loop.UnscaledTime() >= end; });
    ModuleGuard("LoginBridge.Logout", [&] { bridge->IsReady() ? bridge->Logout() : bridge->Reset(); });
}

engine::Task<LinkResult> LinkSocialId(LinkSocialIdParam param, std::string log) {
    const engine::Secret accessToken = OstraneHelper::AccessToken();
    const Result<LinkSocialIdResponse> linked = co_await Backend::LinkSocialId(accessToken, param);
    LogReply(log, linked);
    if (!linked.IsOpen()) co_return LinkResult{linked};
    const Result<GetSocialIdResponse> found =
        co_await AskWhatBecame<GetSocialIdResponse>([=] { return Backend::GetSocialId(accessToken, param); });
    if (!found.HasError() && found.data->userId == OstraneHelper::UserId()) co_return LinkResult();
    co_return LinkResult{linked, !found.IsAnswered()};
}

engine::Task<bool> RefuseIfBanned(const LoginResponse& login, LoginBridge* bridge) {
    if (!HasLoginBan(BanInfoMapper::ToDomain(login.ban_infos))) co_return false;
    co_await OstraneHelper::ShowBannedSignInAlert();
    co_await LogoutWhenReady(bridge);
    co_return true;
}

}  // namespace platform::ostrane
