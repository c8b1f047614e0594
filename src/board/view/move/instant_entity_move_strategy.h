#pragma once

#include "board/view/move/speed_entity_move_strategy.h"

namespace board {

// For pieces that fall in columns: none overtakes the one below it, and the board knows that the piece is on
// its way.
class InstantEntityMoveStrategy : public SpeedEntityMoveStrategy {
public:
    using SpeedEntityMoveStrategy::SpeedEntityMoveStrategy;

    void BeforeGameUpdate(PlayGameView& playView, TileView& tileView) override;
    void AfterGameUpdate(PlayGameView& playView, TileView& tileView) override;
    engine::Task<> Move(PlayGameView& playView, Tile& start, Tile& end,
                        board::MovingReason newReason) override;

protected:
    float LimitStep(PlayGameView& playView, TileView& tileView, float step) const override;
};

}  // namespace board
