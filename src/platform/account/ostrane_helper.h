#pragma once

#include "engine/core/secret.h"
#include "engine/core/tasks/task.h"
#include "foundation/diagnostics/result.h"
#include "platform/account/ban_restriction.h"
#include "platform/account/duplicate_login.h"
#include "platform/account/login_bridge.h"
#include "platform/account/login_result.h"
#include "platform/core/handlers.h"

#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace engine {
class JsonFields;
}

namespace platform {

// The player's account, for the whole run: made at the first start, logged in at each later one. Main thread
// only. No operation fails: each tells how it ended. What changes the account runs in the application's
// scope, and so goes on to its end when its caller doesn't.
class OstraneHelper {
public:
    using TYPE = LoginBridge::TYPE;

    // Both are issued by the service. Stored sealed.
    struct LoginInfo {
        void Fields(engine::JsonFields& fields);

        std::string userId;
        engine::Secret password;
    };

    // The program's start calls these three, in this order. The first empties the preferences after a
    // deletion or a ban, so nobody may have read them yet. The last keeps the account connected for the run.
    static void CheckAccountDeletion();
    static void AfterAssembliesLoaded();
    static void Init();

    static engine::Task<> InitAsync();
    // Starts again, unless it is connected, starting or expired.
    static engine::Task<> ManualInitAsync();
    // Waits for the start, and for a choice between two accounts; starts again when an outage is over. True:
    // connected.
    static engine::Task<bool> WaitReady();
    static engine::Task<bool> RetryInitAfterServiceUnavailable();
    // For every client whose reply refuses the token that it was sent with. Late news of a former one changes
    // nothing.
    static void SetSessionExpire(const engine::Secret& refusedToken);

    static LoginState CurrentState();
    static bool IsInitFinished();
    static bool IsReady();
    static std::string IsReadyFalseReason();
    static std::optional<LoginInfo> Info();
    static std::optional<std::string> UserId();
    // Empty before the first login of a run. It is never stored.
    static engine::Secret AccessToken();
    // For services that ask for a key in place of the shared header.
    static engine::Secret SessionKey() { return AccessToken(); }
    // Cancelled once another account has taken this one's place for good: not by a sign-out, a new login or
    // an attempt that fails. Requests end with it by themselves (platform/rest); see ForThisAccount for
    // flows.
    static engine::CancellationToken AccountToken();
    static const std::vector<BanRestriction>& BanInfos();
    static bool IsBanned() { return !BanInfos().empty(); }

    // The addresses that a feature needs, beside the account's until that is ready. None at all stands for
    // every host of the back end.
    using Services = std::vector<std::string>;
    // What signing in, linking and deleting an account need.
    static Services OwnServices();
    // One of those hosts is left alone after a 503. A feature asks for its own, or it would refuse to work
    // because of another's outage.
    static bool IsServiceUnavailable(const Services& needed = {});
    static std::optional<engine::Moment> ServiceUnavailableUntilUtc(const Services& needed = {});
    static bool IsInitFailedByServiceUnavailable();
    static bool IsDisconnectedByServiceUnavailable(const Services& needed = {});

    static Handlers<void()>& OnBeforeInit();
    // Once for each start that doesn't quit the game. A start that failed is repeated until one succeeds, at
    // any moment of the run: Success or SuccessWithResolveDuplicateLogin says that the account is there
    // (again).
    static Handlers<void(LoginResult, TYPE)>& OnCompleteInit();
    static Handlers<void()>& OnSessionExpired();
    static Handlers<void(LoginResult, TYPE)>& OnCompleteSocialLogin();
    static Handlers<void()>& OnCompleteSocialLogout();
    static Handlers<void(bool success, ResolveDuplicateLoginResult)>& OnCompleteResolveDuplicateLogin();
    // Why the last one failed; none after a success.
    static std::optional<std::string> OnCompleteInitFailReason();
    static std::optional<std::string> OnCompleteSocialLoginFailReason();
    static constexpr std::string_view bannedSignIn = "the account of the social id is banned";
    static std::optional<std::string> OnCompleteResolveDuplicateLoginFailReason();

    // The first of a type stays.
    static void AddLoginBridge(std::unique_ptr<LoginBridge> loginBridge);
    static LoginBridge* GetLoginBridge(TYPE type);
    static bool IsCurrentPlatformSupported(TYPE type);
    static TYPE LoggedInType();
    static bool IsSocialLoggedIn() { return LoggedInType() != TYPE::NONE; }
    // Also after a sign-out: by signing in, the player finds this account again. As far as the phone knows;
    // he may have moved the link on another one.
    static bool IsLinked();
    static bool IsReadyToSocialLogin() { return IsReady() && !IsSocialLoggedIn(); }
    // Links the social id to this account. When it belongs to another, the resolver decides which stays. One
    // at a time, and not beside a deletion. NetworkError: nobody knows yet whether it is linked. The player
    // counts as signed in until the next start, which asks.
    static engine::Task<LoginResult> SocialLogin(TYPE type);
    // The link stays on the service.
    static engine::Task<> SocialLogout();
    // Removes the link too.
    static engine::Task<bool> DisconnectSocialLogin();
    static engine::Task<std::vector<std::string>> GetFriends();

    static void SetDuplicateLoginResolver(std::shared_ptr<IDuplicateLoginResolver> resolver);
    // See IDuplicateLoginResolver::Execute.
    static void BeginDuplicateLogin();
    // See IDuplicateLoginResolver::ProcessAfterResolve. At any other time it does nothing.
    static void StoreServerAccount();

    // On the service alone: nothing changes on the device.
    static engine::Task<foundation::ErrorReason> DeleteUser();
    // One waits for its answer, or the last one got none, so nobody knows. The next start will tell.
    static bool IsDeletionOpen();
    // By a deletion, be it an open one, or a ban. What is still to come must not be promised any more.
    static bool IsAccountEnding();

    struct AlertText {
        std::string title, message, button;
    };
    // In the device's language, which need not be the game's.
    static std::string GetLocalizedTimeFormat();
    static std::string GetServiceUnavailableUntilLocalString(const Services& needed = {});
    static AlertText GetLocalizedServiceUnavailableText(std::string_view untilText);
    static std::string GetLocalizedServiceUnavailableCachedDataText(std::string_view untilText);
    // Empty unless there is an outage.
    static std::string GetServiceUnavailableMessage();
    static std::string GetServiceUnavailableCachedDataMessage();
    // Each waits for its turn, then for the player's tap.
    static engine::Task<> ShowServiceUnavailableAlert(const Services& needed = {});
    static engine::Task<> ShowAccountDeletedAlert();
    static engine::Task<> ShowLoginBanAlert();
    // For a sign-in to an account that is banned. This device's own plays on.
    static engine::Task<> ShowBannedSignInAlert();
};

}  // namespace platform
