#pragma once

#include "engine/scene/component.h"

namespace game {

// Shows one of the player's switches, and flips it at a tap. The fifth kind opens the settings instead.
class SettingButtonHandler final : public engine::Component {
public:
    enum class SettingType { BGM, SFX, NOTIF, VIBRATE, SETTING };
    // The music that begins when music is switched on.
    enum class BgmSubType { NONE, MAIN, PLAY };

    static bool GetSettingValue(SettingType type);
    // Gives the new value.
    static bool ToggleSettingValue(SettingType type);

    void OnClickSettingButton();
    void UpdateSettingButtonSprite(bool isOn);

    void WhenEnabled() override { UpdateSettingButtonSprite(GetSettingValue(settingType)); }
    void Describe(engine::Fields& fields) override;

private:
    void FollowWithMusic(bool isOn) const;

    SettingType settingType = SettingType::BGM;
    BgmSubType bgmSubType = BgmSubType::NONE;
    engine::SceneObject* iconOn = nullptr;
    engine::SceneObject* iconOff = nullptr;
};

}  // namespace game
