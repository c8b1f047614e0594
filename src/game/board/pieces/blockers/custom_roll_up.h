#pragma once

#include "board/entities/paths/roll_up.h"

namespace game {

// The rolled jelly. Nothing falls through it, and a strip counts as one, however long it is.
class CustomRollUp final : public board::EntityKind<CustomRollUp, board::RollUp> {
public:
    // Without a course: a level or a drag gives it one.
    explicit CustomRollUp(board::PathType type = board::PathType::NONE,
                          board::Direction input = board::Direction::NONE,
                          board::Direction output = board::Direction::NONE);

    bool HasResistance(board::HitType, const board::Ability*) const override { return false; }
    board::HitResult SplashHit(board::PlayGameController& controller, board::Tile& caller,
                               board::HitType hitType, board::Entity* hitEntity, board::Tile& parentTile,
                               board::Ability* hitAbility) override;
    bool IsValidMission(const board::Tile* tile, const board::Entity* missionEntity) const override;

protected:
    // The view is not told: it shows the strip roll up when the old end goes.
    void ChangeEndRollUpTile(board::PlayGameController& controller, board::Tile& tile, board::RollUp& piece,
                             board::Ability* hitAbility) override;
};

}  // namespace game
