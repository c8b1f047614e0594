#pragma once

#include "board/abilities/ability.h"

namespace board {

// Widens the area of reverse gravity, by as many rows as the level's setting says.
class FillReverseGravityAbility : public Ability {
public:
    // Has ended when it returns.
    engine::Task<> Run(PlayGameController& controller, std::span<Tile* const> targets) override;
    bool CanUseAbility(PlayGameController& controller, std::span<Tile* const> targets) override;
    Ability* Clone(Arena& arena) const override { return arena.Make<FillReverseGravityAbility>(*this); }

private:
    // One row more. False when the area can grow no further.
    static bool FillReverseGravity(PlayGameController& controller);
    static std::vector<Tile*> GetTilesToFill(const PlayGameController& controller);
    // Fills the tile and, like water, whatever does not lie above it.
    static void SpreadPerpendicular(Tile& tile, PlayGameController& controller);
};

}  // namespace board
