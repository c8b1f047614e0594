#pragma once

#include "board/level/model/entity_parameters.h"
#include "board/model/grid/flags.h"
#include "board/model/grid/tile.h"

#include <cstdint>
#include <vector>

namespace board {

class GameController;
class PlayGameController;

enum class FindSquareOption : uint8_t { ExcludeVertices = 1, ExcludeCenter = 2 };
using FindSquareOptions = Flags<FindSquareOption>;

// The shapes in which abilities hit. All of them add to the list that they are given.
namespace TileSearchUtility {

// The tiles in one direction from the start tile, without it, as far as the board or the current camera area
// goes, or so many tiles at most.
void FindAdjacentTile(const PlayGameController& controller, Tile* start, Direction direction,
                      std::vector<Tile*>& found, int limit = -1);
// The tiles around the centre, without it, inside the current camera area: a diamond, or a square with cut
// corners. From the bottom row up.
void FindTileWithRange(const PlayGameController& controller, const Tile* center, std::vector<Tile*>& found,
                       int explosionRange, bool isRhombus);
// A rectangle and what lies around it so far, column by column, wherever the camera is.
void FindSquareTiles(const GameController& board, std::vector<Tile*>& found, int explosionRange, int centerX,
                     int centerY, int width, int height, FindSquareOptions options = {});

// The two ways along a row or a column. Anything else is an error in the piece that fires, and has none.
Directions GetDirections(LineDirection lineDirection);

}  // namespace TileSearchUtility

}  // namespace board
