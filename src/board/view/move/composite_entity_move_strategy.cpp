/*
 * Passes each operation to the components, in the order of their list, and then to the inner
 * strategy. BeforeGameUpdate has a second round of components after the strategy. What is returned
 * comes from the strategy alone.
 */
#include "board/view/move/composite_entity_move_strategy.h"

namespace board {

void CompositeEntityMoveStrategy::OnCreate(EntityView& parent, Tile* tile) {
    for (const auto& component : components)
        component->OnCreate(parent, tile);
    strategy->OnCreate(parent, tile);
}

void CompositeEntityMoveStrategy::OnDestroy() {
    // This can come twice for one view, so a component must bear being signed off again.
    for (const auto& component : components)
        component->OnDestroy();
    strategy->OnDestroy();
}

void CompositeEntityMoveStrategy::BeforeGameUpdate(PlayGameView& playView, TileView& tileView) {
    for (const auto& component : components)
        component->OnWillBeforeGameUpdate(playView, tileView);
    strategy->BeforeGameUpdate(playView, tileView);
    // By now the strategy has moved the view, so a component can see FINISHED in the very frame of
    // the arrival.
    for (const auto& component : components)
        component->OnDidBeforeGameUpdate(playView, tileView);
}

void CompositeEntityMoveStrategy::AfterGameUpdate(PlayGameView& playView, TileView& tileView) {
    // Must stay ahead of the strategy, which may clear state, reason and direction here, as
    // SpeedEntityMoveStrategy does; the bounce reads all three.
    for (const auto& component : components)
        component->AfterGameUpdate(playView, tileView);
    strategy->AfterGameUpdate(playView, tileView);
}

engine::Task<> CompositeEntityMoveStrategy::Move(PlayGameView& playView, Tile& start, Tile& end,
                                                 board::MovingReason reason) {
    for (const auto& component : components)
        component->Move(start, end);
    return strategy->Move(playView, start, end, reason);
}

engine::Task<> CompositeEntityMoveStrategy::MoveWithDirection(engine::Vec2 direction,
                                                              board::MovingReason reason) {
    for (const auto& component : components)
        component->MoveWithDirection(direction, reason);
    return strategy->MoveWithDirection(direction, reason);
}

engine::Task<> CompositeEntityMoveStrategy::Conveyor(PlayGameView& playView, Tile& start, Tile& end) {
    for (const auto& component : components)
        component->Conveyor(start, end);
    return strategy->Conveyor(playView, start, end);
}

}  // namespace board
