/*
 * Narrows a list of tiles to those that the step's own per-tile check accepts, for derived steps
 * to work on.
 */
#include "board/entities/after_match_step.h"

#include <algorithm>
#include <iterator>

namespace board {

std::vector<Tile*> AfterMatchStep::ValidTiles(std::span<Tile* const> tiles) const {
    std::vector<Tile*> valid;
    std::ranges::copy_if(tiles, std::back_inserter(valid),
                         [this](const Tile* tile) { return IsValidForStep(*tile); });
    return valid;
}

}  // namespace board
