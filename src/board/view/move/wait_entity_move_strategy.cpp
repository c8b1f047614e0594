/*
 * Gives each visible move of SpeedEntityMoveStrategy a task that stays open until the view is
 * finished. CreateMyTask stores a completion source for it, which is completed by
 * BeforeGameUpdate, OnDestroy, a move that nobody sees or the next move. No more than one source
 * is stored at a time.
 */
#include "board/view/move/wait_entity_move_strategy.h"

#include "board/view/move/entity_move_utility.h"

#include <utility>

namespace board {

// Whoever waited goes on inside the call that ends the wait and may move the view again, so that comes last
// everywhere.

void WaitEntityMoveStrategy::OnDestroy() {
    SpeedEntityMoveStrategy::OnDestroy();
    CompleteMyTask();
}

void WaitEntityMoveStrategy::BeforeGameUpdate(PlayGameView& playView, TileView& tileView) {
    SpeedEntityMoveStrategy::BeforeGameUpdate(playView, tileView);
    // Read after the base class has had its turn, so that a finish reached there ends the wait at
    // once.
    if (MovingState() == MovingState::FINISHED) CompleteMyTask();
}

engine::Task<> WaitEntityMoveStrategy::Move(PlayGameView& playView, Tile& start, Tile& end,
                                            board::MovingReason newReason) {
    if (EntityMoveUtility::IsMovingVisible(playView, start, end, ParentEntityView()->DrawMode()))
        return CreateMyTask(SpeedEntityMoveStrategy::Move(playView, start, end, newReason));
    Arrive();
    ParentEntityView()->Object().SetLocalScale(1);
    CompleteMyTask();
    return {};
}

engine::Task<> WaitEntityMoveStrategy::MoveWithDirection(engine::Vec2 direction,
                                                         board::MovingReason newReason) {
    return CreateMyTask(SpeedEntityMoveStrategy::MoveWithDirection(direction, newReason));
}

engine::Task<> WaitEntityMoveStrategy::Conveyor(PlayGameView& playView, Tile& start, Tile& end) {
    return CreateMyTask(SpeedEntityMoveStrategy::Conveyor(playView, start, end));
}

engine::Task<> WaitEntityMoveStrategy::CreateMyTask(engine::Task<> move) {
    const Source source;
    // The new source is in place before the earlier waiter goes on, since that may start a further
    // move, which then finds and ends this one.
    if (std::optional<Source> earlier = std::exchange(waitMoveTask, source)) earlier->SetResult({});
    return Await(std::move(move), source);
}

void WaitEntityMoveStrategy::CompleteMyTask() {
    if (std::optional<Source> source = std::exchange(waitMoveTask, std::nullopt)) source->SetResult({});
}

engine::Task<> WaitEntityMoveStrategy::Await(engine::Task<> move, Source source) {
    co_await move;
    co_await source.Completion();
}

}  // namespace board
