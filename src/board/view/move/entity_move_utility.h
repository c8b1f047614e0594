#pragma once

#include "board/model/grid/tile.h"
#include "engine/graphics/geometry.h"

namespace board {

class PlayGameView;

namespace EntityMoveUtility {

// The way of what leaves a tile on that side, and of what comes in there. Zero for the diagonals.
engine::Vec2 GetOutDirection(Direction direction);
inline engine::Vec2 GetInDirection(Direction direction) {
    return -GetOutDirection(direction);
}

// Whether anything of that move would be seen.
bool IsMovingVisible(const PlayGameView& playView, const Tile& start, const Tile& end, DrawMode drawMode);

}  // namespace EntityMoveUtility

}  // namespace board
