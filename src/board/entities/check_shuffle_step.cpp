/*
 * Checks whether the part of the board under the current camera still offers a move, and shuffles
 * if it does not.
 */
#include "board/entities/check_shuffle_step.h"

#include "board/model/controller/play_game_controller.h"
#include "board/model/rules/interaction_helper.h"
#include "board/model/rules/shuffle.h"

namespace board {

engine::Task<StepResult> CheckShuffleStep::Activate(PlayGameController& controller, bool) {
    if (!NeedsShuffle(controller)) co_return StepResult::UNCHANGED;
    co_return co_await Shuffle(controller);
}

bool CheckShuffleStep::NeedsShuffle(PlayGameController& controller) {
    // Finished missions need no further move, so the board is not even searched then.
    return !controller.IsMissionCompleted() &&
           !InteractionHelper::IsInteractable(controller, controller.CreateCurrentCameraBoardArea());
}

engine::Task<StepResult> CheckShuffleStep::Shuffle(PlayGameController& controller) {
    // The controller is told before any piece moves.
    controller.OnShuffle();
    return ShuffleImplementation::Shuffle(controller, ShuffleReason::NO_MATCH, false);
}

}  // namespace board
