#pragma once

#include "board/view/move/speed_entity_move_strategy.h"
#include "engine/core/tasks/completion_source.h"

#include <optional>

namespace board {

// The board waits for each move until the view has arrived, has gone or is sent on. What nobody would see
// takes no time.
class WaitEntityMoveStrategy final : public SpeedEntityMoveStrategy {
public:
    using SpeedEntityMoveStrategy::SpeedEntityMoveStrategy;

    void OnDestroy() override;
    void BeforeGameUpdate(PlayGameView& playView, TileView& tileView) override;
    engine::Task<> Move(PlayGameView& playView, Tile& start, Tile& end,
                        board::MovingReason newReason) override;
    engine::Task<> MoveWithDirection(engine::Vec2 direction, board::MovingReason newReason) override;
    engine::Task<> Conveyor(PlayGameView& playView, Tile& start, Tile& end) override;

private:
    struct Over {};
    using Source = engine::CompletionSource<Over>;

    // In place of the wait so far, which ends.
    engine::Task<> CreateMyTask(engine::Task<> move);
    void CompleteMyTask();
    static engine::Task<> Await(engine::Task<> move, Source source);

    std::optional<Source> waitMoveTask;
};

}  // namespace board
