#pragma once

#include "board/abilities/ability.h"
#include "board/model/grid/direction.h"

namespace board {

// Clears the pieces in one direction from a direction-clear blocker, however many hits they would take.
class DirectionClearAbility : public Ability {
public:
    explicit DirectionClearAbility(Direction clearDirection) : clearDirection(clearDirection) {}

    Direction ClearDirection() const { return clearDirection; }

    // Ends when the effect has been shown. Does nothing once the blocker is gone.
    engine::Task<> Run(PlayGameController& controller, std::span<Tile* const> targets) override;
    bool CanUseAbility(PlayGameController& controller, std::span<Tile* const> targets) override {
        return CanFireFrom(controller, targets);
    }
    Ability* Clone(Arena& arena) const override { return arena.Make<DirectionClearAbility>(*this); }
    bool IsDirectionClear() const override { return true; }

private:
    Direction clearDirection;
};

}  // namespace board
