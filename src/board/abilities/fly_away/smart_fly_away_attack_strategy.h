#pragma once

#include "board/abilities/fly_away/fly_away_attack_strategy.h"

namespace board {

// Clears the whole way that a treasure would fall, around corners too, the nearer tiles first.
class SmartFlyAwayPieceAttackStrategy : public DefaultFlyAwayPieceAttackStrategy {
protected:
    void CalculateTreasurePiecePriority(std::span<TilePriority> tilePriorities,
                                        const Tile& treasureTile) const override;
};

}  // namespace board
