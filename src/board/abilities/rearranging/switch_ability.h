#pragma once

#include "board/abilities/ability.h"

namespace board {

// What can move on two tiles changes places, however far apart they are.
class SwitchAbility : public Ability {
public:
    // Has ended when it returns: the view follows on its own.
    engine::Task<> Run(PlayGameController& controller, std::span<Tile* const> targets) override;
    bool CanUseAbility(PlayGameController& controller, std::span<Tile* const> targets) override;
    Ability* Clone(Arena& arena) const override { return arena.Make<SwitchAbility>(*this); }
};

}  // namespace board
