#pragma once

#include "board/model/grid/tile.h"
#include "board/model/rules/same_match.h"

// What abilities, matches and boosters ask of a tile before they act on it.
namespace game::Glintberry {

// Something covers the tile: neither abilities nor new special pieces get at its piece.
inline bool CheckEntity(const board::Tile& tile) {
    using enum board::EntityIndex;
    return tile.HasEntity(SPECIAL_PASSABLE_BLOCKER_LOCK) || tile.HasEntity(COLLECT_COLOR_LOCK) ||
           tile.HasEntity(PASSABLE_BLOCKER_LOCK) || tile.HasEntity(ROLL_UP);
}

inline bool IsSpecialPiece(const board::Entity& entity) {
    using enum board::EntityIndex;
    const board::EntityIndex index = entity.Index();
    return index == LINE_PIECE || index == BOMB_PIECE || index == RAINBOW_PIECE || index == FLY_AWAY_PIECE;
}

inline bool HasSpecialPiece(const board::Tile& tile) {
    return tile.Piece() && IsSpecialPiece(*tile.Piece());
}

// Finds all colour groups anew, and has every piece drawn as a member of its own.
inline void CheckColorConnected(board::PlayGameController& controller) {
    board::SameMatchTraverseUtility::RefreshColorGroups(controller);
}

}  // namespace game::Glintberry
