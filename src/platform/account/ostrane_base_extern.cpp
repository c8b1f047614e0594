#include "platform/account/ostrane_base_extern.h"

#include "foundation/diagnostics/qorvi_logger.h"
#include "platform/account/account_state.h"
#include "platform/account/service/backend.h"
#include "platform/account/sign_in/sign_in_steps.h"

namespace platform {

using engine::CancellationToken;
using engine::Task;
using ostrane::AccountState;

namespace {

void WarnOfExternError(const std::exception& error) {
    foundation::QorviLogger::LogWarning(std::string("OstraneBaseExtern: ") + error.what());
}

bool MayRequest(const CancellationToken& token) {
    return !token.IsCancelled() && OstraneHelper::IsReady();
}

// Proven where it is the social id with which this device has signed in.
ostrane::GetSocialIdParam SocialIdParam(const std::string& socialType, const std::string& socialId) {
    const auto type = engine::ParseEnum<LoginBridge::TYPE>(socialType);
    LoginBridge* const bridge = type ? OstraneHelper::GetLoginBridge(*type) : nullptr;
    if (bridge && bridge->UniqueId() == socialId) return ostrane::SocialIdOf(*bridge);
    return {socialType, socialId};
}

template <typename Response>
Task<std::optional<Response>> SuccessOf(Task<ostrane::Result<Response>> call, CancellationToken token) {
    try {
        const auto result =
            co_await engine::WithCancellation(std::move(call), token, foundation::ApplicationScope());
        if (!result.HasError()) co_return result.data;
    } catch (const std::exception& error) {
        WarnOfExternError(error);
    }
    co_return std::nullopt;
}

}  // namespace

std::optional<OstraneBaseExtern::LoginInfo> OstraneBaseExtern::GetCurrentLoginInfo() {
    try {
        const auto& info = AccountState::Instance().Info();
        return info ? LoginInfo{info->userId, info->password, OstraneHelper::AccessToken()} : LoginInfo();
    } catch (const std::exception& error) {
        WarnOfExternError(error);
        return std::nullopt;
    }
}

bool OstraneBaseExtern::ReplaceCurrentUserInfoWithRequestedInfo(const LoginInfo& info) {
    if (info.userId.empty() || info.password.IsEmpty() || info.accessToken.IsEmpty()) return false;
    AccountState& account = AccountState::Instance();
    const std::optional<std::string> formerUserId = OstraneHelper::UserId();
    try {
        account.SetInfo({info.userId, info.password});
    } catch (const std::exception& error) {
        WarnOfExternError(error);
        return false;
    }
    account.accessToken = info.accessToken;
    account.EndFormerAccount(formerUserId);
    ostrane::Raise(account.onCompleteSocialLogin, LoginResult::Success, OstraneHelper::LoggedInType());
    return true;
}

Task<std::optional<OstraneBaseExtern::LoginInfo>> OstraneBaseExtern::LoginWithRequestedInfoAsync(
    std::string userId, engine::Secret password, CancellationToken token) {
    if (userId.empty() || password.IsEmpty() || !MayRequest(token)) co_return std::nullopt;
    const auto login = co_await SuccessOf(ostrane::Backend::Login({userId, password}), token);
    if (!login) co_return std::nullopt;
    co_return LoginInfo{userId, password, login->accessToken};
}

Task<std::optional<OstraneBaseExtern::LoginInfo>> OstraneBaseExtern::GetLinkedSocialInfoAsync(
    std::string socialType, std::string socialId, CancellationToken token) {
    if (socialId.empty() || !MayRequest(token)) co_return std::nullopt;
    const auto linked = co_await SuccessOf(
        ostrane::Backend::GetSocialId(OstraneHelper::AccessToken(), SocialIdParam(socialType, socialId)),
        token);
    if (!linked) co_return std::nullopt;
    co_return co_await LoginWithRequestedInfoAsync(linked->userId, linked->password, token);
}

Task<bool> OstraneBaseExtern::LinkSocialInfoToServerAsync(std::string socialType, std::string socialId,
                                                          CancellationToken token) {
    if (socialId.empty() || !MayRequest(token)) co_return false;
    const auto linked = co_await SuccessOf(
        ostrane::Backend::LinkSocialId(OstraneHelper::AccessToken(), {SocialIdParam(socialType, socialId)}),
        token);
    co_return linked.has_value();
}

}  // namespace platform
