#pragma once

#include "board/abilities/ability.h"

namespace board {

// Lifts every treasure of the board by one tile.
class TreasureMoveUpAbility : public Ability {
public:
    // The view, if any, outlives the ability.
    explicit TreasureMoveUpAbility(IAbilityView* view = nullptr) : Ability(view) {}

    engine::Task<> Run(PlayGameController& controller, std::span<Tile* const> targets) override;
    bool CanUseAbility(PlayGameController&, std::span<Tile* const> targets) override {
        return !targets.empty();
    }
    Ability* Clone(Arena& arena) const override { return arena.Make<TreasureMoveUpAbility>(*this); }

protected:
    virtual bool CanTarget(const Tile& tile) const;
    virtual bool CanSwap(const Tile& tile) const;

private:
    engine::Task<> Prepare(PlayGameController& controller, std::span<Tile* const> targets,
                           std::span<Tile* const> treasureTiles);
    engine::Task<> Lift(PlayGameController& controller, Tile& tile) const;
};

}  // namespace board
