#pragma once

namespace game {

// The player's four switches. Each is stored when it changes; a toggle gives back the new value.
class SettingManager {
public:
    static bool IsBgmOn();
    static void SetIsBgmOn(bool isOn);
    static bool ToggleBgmSetting();

    static bool IsSfxOn();
    static void SetIsSfxOn(bool isOn);
    static bool ToggleSfxSetting();

    static bool IsNotifOn();
    static void SetIsNotifOn(bool isOn);
    static bool ToggleNotifSetting();

    // Off on an Android phone until the player switches it on.
    static bool IsHapticOn();
    static void SetIsHapticOn(bool isOn);
    static bool ToggleHapticSetting();
};

}  // namespace game
