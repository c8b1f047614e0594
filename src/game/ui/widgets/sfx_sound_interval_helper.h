#pragma once

#include "resources/sound/qj_sound_helper.h"

#include <string_view>

namespace game {

// The game's way to play a sound. Many things happen in one frame on a board: the same sound starts only once
// in `MinimumInterval` seconds.
class SFXSoundIntervalHelper {
public:
    static constexpr float MinimumInterval = 0.02f;

    // At the effects' volume, or a part of it.
    static void Play(std::string_view clipName, float volume = 1, bool loop = false, float pitch = 1) {
        resources::QJSoundHelper::Play(clipName, volume, loop, pitch, MinimumInterval);
    }
};

}  // namespace game
