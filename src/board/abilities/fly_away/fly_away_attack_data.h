#pragma once

#include "board/model/grid/tile_lock.h"

namespace board {

class DynamicFlyAwayAbility;
class PlayGameController;

// Where a fly-away goes: after the entity, or to the tile when there is none to follow.
struct FlyAwayTarget {
    Tile* tile = nullptr;
    Entity* entity = nullptr;
};

// One fly-away on its way to a target. It lives in the arena of its board, so that its address tells it from
// all others as long as the board lives.
class FlyAwayAttackData {
public:
    // No start tile for a flight that has not taken off from one.
    FlyAwayAttackData(DynamicFlyAwayAbility& ability, Tile* startTile, const FlyAwayTarget& target)
        : ability(ability), startTile(startTile), target(target) {}

    DynamicFlyAwayAbility& Ability() const { return ability; }
    Tile* StartTile() const { return startTile; }
    Tile& TargetTile() const { return *target.tile; }
    Entity* TargetEntity() const { return target.entity; }

    // While a flight approaches, its target knows of it, so that others go elsewhere.
    void BeginApproach(PlayGameController& controller);
    void EndApproach(PlayGameController& controller);
    void ChangeTarget(PlayGameController& controller, const FlyAwayTarget& newTarget);
    // The target was destroyed: look for another one.
    void OnDestroyEntity(PlayGameController& controller);

private:
    DynamicFlyAwayAbility& ability;
    Tile* startTile;
    FlyAwayTarget target;
    TileLock tileLock;  // of a flight that follows no entity
};

}  // namespace board
