#include "board/view/move/instant_entity_move_strategy.h"

#include "board/view/play_game_view.h"

#include <algorithm>

namespace board {

engine::Task<> InstantEntityMoveStrategy::Move(PlayGameView& playView, Tile& start, Tile& end,
                                               board::MovingReason newReason) {
    ParentEntityView()->Entity().SetIsMoving(true);
    return SpeedEntityMoveStrategy::Move(playView, start, end, newReason);
}

void InstantEntityMoveStrategy::BeforeGameUpdate(PlayGameView& playView, TileView& tileView) {
    SpeedEntityMoveStrategy::BeforeGameUpdate(playView, tileView);
    // Has the turn go on until it counts as landed, which is at the end of this frame.
    if (ParentEntityView()->Entity().IsMoving()) tileView.Tile().SetChecked(true);
}

void InstantEntityMoveStrategy::AfterGameUpdate(PlayGameView& playView, TileView& tileView) {
    if (MovingState() == MovingState::FINISHED) ParentEntityView()->Entity().SetIsMoving(false);
    SpeedEntityMoveStrategy::AfterGameUpdate(playView, tileView);
}

float InstantEntityMoveStrategy::LimitStep(PlayGameView& playView, TileView& tileView, float step) const {
    // A column can end in itself through a portal: where all wait for the next, none would go.
    if (MovingReason() != MovingReason::MOVE || tileView.Tile().EntrancePortal()) return step;
    float ahead = 0;
    for (const Tile* below : tileView.Tile().DropDirectionTiles()) {
        const TileView* const belowView = playView.GetTileView(*below);
        if (!belowView) continue;
        for (const EntityView* view : belowView->EntityViews())
            ahead = std::max(ahead, view->RemainingDistance());
    }
    return std::clamp(RemainingDistance() - ahead, 0.f, step);
}

}  // namespace board
