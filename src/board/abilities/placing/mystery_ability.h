#pragma once

#include "board/abilities/ability.h"

namespace board {

// Puts an entity on its tile that is drawn by the weights of the level's mystery setting; nothing when all
// are 0.
class MysteryAbility : public Ability {
public:
    engine::Task<> Run(PlayGameController& controller, std::span<Tile* const> targets) override;
    bool CanUseAbility(PlayGameController& controller, std::span<Tile* const> targets) override;
    Ability* Clone(Arena& arena) const override { return arena.Make<MysteryAbility>(*this); }
};

}  // namespace board
