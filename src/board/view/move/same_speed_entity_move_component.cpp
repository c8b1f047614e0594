/*
 * Keeps each component listed under its view's tile and carries one speed up a column, taken from
 * the lowest moving piece.
 */
#include "board/view/move/same_speed_entity_move_component.h"

namespace board {

void SameSpeedEntityMoveComponent::OnCreate(EntityView&, Tile* newTile) {
    StandOn(newTile);
}

void SameSpeedEntityMoveComponent::StandOn(Tile* newTile) {
    manager.RemoveStrategy(tile, *this);
    tile = newTile;
    manager.AddStrategy(tile, *this);
}

void SameSpeedEntityMoveComponentManager::UpdateSpeed(Tile& lowest) {
    constexpr float unknown = -1;
    VisitUpwards(lowest, unknown, [](const Components& components, float& speed) {
        // Tiles without a moving piece are passed over until a speed is found. Above a resting
        // piece, speeds of 3 and 5 become 3 and 3.
        if (speed == unknown) {
            const auto moving = std::ranges::find_if(
                components, [](const auto* component) { return component->Strategy().IsMoving(); });
            if (moving == components.end()) return;
            speed = (*moving)->Strategy().Speed();
        }
        for (SameSpeedEntityMoveComponent* component : components)
            component->Strategy().SetSpeed(speed);
    });
}

}  // namespace board
