#pragma once

#include "board/entities/after_match_step.h"
#include "board/model/grid/entity_kind.h"
#include "board/model/grid/piece.h"

#include <vector>

namespace board {

// Is caught by a direct hit. A match beside it only makes it hide until the turn is over.
class MovingMolePiece : public EntityKind<MovingMolePiece, Piece<ZeroParameter>> {
public:
    MovingMolePiece();

    // It counts for missions: in a play once it is caught, in the editor always.
    bool CountsForMission() const { return isValidMission; }
    void SetCountsForMission(bool counts) { isValidMission = counts; }

    HitResult Hit(PlayGameController& controller, Tile& parentTile, HitType hitType,
                  board::Ability* hitAbility) override;
    HitResult SplashHit(PlayGameController& controller, Tile& caller, HitType hitType, Entity* hitEntity,
                        Tile& parentTile, board::Ability* hitAbility) override;
    bool CanSplashHitByHitType(HitType hitType) const override { return hitType == HitType::MATCH; }
    bool IsValidMission(const Tile* tile, const Entity* missionEntity) const override {
        return isValidMission && IsAchievableMission(tile, missionEntity);
    }
    bool IsAchievableMission(const Tile* tile, const Entity* missionEntity) const override {
        return Entity::IsValidMission(tile, missionEntity);
    }
    void OnCreateAfterLoad(GameController& controller, Tile& tile) override;
    void Apply(GameController& controller, Tile* tile) override;

private:
    bool isValidMission = false;
};

// Brings the moles that hid back on other shaded tiles. One that finds none is caught.
class CheckMovingMoleStep : public AfterMatchStep {
public:
    engine::Task<StepResult> Activate(PlayGameController& controller, bool timePaused) override;
    void OnDestroyEntity(Tile& tile, Entity& entity) override;
    void TakeOver(const AfterMatchStep& other) override;

protected:
    virtual bool CanPlaceMovingMolePiece(const Tile& tile) const;

private:
    std::vector<int> hidingMoleTiles;  // by index, which holds on a copy of the board too
};

}  // namespace board
