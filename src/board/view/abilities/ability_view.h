#pragma once

#include "board/abilities/ability_view.h"

#include <vector>

namespace board {

// The base of the views of abilities that show only their run.
class AbilityView : public IAbilityView {
public:
    engine::Task<> OnPrepareAbility(IPlayGameView&, Ability&, std::span<Tile* const>,
                                    std::span<Tile* const> affectedTiles,
                                    TileCallback onTileComplete) override {
        for (Tile* tile : std::vector(affectedTiles.begin(), affectedTiles.end()))
            onTileComplete(*tile);
        return {};
    }
    engine::Task<> OnAfterRun(IPlayGameView&, Ability&, std::span<Tile* const>,
                              std::span<Tile* const>) override {
        return {};
    }
};

}  // namespace board
