/*
 * Limits what a tile shows to the camera's view and tells whether a growing piece may enter it or
 * its special piece may merge.
 */
#include "game/board/pieces/custom_tile.h"

#include "board/model/controller/game_controller.h"
#include "game/board/pieces/glintberry.h"

#include <algorithm>

namespace game {

using board::Rule;

bool CustomTile::IsInsideCamera() const {
    return Controller().IsInsideCurrentCamera(*this);
}

bool CustomTile::CanShow(board::DrawMode mode) const {
    return Tile::CanShow(mode) && IsInsideCamera();
}

bool CustomTile::CanGrow() const {
    // One entity that answers PreventGrow, or one that lacks CanGrow, is enough to refuse. An
    // empty tile has neither.
    return Visible() && !IsLocked() && !HasCreator() && !Entities().Any(Rule::PreventGrow) &&
           Entities().All(Rule::CanGrow);
}

bool CustomTile::CanMerge() const {
    return Tile::CanMerge() && !HasPreventMatchOrMoveEntity() &&
           std::ranges::any_of(AdjacentTiles(), [](const Tile* adjacent) {
               return !adjacent->HasPreventMatchOrMoveEntity() && Glintberry::HasSpecialPiece(*adjacent);
           });
}

}  // namespace game
