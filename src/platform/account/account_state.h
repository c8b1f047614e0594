#pragma once

#include "engine/core/tasks/waits.h"
#include "foundation/diagnostics/application_scope.h"
#include "foundation/diagnostics/singleton.h"
#include "platform/account/ostrane_helper.h"
#include "platform/account/service/records.h"
#include "platform/core/module_guard.h"

#include <map>

// What the files of OstraneHelper share. Nobody outside this folder includes it.

namespace platform::ostrane {

struct AccountState : foundation::Singleton<AccountState> {
    using LoginInfo = OstraneHelper::LoginInfo;
    using TYPE = LoginBridge::TYPE;

    static constexpr const char* loggedInTypeKey = "LH_LOGGEDIN_TYPE";
    static constexpr const char* linkedAccountKey = "OSTRANE_LINKED_ACCOUNT";
    static constexpr const char* linkedPersonKey = "OSTRANE_LINKED_PERSON";
    static constexpr const char* deletionKey = "ACCOUNT_DELETED_BY_OSTRANE";

    // An account that is logged in.
    struct Session {
        LoginInfo info;
        engine::Secret accessToken;
        std::vector<BanRestriction> banInfos;
    };

    // These two throw while the phone's secret store fails, which is not the same as having no record.
    const std::optional<LoginInfo>& Info();
    void SetInfo(const LoginInfo& newInfo);
    // Of an account that was just created. While the phone can't store it, it is kept in memory, and the
    // storing repeated: without it each start would create another one.
    void KeepNewInfo(const LoginInfo& newInfo);
    void SetLoggedInType(TYPE type);
    // What the service has said of the social id that is signed in there, and this account.
    void SetLinked(LoginBridge& bridge);
    // This one may still be linked to another id.
    void SetUnlinked(LoginBridge& bridge);
    // After the write that may have stored another account's record, and not inside it: what speaks for the
    // former account ends within the call.
    void EndFormerAccount(const std::optional<std::string>& formerUserId);
    // The account that owns the social id has been logged in to.
    void SetServer(const LoginInfo& serverInfo, const LoginResponse& login);

    LoginState currentState = LoginState::TryConnect;
    bool isInitFinished = false;
    bool isInitFailedByServiceUnavailable = false;
    std::optional<LoginInfo> info;  // none: look in the preferences
    engine::Secret accessToken;
    std::vector<BanRestriction> banInfos;
    engine::CancellationSource lifetime;  // of the account whose record is stored

    bool isDeletionOpen = false;

    Session server;  // the other account of the last duplicate login
    bool isTakingServerAccount = false;
    std::map<TYPE, std::unique_ptr<LoginBridge>> loginBridges;
    std::shared_ptr<IDuplicateLoginResolver> duplicateLoginResolver;

    std::optional<std::string> initFailReason, socialLoginFailReason, resolveFailReason;
    Handlers<void()> onBeforeInit, onSessionExpired, onCompleteSocialLogout;
    Handlers<void(LoginResult, TYPE)> onCompleteInit, onCompleteSocialLogin;
    Handlers<void(bool, ResolveDuplicateLoginResult)> onCompleteResolveDuplicateLogin;
    std::vector<engine::Subscription> subscriptions;

private:
    engine::Task<> StoreInfo();
};

// A listener that fails doesn't stop the flow that tells it.
template <typename Event, typename... Args>
void Raise(const Event& event, Args... args) {
    ModuleGuard("OstraneHelper's listener", [&] { event.Call(args...); });
}

// Ending the task that it gives ends only the wait.
template <typename T>
engine::Task<T> RunToEnd(engine::Task<T> flow) {
    return engine::WithCancellation(std::move(flow), {}, foundation::ApplicationScope());
}

// A guard that also stops a cancellation which is not the application's, such as that of a closed popup.
template <typename T>
engine::Task<T> OrOnFailure(std::string name, engine::Task<T> flow, T failureValue) {
    try {
        co_return co_await flow;
    } catch (const engine::TaskCancelled&) {
        if (foundation::ApplicationScope().Token().IsCancelled()) throw;
    } catch (...) {
        ModuleGuard(name.c_str(), [] { throw; });
    }
    co_return failureValue;
}

}  // namespace platform::ostrane
