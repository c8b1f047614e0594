/*
 * Declares an ability that adds a fixed number of moves when it fires.
 */
#pragma once

#include "board/abilities/ability.h"

namespace board {

// Grants moves.
class AddMoveAbility : public Ability {
public:
    explicit AddMoveAbility(int move) : move(move) {}

    engine::Task<> Run(PlayGameController& controller, std::span<Tile* const> targets) override;
    bool CanUseAbility(PlayGameController& controller, std::span<Tile* const> targets) override {
        return CanFireFrom(controller, targets);
    }
    // The copy constructor carries the number of moves over, so a clone grants as many as the
    // original.
    Ability* Clone(Arena& arena) const override { return arena.Make<AddMoveAbility>(*this); }

private:
    int move;
};

}  // namespace board
