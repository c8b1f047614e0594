#pragma once

#include "engine/scene/component.h"
#include "engine/scene/fields.h"
#include "game/views/effects/effect_game_view.h"

namespace game {

// Lets the animation of an effect shake the board on which it plays.
class BoardShakeHandler final : public engine::Component {
public:
    void ShakeBoard() {
        if (auto* const view = Object().GetAbove<EffectGameView>()) view->ShakeBoard();
    }

    void Describe(engine::Fields& fields) override {
        fields.Operation("ShakeBoard", [this] { ShakeBoard(); });
    }
};

}  // namespace game
