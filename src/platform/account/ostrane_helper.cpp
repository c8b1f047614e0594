#include "platform/account/ostrane_helper.h"

#include "foundation/diagnostics/assertion.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "platform/account/account_state.h"
#include "platform/account/login_start.h"
#include "platform/account/reconnection.h"
#include "platform/account/service/ostrane_config.h"
#include "platform/help/help.h"
#include "platform/http/web_request_helper.h"
#include "platform/mobile_sdk/firebase_initializer.h"
#include "platform/utilities/prefs_util.h"

#include <algorithm>
#include <iterator>

#include <fmt/format.h>

namespace platform {

using engine::EnumName;
using engine::Task;
using foundation::QorviLogger;
using ostrane::AccountState;

namespace {

void SetUserPropertyWhenCompleteInit(LoginResult result, LoginBridge::TYPE type) {
    const std::string notSet = "OstraneHelper :: could not set userId to user property. because ";
    const std::optional<std::string> userId = OstraneHelper::UserId();
    if (result != LoginResult::Success && result != LoginResult::SuccessWithResolveDuplicateLogin) {
        QorviLogger::Log(
            fmt::format("{}login result : {} / bridge : {}", notSet, EnumName(result), EnumName(type)));
        if (!userId) return;
        QorviLogger::Log("$OstraneHelper :: but have a UserId");
        Help::SetCustomMetaData("ostrane_fail_user_id", *userId);
    } else if (userId) {
        FirebaseInitializer::SetUserPropertyWithInitSafety("ostrane_user_id", *userId);
        Help::SetCustomMetaData("ostrane_user_id", *userId);
    } else {
        QorviLogger::Log(notSet + "userId is null");
        foundation::Assertion::Check(false, "OstraneHelper : userId is null");
    }
}

OstraneHelper::Services WithAccount(OstraneHelper::Services needed) {
    if (needed.empty() || OstraneHelper::IsReady()) return needed;
    std::ranges::copy(OstraneHelper::OwnServices(), std::back_inserter(needed));
    return needed;
}

}  // namespace

void OstraneHelper::LoginInfo::Fields(engine::JsonFields& fields) {
    fields("userId", userId);
    fields("password", password);
    if (userId.empty()) fields.Fail("userId", "it is missing");
}

void OstraneHelper::CheckAccountDeletion() {
    if (PrefsUtil::GetBool(AccountState::deletionKey)) PrefsUtil::ForgetAll();
}

bool OstraneHelper::IsAccountEnding() {
    return IsDeletionOpen() || PrefsUtil::GetBool(AccountState::deletionKey);
}

void OstraneHelper::AfterAssembliesLoaded() {
    AccountState& account = AccountState::Instance();
    account.subscriptions.push_back(account.onCompleteInit.Add(SetUserPropertyWhenCompleteInit));
    account.subscriptions.push_back(account.onCompleteSocialLogin.Add(SetUserPropertyWhenCompleteInit));
}

void OstraneHelper::Init() {
    foundation::ApplicationScope().Run(ostrane::KeepConnected());
}

Task<> OstraneHelper::InitAsync() {
    return ostrane::RunToEnd(ostrane::LoginStart::Run());
}

Task<> OstraneHelper::ManualInitAsync() {
    AccountState& account = AccountState::Instance();
    if (account.currentState == LoginState::Connected || account.currentState == LoginState::TryConnect) {
        QorviLogger::LogWarning("OstraneHelper :: ManualInitAsync : already " +
                                EnumName(account.currentState));
    } else if (account.currentState == LoginState::SessionExpired) {
        QorviLogger::LogWarning("OstraneHelper :: ManualInitAsync : SessionExpired");
    } else {
        account.isInitFinished = false;
        account.currentState = LoginState::TryConnect;
        co_await InitAsync();
    }
}

Task<bool> OstraneHelper::WaitReady() {
    co_await engine::WaitUntil(IsInitFinished);
    if (CurrentState() == LoginState::DuplicateLogin) {
        QorviLogger::Log("OstraneHelper :: more wait WaitReady because DuplicateLogin");
        co_await engine::WaitUntil(
            [] { return IsInitFinished() && CurrentState() != LoginState::DuplicateLogin; });
    }
    if (CurrentState() == LoginState::Connected) {
        QorviLogger::Log("OstraneHelper :: success end WaitReady : CurrentState == Connected");
        co_return true;
    }
    if (co_await RetryInitAfterServiceUnavailable()) co_return true;
    QorviLogger::Log("OstraneHelper :: fail end WaitReady : CurrentState == " + EnumName(CurrentState()));
    co_return false;
}

Task<bool> OstraneHelper::RetryInitAfterServiceUnavailable() {
    if (!IsInitFailedByServiceUnavailable() || IsServiceUnavailable(OwnServices()) ||
        CurrentState() != LoginState::Disconnected)
        co_return false;
    QorviLogger::Log("OstraneHelper :: WaitReady : retry init after service unavailable");
    co_await ManualInitAsync();
    co_await engine::WaitUntil(IsInitFinished);
    const bool isConnected = CurrentState() == LoginState::Connected;
    QorviLogger::Log(fmt::format("OstraneHelper :: retry init after service unavailable : connected : {}",
                                 isConnected ? "True" : "False"));
    co_return isConnected;
}

void OstraneHelper::SetSessionExpire(const engine::Secret& refusedToken) {
    QorviLogger::Log("--------------------------------- call SetSessionExpire !!");
    AccountState& account = AccountState::Instance();
    if (refusedToken != account.accessToken)
        return QorviLogger::Log("OstraneHelper :: SetSessionExpire : not this session's token");
    if (account.currentState != LoginState::SessionExpired) ostrane::Raise(account.onSessionExpired);
    account.currentState = LoginState::SessionExpired;
}

bool OstraneHelper::IsReady() {
    return CurrentState() == LoginState::Connected && !AccessToken().IsEmpty();
}

std::string OstraneHelper::IsReadyFalseReason() {
    if (CurrentState() != LoginState::Connected)
        return "CurrentState ( " + EnumName(CurrentState()) + " ) is not connected";
    return AccessToken().IsEmpty() ? "AccessToken is null or empty" : "";
}

std::optional<OstraneHelper::LoginInfo> OstraneHelper::Info() {
    return ModuleGuard("OstraneHelper.Info", [] { return AccountState::Instance().Info(); });
}

std::optional<std::string> OstraneHelper::UserId() {
    const std::optional<LoginInfo> info = Info();
    return info ? std::optional(info->userId) : std::nullopt;
}

LoginBridge::TYPE OstraneHelper::LoggedInType() {
    return static_cast<TYPE>(engine::Preferences::Current().GetInt(AccountState::loggedInTypeKey));
}

OstraneHelper::Services OstraneHelper::OwnServices() {
    return {ostrane::OstraneConfig::LoginUrl(), ostrane::OstraneConfig::SocialUrl()};
}

bool OstraneHelper::IsServiceUnavailable(const Services& needed) {
    return WebRequestHelper::IsServiceUnavailable(WithAccount(needed));
}

std::optional<engine::Moment> OstraneHelper::ServiceUnavailableUntilUtc(const Services& needed) {
    return WebRequestHelper::GetServiceUnavailableUntilUtc(WithAccount(needed));
}

bool OstraneHelper::IsDisconnectedByServiceUnavailable(const Services& needed) {
    return IsServiceUnavailable(needed) || IsInitFailedByServiceUnavailable();
}

LoginState OstraneHelper::CurrentState() {
    return AccountState::Instance().currentState;
}

bool OstraneHelper::IsInitFinished() {
    return AccountState::Instance().isInitFinished;
}

bool OstraneHelper::IsInitFailedByServiceUnavailable() {
    return AccountState::Instance().isInitFailedByServiceUnavailable;
}

engine::Secret OstraneHelper::AccessToken() {
    return AccountState::Instance().accessToken;
}

engine::CancellationToken OstraneHelper::AccountToken() {
    return AccountState::Instance().lifetime.Token();
}

const std::vector<BanRestriction>& OstraneHelper::BanInfos() {
    return AccountState::Instance().banInfos;
}

Handlers<void()>& OstraneHelper::OnBeforeInit() {
    return AccountState::Instance().onBeforeInit;
}

Handlers<void(LoginResult, LoginBridge::TYPE)>& OstraneHelper::OnCompleteInit() {
    return AccountState::Instance().onCompleteInit;
}

Handlers<void()>& OstraneHelper::OnSessionExpired() {
    return AccountState::Instance().onSessionExpired;
}

Handlers<void(LoginResult, LoginBridge::TYPE)>& OstraneHelper::OnCompleteSocialLogin() {
    return AccountState::Instance().onCompleteSocialLogin;
}

Handlers<void()>& OstraneHelper::OnCompleteSocialLogout() {
    return AccountState::Instance().onCompleteSocialLogout;
}

Handlers<void(bool, ResolveDuplicateLoginResult)>& OstraneHelper::OnCompleteResolveDuplicateLogin() {
    return AccountState::Instance().onCompleteResolveDuplicateLogin;
}

std::optional<std::string> OstraneHelper::OnCompleteInitFailReason() {
    return AccountState::Instance().initFailReason;
}

std::optional<std::string> OstraneHelper::OnCompleteSocialLoginFailReason() {
    return AccountState::Instance().socialLoginFailReason;
}

std::optional<std::string> OstraneHelper::OnCompleteResolveDuplicateLoginFailReason() {
    return AccountState::Instance().resolveFailReason;
}

}  // namespace platform
