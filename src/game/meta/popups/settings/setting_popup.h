#pragma once

#include "ui/popup/base_popup_handler.h"

#include <vector>

namespace engine {
class TextLabel;
}

namespace game {

// The switches, the player's account, and the ways to us.
class SettingPopup final : public ui::BasePopupHandler {
public:
    static constexpr const char* Name = "SettingPopup";

    SettingPopup() : BasePopupHandler(Name) {}

    // Without a network both only say so.
    static void ShowHelpshift();
    static void ShowStoreRating();

    void OnWillEnter(const ui::AnyValue& param) override;
    void OnClickSignButton();
    void OnClickChangeNameButton();
    static void OnClickOstraneId();
    void OnClickPrivacySettings();
    void OnClickLogUpload();
    static void OnClickSupport();
    static void OnClickRateUs();

    // It comes back from the sign-in's popups with another account, or with none.
    void WhenEnabled() override { ShowAccount(); }
    void Describe(engine::Fields& fields) override;

private:
    // These go on when the popup steps aside or closes.
    static engine::Task<> ClickSignIn(engine::Handle<SettingPopup> popup);
    static engine::Task<> ClickSignOut(engine::Handle<SettingPopup> popup);
    static engine::Task<> ShowPrivacySettings(engine::Handle<SettingPopup> popup);

    void ShowAccount();
    void SetTeamButton();
    void SetSignButton();
    void SetOstraneId();

    engine::SceneObject* logButton = nullptr;
    engine::SceneObject* goHaptic = nullptr;
    engine::SceneObject* greyButton = nullptr;
    engine::SceneObject* greenButton = nullptr;
    engine::SceneObject* loginButton = nullptr;
    engine::SceneObject* logoutButton = nullptr;
    std::vector<engine::SceneObject*> goBridgeImages;  // the friends' network, and any other
    engine::TextLabel* ostraneIdText = nullptr;
    engine::SceneObject* privacyButton = nullptr;
    engine::LayoutRect* deleteAccountButton = nullptr;

    bool isShowingPrivacySettings = false;
    bool sendThisSession = false;
};

}  // namespace game
