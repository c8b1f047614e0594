/*
 * Declares the Facebook sign-in with the state that its flows share. The public calls start tasks
 * that the bridge itself holds, and the pause event starts a further one while a sign-in is open.
 * The login callback and the two flags belong to a single sign-in at a time, so a new Login takes
 * over from the one before. The signed-in record outlives the process through StoredSignIn.
 */
#pragma once

#include "engine/core/tasks/task_scope.h"
#include "engine/device/sign_in.h"
#include "platform/account/bridges/att_checker.h"
#include "platform/account/bridges/stored_sign_in.h"
#include "platform/account/login_bridge.h"
#include "platform/core/application_event_helper.h"

namespace platform {

// Its SDK may never answer, so a sign-in fails three seconds after the player has come back without one.
class FacebookLoginBridge final : public LoginBridge, public IApplicationEventListener {
public:
    // Kept in the order that Store fills it by position: token, user id, picture.
    struct LoginInfo {
        void Fields(engine::JsonFields& fields);

        engine::Secret token;
        std::string userId;
        std::optional<std::string> picture{};
    };

    FacebookLoginBridge();

    bool IsReady() const override;
    bool IsCurrentPlatformSupported() const override { return true; }
    TYPE Type() const override { return TYPE::FACEBOOK; }
    std::optional<std::string> UniqueId() override;
    void Login(LoginCallback callback) override;
    void Logout() override;
    // Forgets the record but leaves the SDK's own session alone; Logout ends both.
    void Reset() override { info.Reset(); }
    // "id : 7" and "name : Ann" for each friend of the first page. Calls back once, when the reply is there.
    void GetFriends(FriendsCallback callback) override;
    // Empty when nobody is signed in, so callers must check it before use.
    engine::Secret GetAccessToken() const override {
        return info.Get() ? info.Get()->token : engine::Secret();
    }

    void OnApplicationPause(bool paused) override;

private:
    using Friends = std::vector<std::string>;

    engine::Task<> RunLogin();
    engine::Task<> LogInThroughSdk();
    engine::Task<> FacebookLoginCallbackWithATT();
    engine::Task<> FacebookLoginCallbackWithoutATT();
    template <typename Token>
    bool IsLoginResultError(const std::optional<engine::SocialLoginSdk::LoginResult<Token>>& result,
                            std::string_view tokenKind);
    void Store(engine::Secret token, std::string userId, std::optional<std::string> picture);
    void FailRequest(std::string_view request, std::string_view error);
    void OnCompleteWithResult(bool success);
    engine::Task<> WaitAndHandleLoginResult();

    engine::Task<> AnswerFriends(FriendsCallback callback);
    engine::Task<Friends> FetchFriends() const;

    StoredSignIn<LoginInfo> info{"FB_LB_INFO", "FacebookLoginBridge"};
    // True from Login until the answer is given.
    bool isProcessingLogin = false;
    // Starts as true because no SDK reply is awaited before the first sign-in.
    bool isCompleteFacebookLoginCallback = true;
    // Until a sign-in sets it, friends are looked up by way of the profile.
    ATTrackingAuthorizationStatus authorizingStatus = ATTrackingAuthorizationStatus::NOT_DETERMINED;
    LoginCallback onCompleteLogin;
    engine::Task<> login, resumeWatch;
    // Declared last and so destroyed first, while the fields that its flows use still exist.
    engine::TaskScope requests{"FacebookLoginBridge"};
};

}  // namespace platform
