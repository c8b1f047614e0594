/*
 * Works out where a rectangle with a direction lies after quarter turns, for an editor that then
 * picks one that fits. TurnsOf turns about a fixed corner and does not look at the board;
 * IsOnBoard tests a result, and ApplyTo writes it into the piece.
 */
#include "board/entities/collectors/rect_turn.h"

#include "board/entities/editor_wheel.h"
#include "board/model/controller/game_controller.h"

#include <algorithm>
#include <cstdlib>
#include <stdexcept>

#include <fmt/format.h>

namespace board {
namespace {

// Rows grow towards UP. Seen along the direction this is the rear left corner in all four cases,
// so it stays the same tile as the rectangle turns. A diagonal has no such corner and throws.
Coordinate RearCorner(const IRect& rect, Direction direction) {
    const int right = rect.X() + rect.Width() - 1;
    const int top = rect.Y() + rect.Height() - 1;
    switch (direction) {
        case Direction::DOWN:
            return {right, top};
        case Direction::LEFT:
            return {right, rect.Y()};
        case Direction::UP:
            return {rect.X(), rect.Y()};
        case Direction::RIGHT:
            return {rect.X(), top};
        default:
            throw std::out_of_range(fmt::format("Direction={}", Name(direction)));
    }
}

}  // namespace

std::vector<Tile*> TurnedRect::Tiles(const GameController& controller) const {
    return controller.GetRectAreaTiles(origin.Column, origin.Row, size.Column, size.Row);
}

bool TurnedRect::IsOnBoard(const GameController& controller) const {
    // The null test must stay first, as places outside the board come back as null.
    return std::ranges::all_of(
        Tiles(controller), [](const Tile* tile) { return tile && tile->Visible() && !tile->HasCreator(); });
}

void TurnedRect::ApplyTo(IRect& rect) const {
    rect.SetX(origin.Column);
    rect.SetY(origin.Row);
    rect.SetWidth(size.Column);
    rect.SetHeight(size.Row);
}

std::array<TurnedRect, 3> TurnsOf(const IRect& rect, Direction direction, RectTurn turn) {
    const int sense = turn == RectTurn::Clockwise ? 1 : -1;
    const Coordinate pivot = RearCorner(rect, direction);
    // From the pivot to the opposite corner.
    Coordinate span{(pivot.Column == rect.X() ? 1 : -1) * (rect.Width() - 1),
                    (pivot.Row == rect.Y() ? 1 : -1) * (rect.Height() - 1)};
    std::array<TurnedRect, 3> turns;
    for (TurnedRect& turned : turns) {
        // A clockwise quarter maps (c, r) to (r, -c). A piece 1 wide and 3 high at (4, 2) pointing
        // UP has span (0, 2); it becomes (2, 0), so 3 by 1 at (4, 2), then (0, -2), so 1 by 3 at
        // (4, 0).
        span = {sense * span.Row, -sense * span.Column};
        direction = TurnByWheel(direction, sense);
        // A negative span reaches left of or below the pivot, so the origin moves by that much.
        turned = {.origin = pivot + Coordinate{std::min(span.Column, 0), std::min(span.Row, 0)},
                  .size = {std::abs(span.Column) + 1, std::abs(span.Row) + 1},
                  .direction = direction};
    }
    return turns;
}

}  // namespace board
