/*
 * Starts a turn with no tap or with the one held since the last turn. A fresh entry drops a held
 * tap, while a restore replays it through HandleUserInput, where the input lock can still reject
 * it. Both forget the fly-away targets.
 */
#include "game/board/states/custom_ready_game_state.h"

#include "game/board/abilities/custom_dynamic_fly_away_attack_strategy.h"
#include "game/board/setup/custom_play_game_controller.h"

#include <utility>

namespace game {

void CustomReadyGameState::OnEnterState(board::PlayGameController& controller, board::StateParam param) {
    ReadyGameState::OnEnterState(controller, std::move(param));
    SetOnSwapOfMerge(false);
    heldTap = nullptr;
    ForgetFlyAwayTargets(controller);
}

void CustomReadyGameState::OnRestoreState(board::PlayGameController& controller,
                                          board::GameStateIndex previousStateIndex, board::StateParam param) {
    ForgetFlyAwayTargets(controller);
    ReadyGameState::OnRestoreState(controller, previousStateIndex, std::move(param));
    // The base restore may already have moved on to another state; the tap then stays held for a
    // later restore.
    if (controller.GetCurrentStateIndex() != board::GameStateIndex::READY) return;
    if (board::Tile* const tile = std::exchange(heldTap, nullptr)) {
        HandleUserInput(controller, tile->AsSpan());
    }
}

void CustomReadyGameState::HandleUserInput(board::PlayGameController& controller,
                                           std::span<board::Tile* const> tiles) {
    if (CustomPlayGameController::From(controller).IsLockedInput()) return;
    ReadyGameState::HandleUserInput(controller, tiles);
}

}  // namespace game
