#pragma once

#include <span>
#include <vector>

namespace board {

class Tile;

// The indexes of those tiles of a board where falling pieces come to rest.
std::vector<int> FindDropEndTiles(std::span<Tile* const> tiles);

}  // namespace board
