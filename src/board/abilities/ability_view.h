#pragma once

#include "board/model/controller/game_view.h"

#include <span>

namespace board {

// Shows an ability that brings a picture of its own. The ability waits for each of these around its work.
class IAbilityView {
public:
    virtual ~IAbilityView() = default;

    // Calls back once for each affected tile, when the effect reaches it.
    virtual engine::Task<> OnPrepareAbility(IPlayGameView& view, Ability& ability,
                                            std::span<Tile* const> targetTiles,
                                            std::span<Tile* const> affectedTiles,
                                            TileCallback onTileComplete) = 0;
    virtual engine::Task<> OnRun(IPlayGameView& view, Ability& ability, std::span<Tile* const> targetTiles,
                                 std::span<Tile* const> tiles) = 0;
    virtual engine::Task<> OnAfterRun(IPlayGameView& view, Ability& ability,
                                      std::span<Tile* const> targetTiles, std::span<Tile* const> tiles) = 0;
};

}  // namespace board
