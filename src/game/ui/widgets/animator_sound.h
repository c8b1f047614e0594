#pragma once

#include "engine/scene/component.h"
#include "engine/scene/fields.h"
#include "game/ui/widgets/sfx_sound_interval_helper.h"

namespace game {

// Lets an animation play a sound: "calls": [[0.1, "PlaySound", "wrong"]].
class AnimatorSound final : public engine::Component {
public:
    void Describe(engine::Fields& fields) override {
        fields.Operation("PlaySound",
                         [](const std::string& clipName) { SFXSoundIntervalHelper::Play(clipName); });
    }
};

}  // namespace game
