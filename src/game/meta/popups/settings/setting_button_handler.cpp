/*
 * Connects a settings button to the switch named by its settingType. On enabling it reads the
 * value and shows the matching icon; on a tap it flips the value, redraws from the result, and
 * then starts or stops the music or queues the settings popup. The values live in SettingManager,
 * and this component keeps no copy of them.
 */
#include "game/meta/popups/settings/setting_button_handler.h"

#include "engine/scene/fields.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/button.h"
#include "game/meta/tutorials/level/tutorial_manager.h"
#include "game/ui/widgets/setting_manager.h"
#include "resources/sound/qj_sound_helper.h"
#include "ui/popup/popup_manager.h"

namespace game {

bool SettingButtonHandler::GetSettingValue(SettingType type) {
    switch (type) {
        case SettingType::BGM:
            return SettingManager::IsBgmOn();
        case SettingType::SFX:
            return SettingManager::IsSfxOn();
        case SettingType::NOTIF:
            return SettingManager::IsNotifOn();
        case SettingType::VIBRATE:
            return SettingManager::IsHapticOn();
        // This kind has no stored value; true keeps its on icon showing.
        case SettingType::SETTING:
            return true;
    }
    // Reached just by a value outside the enum, since each named kind returns above.
    return false;
}

bool SettingButtonHandler::ToggleSettingValue(SettingType type) {
    switch (type) {
        case SettingType::BGM:
            return SettingManager::ToggleBgmSetting();
        case SettingType::SFX:
            return SettingManager::ToggleSfxSetting();
        case SettingType::NOTIF:
            return SettingManager::ToggleNotifSetting();
        case SettingType::VIBRATE:
            return SettingManager::ToggleHapticSetting();
        case SettingType::SETTING:
            // Nothing is flipped. The click handler redraws the on icon and then queues the popup.
            return true;
    }
    return false;
}

void SettingButtonHandler::OnClickSettingButton() {
    if (TutorialManager::IsShowing()) return engine::Button::SilenceClick();
    // The icon and the music both follow the value returned here, so the toggle has to come first.
    const bool isOn = ToggleSettingValue(settingType);
    UpdateSettingButtonSprite(isOn);
    if (settingType == SettingType::BGM) FollowWithMusic(isOn);
    if (settingType == SettingType::SETTING) ui::PopupManager::Queue("SettingPopup");
}

void SettingButtonHandler::FollowWithMusic(bool isOn) const {
    using resources::QJSoundHelper;
    // Stopping does not depend on bgmSubType; that matters just for choosing what to start.
    if (!isOn) return QJSoundHelper::StopBGM(0, false, 0.5f);
    // With NONE neither line matches, so the setting is switched on but no track is started from
    // here.
    if (bgmSubType == BgmSubType::MAIN) QJSoundHelper::PlayBGM("bgm_main");
    if (bgmSubType == BgmSubType::PLAY) QJSoundHelper::PlayBGM("bgm_play");
}

void SettingButtonHandler::UpdateSettingButtonSprite(bool isOn) {
    // The two icons are opposites, so exactly one of them is active after each call.
    iconOn->SetActive(isOn);
    iconOff->SetActive(!isOn);
}

void SettingButtonHandler::Describe(engine::Fields& fields) {
    using enum SettingType;
    fields
        .Choice("settingType", settingType,
                {{"BGM", BGM}, {"SFX", SFX}, {"NOTIF", NOTIF}, {"VIBRATE", VIBRATE}, {"SETTING", SETTING}})
        .Choice("bgmSubType", bgmSubType,
                {{"NONE", BgmSubType::NONE}, {"MAIN", BgmSubType::MAIN}, {"PLAY", BgmSubType::PLAY}})
        .Add("iconOn", iconOn)
        .Add("iconOff", iconOff)
        .Operation("OnClickSettingButton", [this] { OnClickSettingButton(); });
}

}  // namespace game
