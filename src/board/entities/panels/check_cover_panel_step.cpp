/*
 * Puts covers on cubes that stand on a cover-making panel, then waits for their appearance in the
 * view. The covers are set on the board inside the loop, so a game without a view gets them as
 * well.
 */
#include "board/entities/panels/check_cover_panel_step.h"

#include "board/model/controller/play_game_controller.h"
#include "board/model/controller/then.h"

namespace board {

bool CheckCoverPanelStep::IsValidForStep(const Tile& tile) const {
    return tile.HasEntity(EntityIndex::DURABLE_COVER) ||
           tile.HasEntity(EntityIndex::MAKE_DURABLE_COVER_PANEL);
}

bool CheckCoverPanelStep::CanMakeCover(const Tile& tile) const {
    return tile.HasEntity(EntityIndex::NORMAL_PIECE);
}

engine::Task<StepResult> CheckCoverPanelStep::Activate(PlayGameController& controller, bool timePaused) {
    if (timePaused) co_return StepResult::FINISHED;
    TaskGroup appearing;
    for (Tile* tile : controller.GetTilesByEntityIndex(EntityIndex::MAKE_DURABLE_COVER_PANEL)) {
        const bool hasColoredPiece = tile->Piece() && tile->Piece()->Has(Trait::Color);
        // An existing cover keeps the panel from laying a second one.
        if (!hasColoredPiece || tile->HasEntity(EntityIndex::DURABLE_COVER) || !CanMakeCover(*tile)) continue;
        Entity* const cover = controller.CreateNeededEntity(EntityIndex::DURABLE_COVER);
        // Ends the loop, not the step: covers laid so far are still waited for.
        if (!cover) break;
        tile->SetEntity(*cover);
        if (IPlayGameView* const view = controller.View())
            appearing.Add(view->OnMakeEntity(*tile, *cover, MakeEntityReason::MAKE_COVER));
    }
    co_await appearing.End();
    co_return StepResult::FINISHED;
}

}  // namespace board
