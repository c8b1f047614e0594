#pragma once

#include "board/model/grid/capabilities.h"
#include "board/model/grid/direction.h"

#include <array>
#include <vector>

// How the editor turns a rectangle that points somewhere.
namespace board {

enum class RectTurn { Clockwise, Counterclockwise };

struct TurnedRect {
    // With none for what lies outside the board.
    std::vector<Tile*> Tiles(const GameController& controller) const;
    // It covers no hole and no creator.
    bool IsOnBoard(const GameController& controller) const;
    void ApplyTo(IRect& rect) const;

    Coordinate origin;
    Coordinate size;
    Direction direction;
};

// After one, two and three quarter turns about its rear corner. Throws std::out_of_range when it points along
// no row or column.
std::array<TurnedRect, 3> TurnsOf(const IRect& rect, Direction direction, RectTurn turn);

}  // namespace board
