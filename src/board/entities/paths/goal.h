#pragma once

#include "board/level/model/entity_parameters.h"
#include "board/model/grid/entity_kind.h"
#include "board/model/grid/entity_with_parameter.h"

namespace board {

// A mark on a tile where something happens to what arrives. It is in nobody's way, and nothing harms it.
class Goal : public EntityWithParameter<DirectionParameter> {
public:
    // How it is drawn; NONE without a parameter record.
    board::Direction Direction() const { return parameter ? parameter->direction : board::Direction::NONE; }

protected:
    Goal(EntityIndex index, board::Layer layer, board::Direction direction)
        : EntityWithParameter(index, layer) {
        parameter->direction = direction;
        Answer({Rule::CanMove, Rule::CanMoveOnConveyor, Rule::PreventSendSplashHit, Rule::CanDestroy}, false);
    }
};

}  // namespace board
