/*
 * Sets a moved view to the origin of its parent at full size and keeps the end tile, which the
 * next BeforeGameUpdate marks as checked.
 */
#include "board/view/move/teleport_entity_move_strategy.h"

#include "board/view/entity_view.h"

#include <utility>

namespace board {

void TeleportEntityMoveStrategy::OnCreate(EntityView& newParent, Tile*) {
    parent = &newParent;
    state = MovingState::READY;
}

void TeleportEntityMoveStrategy::OnDestroy() {
    state = MovingState::DESTROYED;
    teleportedTile = nullptr;
}

void TeleportEntityMoveStrategy::BeforeGameUpdate(PlayGameView&, TileView&) {
    // Cleared as it is read, so the tile is marked once; of several teleports before that, the
    // last counts.
    if (Tile* const tile = std::exchange(teleportedTile, nullptr)) tile->SetChecked(true);
}

engine::Task<> TeleportEntityMoveStrategy::Teleport(Tile* end) {
    teleportedTile = end;
    parent->Object().SetLocalPosition({});
    parent->Object().SetLocalScale(1);
    return {};
}

}  // namespace board
