/*
 * Waits for a move to settle and then hands over to the base class with a grow count of 1. The
 * overrides shape what the base works with: which destroyed entities it hears of, which tiles
 * qualify, and how the drawn tiles are overgrown one after the other.
 */
#include "game/board/steps/custom_check_grow_step.h"

#include "board/model/controller/play_game_controller.h"
#include "game/board/pieces/blockers/simple_blockers.h"
#include "game/board/steps/board_waits.h"

#include <vector>

namespace game {

using namespace board;

engine::Task<StepResult> CustomCheckGrowStep::Activate(PlayGameController& controller, bool timePaused) {
    // With no such piece on the board the step ends without the wait.
    if (controller.GetEntityCount(EntityIndex::GROW_PIECE) == 0) co_return StepResult::FINISHED;
    co_await WaitForMoveToSettle(controller);
    co_await ActivateForGrow(controller, timePaused, 1);
    co_return StepResult::FINISHED;
}

bool CustomCheckGrowStep::CheckLock(const Entity& entity) {
    return entity.Layer() == Layer::LOCK;
}

void CustomCheckGrowStep::OnDestroyEntity(Tile& tile, Entity& entity) {
    if (!CheckLock(entity)) CheckGrowStep::OnDestroyEntity(tile, entity);
}

engine::Task<> CustomCheckGrowStep::Grow(PlayGameController& controller, int growCount) {
    const std::vector<Tile*> chosen = Draw(controller, FindGrowTargets(controller), growCount);
    for (Tile* tile : chosen) {
        auto& piece = *CreateGrowPiece(controller)->As<CustomGrowPiece>();
        // The tile's present piece is passed on before GrowOn runs, while the tile still holds it.
        piece.SetOvergrown(tile->Piece());
        co_await GrowOn(controller, *tile, piece);
    }
}

bool CustomCheckGrowStep::CanCreateGrowPiece(Tile& tile) const {
    return !tile.HasEntity(EntityIndex::COLLECT_COLOR_LOCK) && CheckGrowStep::CanCreateGrowPiece(tile);
}

}  // namespace game
