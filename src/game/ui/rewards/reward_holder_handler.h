#pragma once

#include "engine/scene/component.h"
#include "engine/scene/fields.h"
#include "game/ui/widgets/sfx_sound_interval_helper.h"

namespace game {

// On a chest whose animation lets it jump.
class RewardHolderHandler final : public engine::Component {
public:
    static void PlayOpenBoxSound() { SFXSoundIntervalHelper::Play("sfx_reward_chest_jump"); }

    void Describe(engine::Fields& fields) override {
        fields.Operation("PlayOpenBoxSound", [] { PlayOpenBoxSound(); });
    }
};

}  // namespace game
