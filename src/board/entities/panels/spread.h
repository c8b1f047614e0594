#pragma once

#include "board/model/grid/entity_kind.h"
#include "board/model/grid/entity_with_parameter.h"
#include "board/model/grid/tile.h"

#include <algorithm>

namespace board {

// The mark that hits leave on the floor when they come from a marked tile.
class Spread : public EntityKind<Spread, EntityWithParameter<ZeroParameter>> {
public:
    Spread() : EntityKind(EntityIndex::SPREAD, Layer::SPREAD) {
        Answer({Rule::CanMove, Rule::CanMoveOnConveyor, Rule::CanDestroy, Rule::PreventSendSplashHit}, false);
    }

    // Now, or once what stands in the way is broken.
    bool CanCreateOnTile(const Tile& tile) const override {
        if (tile.HasLayer(Layer()) || tile.HasCreator() || !tile.Visible() || !tile.CanShow(DrawMode::GAME))
            return false;
        return std::ranges::none_of(tile.Entities(), [](const Entity* entity) {
            return entity->Answers(Rule::PreventSpread) && !entity->Answers(Rule::CanDestroy);
        });
    }
};

}  // namespace board
