#pragma once

#include "board/abilities/ability.h"

namespace board {

// Turns some special pieces, anywhere on the board, back into cubes of their colour. They do not fire.
class ConvertSpecialToNormalAbility : public Ability {
public:
    ConvertSpecialToNormalAbility(IAbilityView* view, int targetTileCount)
        : Ability(view), targetTileCount(targetTileCount) {}

    engine::Task<> Run(PlayGameController& controller, std::span<Tile* const> targets) override;
    bool CanUseAbility(PlayGameController&, std::span<Tile* const>) override { return true; }
    Ability* Clone(Arena& arena) const override { return arena.Make<ConvertSpecialToNormalAbility>(*this); }

protected:
    virtual bool CanTarget(const Tile& tile) const;
    virtual void Convert(PlayGameController& controller, Tile& tile) const;

private:
    int targetTileCount;
};

}  // namespace board
