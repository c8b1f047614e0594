/*
 * Declares the Google sign-in, whose state is the stored record and the running login. The record
 * answers for the id and the token between sessions, and the task keeps the current login alive. A
 * new Login replaces that task.
 */
#pragma once

#include "engine/device/sign_in.h"
#include "platform/account/bridges/stored_sign_in.h"
#include "platform/account/login_bridge.h"

namespace platform {

class GoogleLoginBridge final : public LoginBridge {
public:
    // A sign-in fills only the first three.
    struct LoginInfo {
        void Fields(engine::JsonFields& fields);

        std::string email, id;
        std::optional<engine::Secret> idToken{}, serverAuthCode{};
        std::optional<std::string> displayName{};
    };

    GoogleLoginBridge() : LoginBridge("GOOGLE") {}

    // The bridge has no start-up of its own to wait for.
    bool IsReady() const override { return true; }
    bool IsCurrentPlatformSupported() const override { return true; }
    TYPE Type() const override { return TYPE::GOOGLE; }
    std::optional<std::string> UniqueId() override;
    void Login(LoginCallback callback) override;
    void Logout() override;
    void Reset() override { info.Reset(); }
    // Gives the id token. It is empty both when nobody is signed in and when the record has no id
    // token.
    engine::Secret GetAccessToken() const override {
        return info.Get() ? info.Get()->idToken.value_or(engine::Secret()) : engine::Secret();
    }

private:
    engine::Task<> RunLogin(LoginCallback loginCallback);
    engine::Task<bool> SignIn();
    void OnSignIn(const engine::SignInClient::UserInfo& user);

    StoredSignIn<LoginInfo> info{"GO_LB_INFO", "GoogleLoginBridge"};
    // Declared after info and so destroyed before it, as the login flow writes to info.
    engine::Task<> login;
};

}  // namespace platform
