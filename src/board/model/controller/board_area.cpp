/*
 * Tests a tile's coordinates against the rectangle's inclusive bounds.
 */
#include "board/model/controller/board_area.h"

#include "board/model/grid/tile.h"

namespace board {

bool BoardArea::IsInside(const Tile& tile) const {
    return IsInside(tile.X(), tile.Y());
}

}  // namespace board
