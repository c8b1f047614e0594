#pragma once

#include "board/view/move/entity_move_component.h"

namespace board {

class BounceTweenEntityMoveComponentManager;

// Has a fallen piece bounce when it lands, the more the farther it fell. What lies on it bounces along. The
// game says how that looks.
class BounceTweenEntityMoveComponent : public IEntityMoveComponent {
public:
    BounceTweenEntityMoveComponent(IEntityMoveStrategy& strategy,
                                   BounceTweenEntityMoveComponentManager& manager)
        : strategy(strategy), manager(manager) {}

    void OnCreate(EntityView& parent, Tile* tile) override;
    void OnDestroy() override;
    void Move(Tile& start, Tile& end) override;
    void Conveyor(Tile& start, Tile& end) override;
    void OnDidBeforeGameUpdate(PlayGameView& playView, TileView& tileView) override;
    void AfterGameUpdate(PlayGameView& playView, TileView& tileView) override;

    // In tiles, since the last bounce.
    int MoveDistance() const { return moveDistance; }
    void SendMoveDistance(int otherMoveDistance) { moveDistance = std::max(moveDistance, otherMoveDistance); }

protected:
    virtual void CreateBounceTween(EntityView& view, PlayGameView& playView, engine::Vec2 outDirection) = 0;
    virtual void StopBounce() = 0;

private:
    void StandOn(Tile* newTile);

    IEntityMoveStrategy& strategy;
    BounceTweenEntityMoveComponentManager& manager;
    EntityView* parent = nullptr;
    Tile* tile = nullptr;
    int moveDistance = 0;
};

class BounceTweenEntityMoveComponentManager final
    : public EntityMoveComponentManager<BounceTweenEntityMoveComponent> {
public:
    // Everything above the tile, too, fell at least that far.
    void SendMoveDistance(int moveDistance, Tile& tile);
};

}  // namespace board
