#pragma once

#include "board/entities/after_match_step.h"

namespace board {

class FollowerPiece;
class Road;

// Spends the moves that the followers have earned: each takes its follower one tile along the road, or hits
// what stands in the way. Followers walk side by side; what one cannot spend it keeps.
class CheckFollowerStep : public AfterMatchStep {
public:
    engine::Task<StepResult> Activate(PlayGameController& controller, bool timePaused) override;
    using AfterMatchStep::IsValidForStep;
    bool IsValidForStep(const Tile& tile) const override { return HasFollower(tile); }

protected:
    virtual bool HasFollower(const Tile& tile) const;
    // False when the follower had nothing to do.
    virtual engine::Task<bool> CheckFollowerTile(PlayGameController& controller, Tile& tile);
    virtual bool CanMoveToNextTile(const Tile& nextTile) const;
    virtual engine::Task<> MoveNextTile(PlayGameController& controller, Tile& tile, FollowerPiece& follower,
                                        Road& road, Tile& nextTile);
    virtual bool RemoveRoad(Tile& tile, Road& road);
    virtual void ChangeRoad(PlayGameController& controller, Tile& nextTile);
    virtual bool ArriveGoal(Tile& tile, FollowerPiece& follower);

private:
    engine::Task<> HitNextTile(PlayGameController& controller, Tile& tile, FollowerPiece& follower,
                               Tile& nextTile);
};

}  // namespace board
