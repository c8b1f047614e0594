#include "engine/core/preferences.h"
#include "foundation/diagnostics/assertion.h"
#include "platform/account/account_state.h"
#include "platform/account/service/backend.h"
#include "platform/account/service/ostrane_config.h"
#include "platform/account/sign_in/sign_in_steps.h"
#include "platform/http/web_request_helper.h"

#include <fmt/format.h>

namespace platform::ostrane {
namespace {

using engine::Task;
using foundation::QorviLogger;

constexpr const char* socialLoginLog = "OstraneHelper :: SocialLogin : ";

struct SignInEnd {
    LoginResult result = LoginResult::Success;
    std::optional<std::string> failReason{};
};

SignInEnd FailedSignIn(std::string reason, LoginResult result = LoginResult::QorviLoginFail) {
    return {result, std::move(reason)};
}

SignInEnd ValidateSocialLoginPrerequisites(const LoginBridge* bridge) {
    if (!bridge) return FailedSignIn("Not Supported Social", LoginResult::NotSupportedSocial);
    if (WebRequestHelper::IsServiceUnavailable(OstraneConfig::LoginUrl()) ||
        WebRequestHelper::IsServiceUnavailable(OstraneConfig::SocialUrl())) {
        return FailedSignIn("service unavailable", LoginResult::ServiceUnavailable);
    }
    return OstraneHelper::AccessToken().IsEmpty() ? FailedSignIn("AccessToken is null") : SignInEnd();
}

Task<Result<GetSocialIdResponse>> GetSocialIdInfo(GetSocialIdParam param) {
    const std::string log = "OstraneBase :: SocialLogin :: ";
    QorviLogger::Log(log + "getSocialParam : " + param.socialType + " / (not shown)");
    const Result<GetSocialIdResponse> found =
        co_await Backend::GetSocialId(OstraneHelper::AccessToken(), param);
    QorviLogger::Log(log + "socialId : (not shown)");
    LogReply(log + "getSocialIdResponse result : ", found, " / reason : ");
    if (found.data) QorviLogger::Log(log + "linkedUserId : " + found.data->userId);
    co_return found;
}

Task<SignInEnd> LinkNewSocialId(GetSocialIdParam social) {
    const std::string log = socialLoginLog;
    QorviLogger::Log(log + "result is not found");
    const LinkSocialIdParam param{social};
    QorviLogger::Log(
        fmt::format("{}LinkSocialId param : socialType : {} / socialId : (not shown) / previousId : {}", log,
                    param.socialType, param.previousId));
    const LinkResult linked = co_await LinkSocialId(param, log + "LinkSocialId Response : ");
    if (!linked.HasError()) co_return SignInEnd();
    QorviLogger::Log(log + "LinkSocialId fail. " + linked.Describe());
    co_return FailedSignIn("SocialLogin LinkSocialId fail. " + linked.Describe(),
                           linked.isOpen ? LoginResult::NetworkError : LoginResult::QorviLoginFail);
}

Task<SignInEnd> HandleAccountConflict(OstraneHelper::LoginInfo linked, LoginBridge::TYPE type) {
    QorviLogger::Log(fmt::format("OstraneHelper :: social linked userId : {} / local saved userId : {}",
                                 linked.userId, OstraneHelper::UserId().value_or("")));
    QorviLogger::Log(fmt::format("{}Login param : userId : {}", socialLoginLog, linked.userId));
    const Result<LoginResponse> login = co_await Backend::Login({linked.userId, linked.password});
    LogReply(std::string(socialLoginLog) + "Login Response : ", login);
    if (login.HasError()) co_return FailedSignIn("SocialLogin Login fail. " + login.Describe());
    if (co_await RefuseIfBanned(*login.data, OstraneHelper::GetLoginBridge(type)))
        co_return FailedSignIn(std::string(OstraneHelper::bannedSignIn));

    AccountState& account = AccountState::Instance();
    // An earlier try that was still open has come to nothing.
    if (OstraneHelper::IsSocialLoggedIn()) account.SetLoggedInType(LoginBridge::TYPE::NONE);
    account.SetUnlinked(*OstraneHelper::GetLoginBridge(type));
    account.SetServer(linked, *login.data);
    const ChoiceOfAccount choice = co_await ResolveDuplicateLogin(type);
    if (account.currentState == LoginState::DuplicateLogin) account.currentState = LoginState::Connected;
    if (choice == ChoiceOfAccount::Holds) co_return SignInEnd{LoginResult::SuccessWithResolveDuplicateLogin};
    co_return FailedSignIn("ResolveDuplicateLogin fail", choice == ChoiceOfAccount::Open
                                                             ? LoginResult::NetworkError
                                                             : LoginResult::QorviLoginFail);
}

Task<SignInEnd> ProcessSocialIdResponse(GetSocialIdResponse response, LoginBridge* bridge) {
    if (response.result == "not found") co_return co_await LinkNewSocialId(SocialIdOf(*bridge));
    if (response.result == GetSocialIdResponse::unproven) {
        // The next sign-in asks the network for a new proof.
        co_await LogoutWhenReady(bridge);
        co_return FailedSignIn("the network's token is refused");
    }
    if (response.userId.empty()) co_return FailedSignIn("linkedUserId is null");
    if (response.password.IsEmpty()) co_return FailedSignIn("linkedPassword is null");
    if (response.userId == OstraneHelper::UserId()) co_return SignInEnd();
    co_return co_await HandleAccountConflict({response.userId, response.password}, bridge->Type());
}

Task<SignInEnd> SignIn(LoginBridge* bridge) {
    if (const SignInEnd refusal = ValidateSocialLoginPrerequisites(bridge); refusal.failReason)
        co_return refusal;
    if (!co_await AttemptBridgeLogin(bridge))
        co_return FailedSignIn("SocialLogin fail bridge login", LoginResult::NativeLoginFail);
    const Result<GetSocialIdResponse> found = co_await GetSocialIdInfo(SocialIdOf(*bridge));
    if (found.error == ErrorCode::ServiceUnavailable)
        co_return FailedSignIn("SocialLogin GetSocialId service unavailable",
                               LoginResult::ServiceUnavailable);
    if (!found.data) co_return FailedSignIn("SocialLogin GetSocialId fail. " + found.Describe());
    co_return co_await ProcessSocialIdResponse(*found.data, bridge);
}

Task<LoginResult> SignInAndReport(LoginBridge::TYPE type) {
    const SignInEnd end =
        co_await OrOnFailure("OstraneHelper.SocialLogin", SignIn(OstraneHelper::GetLoginBridge(type)),
                             FailedSignIn("SocialLogin failed unexpectedly"));
    AccountState& account = AccountState::Instance();
    // The next start asks whose the link is, and so confirms or ends a sign-in that is still open.
    if (!end.failReason || end.result == LoginResult::NetworkError) account.SetLoggedInType(type);
    if (end.failReason && end.result != LoginResult::NotSupportedSocial)
        QorviLogger::Log(socialLoginLog + *end.failReason);
    if (!end.failReason) account.SetLinked(*OstraneHelper::GetLoginBridge(type));
    account.socialLoginFailReason = end.failReason;
    Raise(account.onCompleteSocialLogin, end.result, type);
    co_return end.result;
}

Task<> SignOut() {
    QorviLogger::Log("OstraneHelper :: SocialLogout");
    LoginBridge* const bridge = OstraneHelper::GetLoginBridge(OstraneHelper::LoggedInType());
    if (bridge) co_await LogoutWhenReady(bridge);
    AccountState::Instance().SetLoggedInType(LoginBridge::TYPE::NONE);
    if (bridge) QorviLogger::Log("OstraneHelper :: success SocialLogout .. ?");
    Raise(OstraneHelper::OnCompleteSocialLogout());
}

LoginBridge& SignedInBridge() {
    const LoginBridge::TYPE type = OstraneHelper::LoggedInType();
    if (LoginBridge* const bridge = OstraneHelper::GetLoginBridge(type)) return *bridge;
    throw std::runtime_error("there is no bridge for the type " + engine::EnumName(type));
}

Task<bool> Disconnect() {
    QorviLogger::Log("OstraneHelper :: DisconnectSocialLogin");
    if (!OstraneHelper::IsReady()) {
        QorviLogger::Log("OstraneHelper :: fail DisconnectSocialLogin : IsReady is false");
        co_return false;
    }
    LoginBridge& bridge = SignedInBridge();
    const Result<> unlinked =
        co_await Backend::UnlinkSocialId(OstraneHelper::AccessToken(), SocialIdOf(bridge));
    if (unlinked.HasError()) {
        QorviLogger::Log("OstraneHelper::DisconnectSocialLogin fail. reason : " + unlinked.Describe());
        co_return false;
    }
    QorviLogger::Log("OstraneHelper::Logout " + engine::EnumName(bridge.Type()));
    AccountState::Instance().SetUnlinked(bridge);
    ModuleGuard("LoginBridge.Logout", [&] { bridge.Logout(); });
    AccountState::Instance().SetLoggedInType(LoginBridge::TYPE::NONE);
    co_return true;
}

void LogBridgeError(const std::exception& error) {
    QorviLogger::Log(std::string("LoginHelper::") + error.what());
}

}  // namespace
}  // namespace platform::ostrane

namespace platform {

void OstraneHelper::AddLoginBridge(std::unique_ptr<LoginBridge> loginBridge) {
    using foundation::Assertion;
    if (!Assertion::Check(loginBridge != nullptr, "OstraneHelper.AddLoginBridge loginBridge is null")) return;
    const TYPE type = loginBridge->Type();
    Assertion::Check(
        ostrane::AccountState::Instance().loginBridges.try_emplace(type, std::move(loginBridge)).second,
        "OstraneHelper.AddLoginBridge there already is a bridge for " + engine::EnumName(type));
}

LoginBridge* OstraneHelper::GetLoginBridge(TYPE type) {
    const auto& bridges = ostrane::AccountState::Instance().loginBridges;
    const auto found = bridges.find(type);
    return found == bridges.end() ? nullptr : found->second.get();
}

bool OstraneHelper::IsCurrentPlatformSupported(TYPE type) {
    try {
        const LoginBridge* const bridge = GetLoginBridge(type);
        return bridge && bridge->IsCurrentPlatformSupported();
    } catch (const std::exception& error) {
        ostrane::LogBridgeError(error);
        return false;
    }
}

bool OstraneHelper::IsLinked() {
    const std::string linked =
        engine::Preferences::Current().GetString(ostrane::AccountState::linkedAccountKey);
    return !linked.empty() && linked == UserId();
}

engine::Task<LoginResult> OstraneHelper::SocialLogin(TYPE type) {
    return ostrane::RunToEnd(ostrane::SignInAndReport(type));
}

engine::Task<> OstraneHelper::SocialLogout() {
    return ostrane::RunToEnd(ostrane::SignOut());
}

engine::Task<bool> OstraneHelper::DisconnectSocialLogin() {
    return ostrane::RunToEnd(
        ostrane::OrOnFailure("OstraneHelper.DisconnectSocialLogin", ostrane::Disconnect(), false));
}

engine::Task<std::vector<std::string>> OstraneHelper::GetFriends() {
    using Friends = std::vector<std::string>;
    if (!IsSocialLoggedIn()) co_return Friends();
    const auto answer = std::make_shared<std::optional<Friends>>();
    try {
        ostrane::SignedInBridge().GetFriends([answer](Friends friends) { *answer = std::move(friends); });
    } catch (const std::exception& error) {
        ostrane::LogBridgeError(error);
        co_return Friends();
    }
    co_await engine::WaitUntil([&] { return answer->has_value(); });
    co_return **answer;
}

}  // namespace platform
