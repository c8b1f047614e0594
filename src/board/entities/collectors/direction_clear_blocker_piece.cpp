#include "board/entities/collectors/direction_clear_blocker_piece.h"

#include "board/abilities/direction_clear_ability.h"

#include <algorithm>
#include <stdexcept>

#include <fmt/format.h>

namespace board {

DirectionClearBlockerPiece::DirectionClearBlockerPiece(int durability, ColorIndex color,
                                                       board::Direction direction, int width, int height)
    : EntityKind(EntityIndex::DIRECTION_CLEAR_BLOCKER_PIECE, Layer::PIECE, durability, color, width, height) {
    SetDirection(direction);
}

void DirectionClearBlockerPiece::InitializeAfterCreateEntityInGame(PlayGameController& controller,
                                                                   Tile& tile) {
    ColorCollector::InitializeAfterCreateEntityInGame(controller, tile);
    maxDurability = Durability();
}

void DirectionClearBlockerPiece::OnBeforeDestroy(PlayGameController& controller) {
    SetAbility(controller.Arena().Make<DirectionClearAbility>(Direction()));
}

bool DirectionClearBlockerPiece::OnWheelScrollCombination(GameController& controller, Tile& tile,
                                                          int scrollAmount, int keyCode) {
    if (keyCode == 'd') SetTargetDurability(controller, tile, scrollAmount);
    if (keyCode == 'r') SetTargetDirection(controller, scrollAmount);
    if (keyCode == 'o') SetTargetOrder(controller, tile, scrollAmount);
    return keyCode == 'd' || keyCode == 'r' || keyCode == 'o';
}

void DirectionClearBlockerPiece::SetTargetDirection(GameController& controller, int scrollAmount) {
    // It may have left the tile under the pointer.
    if (TryRotate(controller, scrollAmount > 0 ? Turn::Clockwise : Turn::Counterclockwise))
        controller.OnChangeEntity(*controller.GetTile(X(), Y()), *this);
}

Coordinate DirectionClearBlockerPiece::Pivot() const {
    const int right = X() + Width() - 1;
    const int top = Y() + Height() - 1;
    switch (Direction()) {
        case Direction::DOWN:
            return {right, top};
        case Direction::LEFT:
            return {right, Y()};
        case Direction::UP:
            return {X(), Y()};
        case Direction::RIGHT:
            return {X(), top};
        default:
            throw std::out_of_range(fmt::format("Direction={}", Name(Direction())));
    }
}

bool DirectionClearBlockerPiece::Fits(const GameController& controller, Coordinate origin,
                                      Coordinate size) const {
    return std::ranges::all_of(controller.GetRectAreaTiles(origin.Column, origin.Row, size.Column, size.Row),
                               [this](const Tile* tile) {
                                   return tile && tile->Visible() && !tile->HasCreator() &&
                                          (!tile->Piece() || tile->Piece() == this);
                               });
}

bool DirectionClearBlockerPiece::TryRotate(GameController& controller, Turn turn) {
    const int sense = turn == Turn::Clockwise ? 1 : -1;
    const Coordinate pivot = Pivot();
    // From the pivot to the opposite corner.
    Coordinate span{(pivot.Column == X() ? 1 : -1) * (Width() - 1),
                    (pivot.Row == Y() ? 1 : -1) * (Height() - 1)};
    for (int quarters = 1; quarters <= 3; ++quarters) {
        span = {sense * span.Row, -sense * span.Column};
        const Coordinate origin = pivot + Coordinate{std::min(span.Column, 0), std::min(span.Row, 0)};
        const Coordinate size{std::abs(span.Column) + 1, std::abs(span.Row) + 1};
        if (!Fits(controller, origin, size)) continue;

        UndoApply(controller, controller.GetTile(X(), Y()));
        Tile& root = *controller.GetTile(origin.Column, origin.Row);
        RectExtension::SetPivot(*this, root);
        SetWidth(size.Column);
        SetHeight(size.Row);
        SetDirection(TurnByWheel(Direction(), sense * quarters));
        root.SetEntity(*this);
        return true;
    }
    return false;
}

}  // namespace board
