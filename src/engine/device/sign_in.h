#pragma once

#include "engine/core/moment.h"
#include "engine/core/secret.h"
#include "engine/core/tasks/task.h"
#include "engine/device/phone_service.h"

#include <optional>
#include <string>
#include <vector>

// The SDKs of the two networks with which a player can sign in. Their dialogs pause the game.

namespace engine {

// The part of SocialSdk that signs in. A player who leaves its dialog without an answer may never be heard
// of.
class SocialLoginSdk : public PhoneService<SocialLoginSdk> {
public:
    using Permissions = std::vector<std::string>;

    struct AccessToken {
        Secret text;
        Moment expirationTime;
        std::string userId;
    };
    struct AuthenticationToken {
        Secret text;
        std::string nonce;
    };
    template <typename Token>
    struct LoginResult {
        std::string error{};
        std::optional<Token> token{};
    };
    struct Reply {
        std::string error{};  // empty after a success
        std::string rawResult{};
    };
    struct ProfileReply : Reply {
        std::string userId{}, imageUrl{};
    };

    virtual bool IsLoggedIn() const = 0;
    // Nothing when the player has cancelled.
    virtual Task<std::optional<LoginResult<AccessToken>>> LogInWithReadPermissions(
        Permissions permissions) = 0;
    // For a player who must not be tracked. Its token opens the profile, but not the graph.
    virtual Task<std::optional<LoginResult<AuthenticationToken>>> LogInLimited(Permissions permissions) = 0;
    virtual Task<Reply> GetFromGraph(std::string path) = 0;
    virtual Task<ProfileReply> CurrentProfile() = 0;
    virtual void LogOut() = 0;
};

// The sign-in with the account of the phone's own store. It always answers.
class SignInClient : public PhoneService<SignInClient> {
public:
    struct UserInfo {
        std::string sub, email, picture, name;
        bool email_verified = false;
        std::string locale;
        Secret idToken;  // proves to others who it is
    };

    // Without a dialog while it has a saved sign-in. Nothing after a failure.
    virtual Task<std::optional<UserInfo>> SignIn() = 0;
    // Also revokes its access token.
    virtual void SignOut() = 0;
};

}  // namespace engine
