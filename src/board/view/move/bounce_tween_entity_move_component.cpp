/*
 * Adds up how far a view has moved and starts a bounce when its strategy reports the arrival.
 * OnDidBeforeGameUpdate passes the distance up the column, and AfterGameUpdate uses it and sets it
 * back to 0.
 */
#include "board/view/move/bounce_tween_entity_move_component.h"

#include "board/view/tile_view.h"

#include <cstdlib>

namespace board {

void BounceTweenEntityMoveComponent::OnCreate(EntityView& newParent, Tile* newTile) {
    parent = &newParent;
    moveDistance = 0;
    StandOn(newTile);
}

void BounceTweenEntityMoveComponent::OnDestroy() {
    StandOn(nullptr);
    StopBounce();
}

void BounceTweenEntityMoveComponent::Move(Tile& start, Tile& end) {
    StandOn(&end);
    StopBounce();
    // From (2,5) to (2,3) adds 2, and so does one diagonal step, as 1 + 1.
    moveDistance += std::abs(start.X() - end.X()) + std::abs(start.Y() - end.Y());
}

void BounceTweenEntityMoveComponent::Conveyor(Tile&, Tile& end) {
    StandOn(&end);
    StopBounce();
}

void BounceTweenEntityMoveComponent::OnDidBeforeGameUpdate(PlayGameView&, TileView& tileView) {
    // The way through a portal is no fall.
    if (strategy.MovingState() == MovingState::PORTAL_OUT) moveDistance = 1;
    if (strategy.MovingState() == MovingState::FINISHED)
        manager.SendMoveDistance(moveDistance, tileView.Tile());
}

void BounceTweenEntityMoveComponent::AfterGameUpdate(PlayGameView& playView, TileView&) {
    if (strategy.MovingState() != MovingState::FINISHED) return;
    StopBounce();
    if (strategy.MovingReason() != MovingReason::MOVE) return;
    CreateBounceTween(*parent, playView, strategy.OutDirection());
    moveDistance = 0;
}

void BounceTweenEntityMoveComponent::StandOn(Tile* newTile) {
    // The manager finds the component by its tile, so it must leave the old list before `tile`
    // changes. With null it just signs off.
    manager.RemoveStrategy(tile, *this);
    tile = newTile;
    manager.AddStrategy(tile, *this);
}

void BounceTweenEntityMoveComponentManager::SendMoveDistance(int moveDistance, Tile& tile) {
    // The carried 0 is unused. Sending 2 leaves a component with 4 as it is and raises one with 1.
    VisitUpwards(tile, 0, [moveDistance](const Components& components, float&) {
        for (BounceTweenEntityMoveComponent* component : components)
            component->SendMoveDistance(moveDistance);
    });
}

}  // namespace board
