/*
 * Stores tiles as board indices and looks them up again on whichever controller On is given, in
 * the order and with the repeats of the original list.
 */
#include "board/abilities/tile_places.h"

#include "board/model/controller/game_controller.h"

#include <algorithm>

namespace board {

TilePlaces::TilePlaces(std::span<Tile* const> tiles) {
    for (const Tile* tile : tiles) {
        if (tile) indices.push_back(tile->Index());
    }
}

bool TilePlaces::Contains(const Tile& tile) const {
    return std::ranges::count(indices, tile.Index()) > 0;
}

std::vector<Tile*> TilePlaces::On(const GameController& controller) const {
    std::vector<Tile*> tiles;
    // An index means the same place on a copied board, where a stored pointer would not.
    for (const int index : indices)
        tiles.push_back(controller.GetTile(index));
    return tiles;
}

}  // namespace board
