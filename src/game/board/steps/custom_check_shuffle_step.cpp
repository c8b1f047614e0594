#include "game/board/steps/custom_check_shuffle_step.h"

#include "engine/core/frame_loop.h"
#include "game/board/setup/custom_play_game_controller.h"

#include <algorithm>

namespace game {
namespace {

bool IsAnythingMoving(board::PlayGameController& controller) {
    return std::ranges::any_of(controller.PlayingTiles(), [](const board::Tile* tile) {
        return std::ranges::any_of(tile->Entities(),
                                   [](const board::Entity* entity) { return entity->IsMoving(); });
    });
}

}  // namespace

engine::Task<board::StepResult> CustomCheckShuffleStep::Activate(board::PlayGameController& controller,
                                                                 bool) {
    const std::function<bool()> isAtRest = [&controller] { return !IsAnythingMoving(controller); };
    co_await engine::WaitUntil(isAtRest, controller.CancellationToken());
    if (!NeedsShuffle(controller)) co_return board::StepResult::FINISHED;
    CustomPlayGameController::From(controller).CountShuffle();
    co_return co_await Shuffle(controller);
}

}  // namespace game
