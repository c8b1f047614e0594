/*
 * Hands out a rainbow's targets one by one, resuming where the last call stopped and asking the
 * choice function afresh about each tile.
 */
#include "board/abilities/rainbow/rainbow_tile_walk.h"

#include "board/model/controller/play_game_controller.h"

#include <stdexcept>

#include <fmt/format.h>

namespace board {

void RainbowTileWalk::CheckSearchColor(ColorIndex searchColor) {
    if (!searchColor.IsRealColor())
        throw std::out_of_range(fmt::format("searchColor={}", searchColor.Value()));
}

std::optional<RainbowTarget> RainbowTileWalk::Next() {
    const std::span<Tile* const> tiles = controller->PlayingTiles();
    while (place < tiles.size() || hasFound) {
        // A pass that found something earns another. If the first pass yields one tile and the
        // second none, the walk ends, and further calls return none too.
        if (place >= tiles.size()) {
            place = 0;
            hasFound = false;
            continue;
        }
        Tile* const tile = tiles[place++];
        if (const std::optional<RainbowEffect> effect = choose(*tile)) {
            hasFound = true;
            return RainbowTarget{tile, *effect};
        }
    }
    return std::nullopt;
}

}  // namespace board
