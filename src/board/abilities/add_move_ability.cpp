/*
 * Grants the moves whether or not there is a target; a target only adds marking the activated
 * tile.
 */
#include "board/abilities/add_move_ability.h"

#include "board/model/controller/play_game_controller.h"

namespace board {

engine::Task<> AddMoveAbility::Run(PlayGameController& controller, std::span<Tile* const> targets) {
    controller.AddAllowedMove(move);
    if (!targets.empty()) SetTileOnActivated(*targets[0]);
    return {};
}

}  // namespace board
