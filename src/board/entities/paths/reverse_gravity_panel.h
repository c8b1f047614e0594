/*
 * An entity on the panel layer that marks its tile by a trait and keeps one of two states for
 * drawing.
 */
#pragma once

#include "board/model/grid/entity_kind.h"
#include "board/model/grid/entity_with_parameter.h"

namespace board {

// On its tile pieces rise.
class ReverseGravityPanel : public EntityKind<ReverseGravityPanel, EntityWithParameter<ZeroParameter>> {
public:
    enum class STATE { InSide = 0, Surface = 1 };

    ReverseGravityPanel() : EntityKind(EntityIndex::REVERSE_GRAVITY_PANEL, Layer::PANEL) {
        SetTraits(Trait::ReverseGravityPanel);
        // Since CanMove is refused, TileExchange::CanSwap passes over the panel, and it stays on
        // its tile.
        Answer({Rule::CanMove, Rule::PreventSendSplashHit}, false);
    }

    // How it is drawn.
    STATE State() const { return state; }
    void SetState(STATE newState) { state = newState; }

private:
    STATE state = STATE::InSide;
};

}  // namespace board
