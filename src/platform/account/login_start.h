#pragma once

#include "platform/account/account_state.h"
#include "platform/account/service/result.h"

namespace platform::ostrane {

// One start of the account: it creates one or logs in, and checks that a stored social sign-in still belongs
// to it. However that goes, it ends once, or quits the game.
class LoginStart {
public:
    static engine::Task<> Run();

private:
    using TYPE = LoginBridge::TYPE;
    using LoginInfo = OstraneHelper::LoginInfo;
    // Stop: the step has ended the start.
    enum class Outcome { Continue, Stop };

    engine::Task<bool> Connect();
    engine::Task<Outcome> CheckNetworkConnectivity();
    engine::Task<> HandleFirstLogin();
    engine::Task<> HandleExistingAccount(LoginInfo info);
    engine::Task<Outcome> AttemptLogin(LoginInfo info);
    engine::Task<> HandleDeletedAccount();
    engine::Task<> HandleLoginBan();
    engine::Task<> HandleSocialLogin(std::string userId);
    engine::Task<Result<GetSocialIdResponse>> GetSocialIdInfo(LoginBridge* bridge);
    // KeptOwn: he hasn't chosen the other one, or it couldn't be had. The next start asks again.
    enum class DuplicateLogin { Resolved, KeptOwn, Banned };
    engine::Task<DuplicateLogin> HandleDuplicateLogin(std::string userId, LoginInfo linked);

    engine::Task<> FinishInitWithSocialLogout(LoginBridge* bridge);
    void SetSuccessfulLogin(LoginResult result);
    void DealWithServiceUnavailable();
    void DealWithRequestError(const std::string& reason);
    void End(LoginResult result, std::optional<std::string> failReason);

    // He may sign out while it runs.
    static TYPE Type() { return OstraneHelper::LoggedInType(); }

    AccountState& account = AccountState::Instance();
};

}  // namespace platform::ostrane
