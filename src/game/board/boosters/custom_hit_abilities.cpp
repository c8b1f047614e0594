/*
 * Lets the one-tile hit strike a tile without a creator that holds a piece or passes
 * Glintberry::CheckEntity; CanFireFrom is asked before targets[0] is read.
 */
#include "game/board/boosters/custom_hit_abilities.h"

#include "game/board/pieces/glintberry.h"

namespace game {

bool CustomHitOneTileAbility::CanUseAbility(board::PlayGameController& controller,
                                            std::span<board::Tile* const> targets) {
    if (!CanFireFrom(controller, targets) || targets[0]->HasCreator()) return false;
    return targets[0]->Piece() || Glintberry::CheckEntity(*targets[0]);
}

}  // namespace game
