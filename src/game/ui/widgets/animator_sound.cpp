/*
 * Plays a clip by name when an animation calls for it, by way of SFXSoundIntervalHelper.
 */
#include "game/ui/widgets/animator_sound.h"

#include "engine/scene/fields.h"
#include "game/ui/widgets/sfx_sound_interval_helper.h"
#include "ui/popup/popup_manager.h"

namespace game {

void AnimatorSound::PlaySound(std::string_view clipName) const {
    // Without `isPopupCheck` the sound plays whether or not a popup is open.
    if (!isPopupCheck || !ui::PopupManager::CurrentPopup()) SFXSoundIntervalHelper::Play(clipName);
}

void AnimatorSound::Describe(engine::Fields& fields) {
    fields.Add("IsPopupCheck", isPopupCheck).Operation("PlaySound", [this](const std::string& clipName) {
        PlaySound(clipName);
    });
}

}  // namespace game
