#pragma once

#include "board/model/grid/capabilities.h"

#include <vector>

namespace board {

class GameController;

// Operations on entities that cover a rectangle of tiles.
namespace RectExtension {

struct RectInfo {
    std::vector<Tile*> tiles;    // the existing ones, column by column from the lower left
    Tile* originTile = nullptr;  // none outside the board
};

std::vector<Tile*> GetTiles(const IRect& rect, const GameController& gameController);
RectInfo GetRectInfoFromPosition(const IRect& rect, const GameController& gameController, int posX, int posY);
RectInfo GetRectInfoFromDiff(const IRect& rect, const GameController& gameController, int diffX, int diffY);
RectInfo GetRectInfoFromDirection(const IRect& rect, const GameController& gameController,
                                  Direction direction, int distance);

struct Relocation {
    Tile* from = nullptr;
    Tile* to = nullptr;
};
// Moves the entity by the step of a drop, off all its old tiles and onto all new ones. Gives its old and its
// new origin tile.
Relocation Relocate(Entity& rectEntity, GameController& controller, const Tile& dropFromTile,
                    const Tile& dropToTile);
void SetPivot(IRect& rect, const Tile& tile);

}  // namespace RectExtension

namespace WallChecker {

// A wall stands between two neighbouring tiles; between diagonal ones, two wall segments close the corner.
bool HasWall(const Tile& a, const Tile& b);

}  // namespace WallChecker

namespace RectChecker {

// There is room for what falls from one tile to the other, also when it covers several tiles.
bool HasSpace(const GameController& controller, const Tile& dropFromTile, const Tile& dropToTile);

}  // namespace RectChecker

}  // namespace board
