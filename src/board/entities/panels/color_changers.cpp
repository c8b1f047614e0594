/*
 * Recolours pieces between moves, both those on a colour panel and those that change by
 * themselves. The two steps do nothing while time is paused; otherwise they paint in a loop
 * through PaintPiece and then wait for the view to show the changes.
 */
#include "board/entities/panels/color_changers.h"

#include "board/model/controller/play_game_controller.h"
#include "board/model/controller/then.h"

namespace board {
namespace {

// ALL draws a colour.
engine::Task<> PaintPiece(PlayGameController& controller, Tile& tile, ColorIndex color) {
    // The tile must hold a piece that is an IColor; neither is checked here.
    Entity& piece = *tile.Piece();
    piece.As<IColor>()->SetColor(color == ColorIndex::ALL ? controller.CalculateRandomColor() : color);
    tile.SetChecked(true);
    // Not a coroutine: the colour is already set when this returns, and the task covers only the
    // view's part.
    return controller.View() ? controller.View()->OnChangeColor(tile, piece) : engine::Task<>();
}

}  // namespace

bool CheckChangeColorStep::IsValidForStep(const Tile& tile) const {
    return tile.HasEntity(EntityIndex::CHANGE_COLOR_PANEL);
}

engine::Task<StepResult> CheckChangeColorStep::Activate(PlayGameController& controller, bool timePaused) {
    if (timePaused) co_return StepResult::FINISHED;
    TaskGroup changes;
    for (Tile* tile : ValidTiles(controller.Tiles())) {
        const IColor* const piece = tile->Piece() ? tile->Piece()->As<IColor>() : nullptr;
        // A piece without colour is left so; painting would give it one.
        if (!piece || piece->Color() == ColorIndex::NO_COLOR) continue;
        changes.Add(
            PaintPiece(controller, *tile, tile->GetEntity(EntityIndex::CHANGE_COLOR_PANEL)->GetColor()));
    }
    co_await changes.End();
    co_return StepResult::FINISHED;
}

bool CheckPlumethStep::IsValidForStep(const Tile& tile) const {
    return tile.HasEntity(EntityIndex::PLUMETH_PIECE);
}

engine::Task<StepResult> CheckPlumethStep::Activate(PlayGameController& controller, bool timePaused) {
    if (timePaused) co_return StepResult::FINISHED;
    TaskGroup changes;
    for (Tile* tile : ValidTiles(controller.PlayingTiles()))
        changes.Add(PaintPiece(controller, *tile, ColorIndex::ALL));
    co_await changes.End();
    co_return StepResult::FINISHED;
}

}  // namespace board
