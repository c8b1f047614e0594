#pragma once

#include "board/view/move/bounce_tween_entity_move_component.h"
#include "board/view/move/same_speed_entity_move_component.h"

#include <memory>

namespace board {
class GameController;
}

namespace game {

// How the pieces of this game fall: faster and faster, a whole column at one speed, with a small bounce where
// they land. One object serves all views of a play.
class CustomMoveStrategies {
public:
    std::unique_ptr<board::IEntityMoveStrategy> CreateEntityMoveStrategy();
    // In each frame before the views move.
    void BeforeGameUpdate(const board::GameController& controller);

private:
    board::SameSpeedEntityMoveComponentManager sameSpeedEntityMoveComponentManager;
    board::BounceTweenEntityMoveComponentManager bounceTweenEntityMoveComponentManager;
};

}  // namespace game
