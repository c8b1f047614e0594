#pragma once

#include "board/model/grid/rule.h"

#include <span>

namespace board {

class Tile;

// An entity that arrives on a tile takes its layer, whatever stood there. Whoever moves the contents of tiles
// between two turns asks first, so that nothing vanishes and no rectangle is torn apart.
namespace TileExchange {

// What can be swapped on each of the two finds its layer free on the other.
bool CanSwap(const Tile& a, const Tile& b);
// The same for a ring of tiles, each of which hands what answers `moves` to the next.
bool CanRotate(std::span<Tile* const> ring, Rule moves);

}  // namespace TileExchange

}  // namespace board
