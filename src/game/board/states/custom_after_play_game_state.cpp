/*
 * Puts off the base state's entry until the input lock is open. OnEnterState only stores the
 * parameter and calls Update, which enters the base state in the first call that finds no lock and
 * from then on passes through to the base update. While waitingToBegin is filled, the base has not
 * been entered for this turn.
 */
#include "game/board/states/custom_after_play_game_state.h"

#include "game/board/setup/custom_play_game_controller.h"
#include "game/board/states/custom_ready_game_state.h"

#include <utility>

namespace game {

CustomAfterPlayGameState& CustomAfterPlayGameState::Of(board::PlayGameController& controller) {
    return static_cast<CustomAfterPlayGameState&>(*controller.State(board::GameStateIndex::AFTER_PLAY));
}

void CustomAfterPlayGameState::OnEnterState(board::PlayGameController& controller, board::StateParam param) {
    const auto* const afterPlay = std::get_if<board::AfterPlayParam>(&param);
    // A parameter of another kind becomes a default one, so the optional is filled in either case
    // and the entry is not skipped.
    waitingToBegin = afterPlay ? *afterPlay : board::AfterPlayParam{};
    Update(controller);
}

void CustomAfterPlayGameState::Update(board::PlayGameController& controller) {
    if (!waitingToBegin) {
        AfterPlayGameState::Update(controller);
    } else if (!CustomPlayGameController::From(controller).IsLockedInput()) {
        // Emptied before the base runs, so a nested Update cannot enter a second time.
        AfterPlayGameState::OnEnterState(controller, *std::exchange(waitingToBegin, std::nullopt));
    }
}

void CustomAfterPlayGameState::HandleUserInput(board::PlayGameController& controller,
                                               std::span<board::Tile* const> tiles) {
    if (CustomPlayGameController::From(controller).IsLockedInput() || tiles.size() != 1) return;
    auto* const ready = static_cast<CustomReadyGameState*>(controller.State(board::GameStateIndex::READY));
    ready->HoldTap(*tiles[0]);
}

void CustomAfterPlayGameState::Dispose() {
    waitingToBegin.reset();
    AfterPlayGameState::Dispose();
}

void CustomAfterPlayGameState::TakeOver(const board::GameState& other) {
    AfterPlayGameState::TakeOver(other);
    // A pending entry is carried over too, so the new state still begins.
    waitingToBegin = static_cast<const CustomAfterPlayGameState&>(other).waitingToBegin;
}

}  // namespace game
