#pragma once

#include "board/model/grid/entity_kind.h"
#include "board/model/grid/entity_with_parameter.h"

namespace board {

// Stands on an edge of its tile, and nothing falls across it (WallChecker).
class Wall : public EntityWithParameter<ZeroParameter> {
protected:
    Wall(EntityIndex index, board::Layer layer) : EntityWithParameter(index, layer) {
        SetTraits(Trait::Wall);
        Answer({Rule::CanMove, Rule::CanMoveOnConveyor, Rule::PreventSendSplashHit}, false);
    }
};

class TopWall : public EntityKind<TopWall, Wall> {
public:
    TopWall() : EntityKind(EntityIndex::TOP_WALL, Layer::TOP_WALL) {}
};

class RightWall : public EntityKind<RightWall, Wall> {
public:
    RightWall() : EntityKind(EntityIndex::RIGHT_WALL, Layer::RIGHT_WALL) {}
};

}  // namespace board
