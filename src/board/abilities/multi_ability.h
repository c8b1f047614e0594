#pragma once

#include "board/abilities/ability.h"

namespace board {

// Fires several abilities side by side, on the same targets.
class MultiAbility : public Ability {
public:
    explicit MultiAbility(std::vector<Ability*> abilities) : abilities(std::move(abilities)) {}

    // Ends with the last of them.
    engine::Task<> Run(PlayGameController& controller, std::span<Tile* const> targets) override;
    // All of them can.
    bool CanUseAbility(PlayGameController& controller, std::span<Tile* const> targets) override;
    Ability* Clone(Arena& arena) const override;

private:
    std::vector<Ability*> abilities;
};

}  // namespace board
