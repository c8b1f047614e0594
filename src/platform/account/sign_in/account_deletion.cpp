#include "platform/account/account_state.h"
#include "platform/account/service/backend.h"
#include "platform/account/sign_in/sign_in_steps.h"
#include "platform/analytics/analytics_helper.h"

namespace platform::ostrane {
namespace {

using engine::Task;
using foundation::ErrorReason;
using foundation::QorviLogger;

Task<bool> Relogin(LoginBridge* bridge) {
    // This network wants the player to be asked anew.
    if (bridge->Type() == LoginBridge::TYPE::APPLE) bridge->Reset();
    Task<bool> login = AttemptBridgeLogin(bridge);
    QorviLogger::Log("OstraneHelper.DeleteUser. Relogin Done");
    return login;
}

enum class Fate { Gone, There, Unknown };

// The service may have done it although no answer came, or only refuses the token of an account that is gone.
Task<Fate> FateOfAccount() {
    AccountState& account = AccountState::Instance();
    const std::optional<OstraneHelper::LoginInfo> info = OstraneHelper::Info();
    if (!info) co_return Fate::Unknown;
    const Result<LoginResponse> login = co_await AskWhatBecame<LoginResponse>(
        [param = LoginParam{info->userId, info->password}] { return Backend::Login(param); });
    if (!login.IsAnswered()) co_return Fate::Unknown;
    const std::optional<std::string> result = login.HasError() ? login.data->result : std::nullopt;
    if (result == "deleted" || result == LoginResponse::unknown) co_return Fate::Gone;
    if (login.HasError()) co_return Fate::There;
    // A login ends the former token.
    if (!login.data->accessToken.IsEmpty()) account.accessToken = login.data->accessToken;
    co_return Fate::There;
}

Task<ErrorReason> DeleteUserInternal(LoginBridge* bridge) {
    QorviLogger::Log("OstraneHelper.DeleteUserInternal");
    QorviLogger::Log("OstraneHelper.DeleteUserInternal. Relogin");
    if (bridge && !co_await Relogin(bridge)) co_return ErrorReason{false, "Login Failed"};
    AccountState::Instance().isDeletionOpen = true;
    const Result<> deleted = co_await Backend::DeleteId(OstraneHelper::AccessToken());
    Fate fate = deleted.HasError() ? Fate::There : Fate::Gone;
    if (deleted.IsOpen()) fate = co_await FateOfAccount();
    AccountState::Instance().isDeletionOpen = fate == Fate::Unknown;
    if (fate != Fate::Gone) co_return ErrorReason{false, "DeleteId fail. " + deleted.Describe()};
    const std::string userId = OstraneHelper::UserId().value_or("");
    QorviLogger::Log("OstraneHelper.DeleteUserAsync. userid: " + userId);
    QorviLogger::Log("OstraneHelper.DeleteUserAsync success. userid: " + userId);
    co_return ErrorReason::Ok();
}

Task<ErrorReason> DeleteAndReport() {
    const LoginBridge::TYPE type = OstraneHelper::LoggedInType();
    QorviLogger::Log("OstraneHelper.DeleteUser type:" + engine::EnumName(type));
    ErrorReason result{false, "Not Logined"};
    AccountState::Instance().isDeletionOpen = false;
    try {
        if (OstraneHelper::IsReady())
            result = co_await DeleteUserInternal(OstraneHelper::GetLoginBridge(type));
    } catch (const std::exception& error) {
        result.reason = error.what();
        QorviLogger::LogWarning("OstraneHelper.DeleteUser failed exception " + result.reason + ".");
    }
    if (!result.isOk) AnalyticsHelper::LogAccountDeleteFailed(result.reason);
    co_return result;
}

}  // namespace
}  // namespace platform::ostrane

namespace platform {

bool OstraneHelper::IsDeletionOpen() {
    return ostrane::AccountState::Instance().isDeletionOpen;
}

engine::Task<foundation::ErrorReason> OstraneHelper::DeleteUser() {
    return ostrane::RunToEnd(ostrane::DeleteAndReport());
}

}  // namespace platform
