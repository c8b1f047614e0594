#pragma once

#include "engine/device/desktop/accounts/sign_in_dialog.h"
#include "engine/device/desktop/stand_in.h"
#include "engine/device/sign_in.h"

namespace engine {

// Its requests fail while the phone is offline.
class DesktopSocialLoginSdk final : public SocialLoginSdk, public StandIn {
public:
    DesktopSocialLoginSdk(SystemScreens& screens, Preferences& storage)
        : dialog(screens, storage, "Facebook") {}

    bool IsLoggedIn() const override { return dialog.SignedIn(); }
    Task<std::optional<LoginResult<AccessToken>>> LogInWithReadPermissions(Permissions permissions) override;
    Task<std::optional<LoginResult<AuthenticationToken>>> LogInLimited(Permissions permissions) override;
    Task<Reply> GetFromGraph(std::string path) override;
    Task<ProfileReply> CurrentProfile() override;
    void LogOut() override;

    // For test scripts: the open dialog reports a sign-in whose token begins so. False when none is open.
    bool AnswerDialog(Secret token);

    SignInDialog dialog;
    Secret latestToken;

private:
    Task<bool> LogIn(std::string call, Permissions permissions);
    // The error; empty when the request gets through.
    Task<std::string> Request(std::string call);

    std::optional<Secret> givenToken;
};

class DesktopSignInClient final : public SignInClient, public StandIn {
public:
    DesktopSignInClient(SystemScreens& screens, Preferences& storage) : dialog(screens, storage, "Google") {}

    Task<std::optional<UserInfo>> SignIn() override;
    void SignOut() override;

    SignInDialog dialog;
};

}  // namespace engine
