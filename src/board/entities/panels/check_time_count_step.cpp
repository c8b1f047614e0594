/*
 * Takes one off the count of the time bombs in play, and pushes the FAIL state when one is at 0
 * and the mission is not complete. While time is paused the counts stand still, but the check for
 * 0 still runs.
 */
#include "board/entities/panels/check_time_count_step.h"

#include "board/entities/specials/time_bomb_piece.h"
#include "board/model/controller/creator.h"
#include "board/model/controller/play_game_controller.h"

#include <algorithm>

namespace board {

bool CheckTimeCountStep::IsValidForStep(const Tile& tile) const {
    if (tile.HasEntity(EntityIndex::TIME_BOMB_PIECE)) return true;
    const Creator* const creator = tile.GetEntity<Creator>();
    return creator && std::ranges::any_of(creator->CreatorDetails(), [&](const CreatorDetail& detail) {
               return detail.entity->Index() == EntityIndex::TIME_BOMB_PIECE &&
                      creator->IsSelected(*detail.entity);
           });
}

engine::Task<StepResult> CheckTimeCountStep::Activate(PlayGameController& controller, bool timePaused) {
    const bool timeOver = CheckTimeOver(controller, timePaused);
    // Not GAME_OVER: that end is a forced one, and this one the player may continue from.
    if (timeOver && !controller.IsMissionCompleted()) controller.PushState(GameStateIndex::FAIL);
    co_return StepResult::FINISHED;
}

bool CheckTimeCountStep::CheckTimeOver(PlayGameController& controller, bool timePaused) {
    bool timeOver = false;
    for (Tile* tile : controller.PlayingTiles()) {
        if (!tile->Entities().Has(Trait::TimeBomb)) continue;
        TimeBombPiece* const bomb = tile->GetEntity<TimeBombPiece>();
        if (!bomb) continue;
        // A bomb flagged as created is spared once: at 3, it stays at 3 on this pass and goes to 2
        // on the next. The flag is cleared even while time is paused.
        if (!bomb->Created() && !timePaused) bomb->SetTimeCount(bomb->TimeCount() - 1);
        bomb->SetCreated(false);
        controller.OnChangeEntity(*tile, *bomb);
        // There is no early exit, since the bombs after this one must be counted down too.
        timeOver = timeOver || bomb->TimeCount() == 0;
    }
    return timeOver;
}

}  // namespace board
