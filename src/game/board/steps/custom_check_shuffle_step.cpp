#include "game/board/steps/custom_check_shuffle_step.h"

#include "engine/core/frame_loop.h"
#include "game/board/setup/automated_run.h"
#include "game/board/setup/custom_play_game_controller.h"
#include "game/board/steps/board_waits.h"

namespace game {

engine::Task<board::StepResult> CustomCheckShuffleStep::Activate(board::PlayGameController& controller,
                                                                 bool) {
    // On a clock that runs faster or slower, effects and falls no longer end in their usual order.
    const bool isOffPace = engine::FrameLoop::HasCurrent() && engine::FrameLoop::Current().TimeScale() != 1;
    const bool waitsForAll = isOffPace || AutomatedRun::Instance().isSolverActive;
    engine::Task<> atRest =
        waitsForAll ? Glintberry::SolverAsync(controller) : WaitForPiecesToRest(controller);
    co_await atRest;
    if (!NeedsShuffle(controller)) co_return board::StepResult::UNCHANGED;
    CustomPlayGameController::From(controller).CountShuffle();
    co_return co_await Shuffle(controller);
}

}  // namespace game
