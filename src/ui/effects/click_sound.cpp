/*
 * Plays a named sound through QJSoundHelper with a fixed minimum interval between plays.
 */
#include "ui/effects/click_sound.h"

#include "resources/sound/qj_sound_helper.h"

namespace ui {

void PlayClick(std::string_view sound) {
    constexpr float minimumInterval = 0.02f;
    resources::QJSoundHelper::Play(sound, false, 1, minimumInterval);
}

}  // namespace ui
