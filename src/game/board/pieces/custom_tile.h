#pragma once

#include "board/model/grid/tile.h"

namespace game {

class CustomTile final : public board::Tile {
public:
    using Tile::Tile;

    bool IsInsideCamera() const;
    // Nothing outside the part of the board that the camera shows.
    bool CanShow(board::DrawMode mode) const override;
    // A growing piece may spread onto the tile: also onto an empty one, never where anything objects.
    bool CanGrow() const override;
    // A special piece on the tile would merge with a neighbour.
    bool CanMerge() const override;
};

}  // namespace game
