/*
 * Sets up a collector that is given a line-clearing ability just before it is destroyed, and lets
 * the editor change it by key and wheel. Counting down is left to ColorCollector. A turn takes its
 * candidate rectangles from TurnsOf, and the first that fits replaces the piece's position, size
 * and direction together.
 */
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
    // Read before any entity has been collected, so it keeps the starting value while Durability
    // falls.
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

// Only the sign of the scroll counts: 3 notches in one call still make one turn, whereas
// durability and order add the whole amount.
void DirectionClearBlockerPiece::SetTargetDirection(GameController& controller, int scrollAmount) {
    // It may have left the tile under the pointer.
    if (TryRotate(controller, scrollAmount > 0 ? Turn::Clockwise : Turn::Counterclockwise))
        controller.OnChangeEntity(*controller.GetTile(X(), Y()), *this);
}

bool DirectionClearBlockerPiece::TryRotate(GameController& controller, Turn turn) {
    // Its own tiles count as free, because each turned rectangle still covers at least the corner
    // it turns about.
    const auto isTaken = [this](const Tile* tile) { return tile->Piece() && tile->Piece() != this; };
    for (const TurnedRect& turned : TurnsOf(*this, Direction(), turn)) {
        // IsOnBoard must be asked first: Tiles can hold null, which isTaken would dereference.
        if (!turned.IsOnBoard(controller) || std::ranges::any_of(turned.Tiles(controller), isTaken)) continue;
        // Undone while X and Y still name the old tile. ApplyTo changes them, so the tile is
        // looked up anew below.
        UndoApply(controller, controller.GetTile(X(), Y()));
        turned.ApplyTo(*this);
        SetDirection(turned.direction);
        controller.GetTile(X(), Y())->SetEntity(*this);
        return true;
    }
    return false;
}

}  // namespace board
