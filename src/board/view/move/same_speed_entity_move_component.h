#pragma once

#include "board/view/move/entity_move_component.h"

namespace board {

class SameSpeedEntityMoveComponentManager;

// Lets the pieces that fall in one column fall at one speed, that of the lowest.
class SameSpeedEntityMoveComponent final : public IEntityMoveComponent {
public:
    SameSpeedEntityMoveComponent(IEntityMoveStrategy& strategy, SameSpeedEntityMoveComponentManager& manager)
        : strategy(strategy), manager(manager) {}

    void OnCreate(EntityView& parent, Tile* tile) override;
    void OnDestroy() override { StandOn(nullptr); }
    void Move(Tile&, Tile& end) override { StandOn(&end); }
    void Conveyor(Tile&, Tile& end) override { StandOn(&end); }

    IEntityMoveStrategy& Strategy() const { return strategy; }

private:
    void StandOn(Tile* newTile);

    IEntityMoveStrategy& strategy;
    SameSpeedEntityMoveComponentManager& manager;
    Tile* tile = nullptr;
};

class SameSpeedEntityMoveComponentManager final
    : public EntityMoveComponentManager<SameSpeedEntityMoveComponent> {
public:
    // For the lowest tile of a column, before the views move in a frame.
    void UpdateSpeed(Tile& lowest);
};

}  // namespace board
