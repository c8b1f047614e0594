#pragma once

#include "board/abilities/fly_away/dynamic_fly_away_attack_strategy.h"

namespace game {

// Where this game's fly-aways go.
class CustomDynamicFlyAwayAttackStrategy final : public board::DynamicFlyAwayAttackStrategy {
protected:
    void CalculateEntity(const CalculationParam& param) const override;
    void CustomCalculatePriority(std::span<board::TilePriority> tilePriorities,
                                 board::PlayGameController& controller,
                                 board::Ability& ability) const override;
    bool CanFlyAway(const board::Tile& tile) const override;
    bool IsValidTarget(const board::PlayGameController& controller, const board::Mission& mission,
                       const board::Tile& targetTile, const board::Entity& targetEntity) const override;
};

// The board has changed in ways that no flight has heard of: the next one ranks its targets anew.
void ForgetFlyAwayTargets(board::PlayGameController& controller);

}  // namespace game
