/*
 * Builds the comma-separated tile text for logs; an empty span gives an empty string.
 */
#include "board/model/rules/interaction.h"

#include "board/model/grid/tile.h"

namespace board {

std::string JoinTiles(std::span<Tile* const> tiles) {
    std::string joined;
    for (const Tile* tile : tiles) {
        if (!joined.empty()) joined += ',';
        joined += tile->ToString();
    }
    return joined;
}

}  // namespace board
