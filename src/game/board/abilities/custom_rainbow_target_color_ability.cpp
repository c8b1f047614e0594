/*
 * Runs the framework's colour-clearing rainbow under an input lock and narrows the tiles it may
 * affect.
 */
#include "game/board/abilities/custom_rainbow_target_color_ability.h"

#include "game/board/pieces/glintberry.h"
#include "game/board/setup/custom_play_game_controller.h"

namespace game {

using namespace board;

engine::Task<> CustomRainbowTargetColorAbility::Run(PlayGameController& controller,
                                                    std::span<Tile* const> targets) {
    // Sits in this coroutine's frame, so input stays locked until the awaited base run has ended.
    const InputLock inputLock(controller);
    co_await RainbowTargetColorAbility::Run(controller, targets);
}

bool CustomRainbowTargetColorAbility::CanAffectTile(const Tile& tile) const {
    return tile.Piece() && tile.Piece()->Has(Trait::NormalPiece) && !Glintberry::CheckEntity(tile) &&
           !tile.IsLockedRainbow();
}

}  // namespace game
