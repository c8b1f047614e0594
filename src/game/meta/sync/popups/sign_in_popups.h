#pragma once

#include "platform/account/login_bridge.h"
#include "ui/popup/base_popup_handler.h"

#include <vector>

namespace engine {
class TextLabel;
}

namespace game {

class TitleHolder;

// Answers the LoginBridge::TYPE of the network that the player chose.
class SignInPopup final : public ui::BasePopupHandler {
public:
    static constexpr bool IsAppleSupported = false;
    static constexpr bool IsGoogleSupported = false;

    SignInPopup() : BasePopupHandler("SignInPopup") {}

    void OnWillEnter(const ui::AnyValue& param) override;
    ui::AnyValue DefaultCloseParam() const override { return platform::LoginBridge::TYPE::NONE; }
    void Describe(engine::Fields& fields) override;

private:
    engine::SceneObject* goApple = nullptr;
    engine::SceneObject* goGoogle = nullptr;
};

// Takes a LoginBridge::TYPE, or a Param if the reason is known, and answers whether the player wants to try
// again.
class SignInErrorPopup final : public ui::BasePopupHandler {
public:
    struct Param {
        platform::LoginBridge::TYPE network;
        std::string reason;
        std::string message{};  // in place of the usual one
    };

    SignInErrorPopup() : BasePopupHandler("SignInErrorPopup") {}

    void OnWillEnter(const ui::AnyValue& param) override;
    ui::AnyValue DefaultCloseParam() const override { return false; }
    void Describe(engine::Fields& fields) override;

private:
    // Facebook's, and that of any other.
    std::vector<engine::SceneObject*> goBridgeIconImages;
    engine::SceneObject* goFacebook = nullptr;
    engine::SceneObject* goApple = nullptr;
    engine::TextLabel* messageText = nullptr;
    engine::TextLabel* reasonText = nullptr;
};

// Takes a LoginBridge::TYPE, and answers whether the player wants to leave that network.
class SignOutPopup final : public ui::BasePopupHandler {
public:
    SignOutPopup() : BasePopupHandler("SignOutPopup") {}

    void OnWillEnter(const ui::AnyValue& param) override;
    ui::AnyValue DefaultCloseParam() const override { return false; }
    void Describe(engine::Fields& fields) override;

private:
    engine::TextLabel* descText = nullptr;
};

class SignSuccessPopup final : public ui::BasePopupHandler {
public:
    enum class Type { SignIn, SignOut };

    struct Param {
        std::string StateString() const { return popupType == Type::SignIn ? "connected" : "disconnected"; }
        std::string PopupTitle() const;
        std::string LoginBridgeString() const;

        platform::LoginBridge::TYPE loginBridge;
        Type popupType;
    };

    SignSuccessPopup() : BasePopupHandler("SignSuccessPopup") {}

    void OnWillEnter(const ui::AnyValue& param) override;
    void Describe(engine::Fields& fields) override;

private:
    TitleHolder* titleHolder = nullptr;
    engine::TextLabel* descText = nullptr;
};

}  // namespace game
