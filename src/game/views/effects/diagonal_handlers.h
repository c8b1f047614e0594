#pragma once

#include "game/views/effects/ability_handler.h"

// Lines along both diagonals, which push aside what they pass. No piece of this game fires them, so
// AbilityHandler::Find knows none of them.

namespace game {

class RemoveDiagonalCrossWithColorAbilityHandler : public AbilityHandler {
public:
    engine::Task<> HandleAbility(FiredAbility fired) const final;

protected:
    virtual engine::Task<> DrawLines(FiredAbility fired) const;
    // How much later the lines set out that fall to the right.
    virtual double FallingDelay() const { return 0; }
    // Of a tile in the row or the column of the origin.
    virtual bool PushesBesideStraightLines() const { return false; }

private:
    engine::Task<> HitWithShockWave(const FiredAbility& fired, board::Tile& tile) const;
};

// With the row, the column or both.
class RemoveLineAndDiagonalCrossWithColorAbilityHandler final
    : public RemoveDiagonalCrossWithColorAbilityHandler {
    engine::Task<> DrawLines(FiredAbility fired) const override;
    bool PushesBesideStraightLines() const override { return true; }
};

// Three lines one way, then three the other.
class RemoveWideDiagonalCrossWithColorAbilityHandler final
    : public RemoveDiagonalCrossWithColorAbilityHandler {
    engine::Task<> DrawLines(FiredAbility fired) const override;
    double FallingDelay() const override { return 0.5; }
};

}  // namespace game
