#pragma once

#include "engine/device/desktop/accounts/network_token.h"
#include "platform/account/login_bridge.h"

namespace platform {

// A social network at which the same person signs in on every device, without a dialog.
class InstantBridge final : public LoginBridge {
public:
    InstantBridge() : LoginBridge("Instant") {}

    bool IsReady() const override { return true; }
    bool IsCurrentPlatformSupported() const override { return true; }
    TYPE Type() const override { return TYPE::GOOGLE; }
    std::optional<std::string> UniqueId() override { return "ada"; }
    void Login(LoginCallback callback) override { callback(true); }
    void Logout() override {}
    void Reset() override {}
    engine::Secret GetAccessToken() const override { return engine::NetworkToken::Issue("GOOGLE", "ada"); }
};

}  // namespace platform
