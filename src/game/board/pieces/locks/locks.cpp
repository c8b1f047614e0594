/*
 * Keeps neighbouring locks of one kind drawn as a single shape by storing in each whether its rim
 * side is open. When one breaks, OnDestroyEntity calls UpdateSprite, which notes the kind in
 * StaleLockSprites and starts a task that refreshes that kind a frame later. The blocker lock also
 * ignores hits from the frame and the blast that brought it.
 */
#include "game/board/pieces/locks/locks.h"

#include "board/model/controller/play_game_controller.h"
#include "engine/core/tasks/waits.h"

#include <memory>
#include <set>

namespace game {

using namespace board;

namespace {

// The kinds that wait to be drawn again.
struct StaleLockSprites final : PlayRegistry {
    // A copy draws nothing.
    std::unique_ptr<PlayRegistry> Clone(BoardCopy&) const override {
        return std::make_unique<StaleLockSprites>();
    }

    std::set<EntityIndex> kinds;
};

}  // namespace

PassableLock::PassableLock(EntityIndex index, int durability, Direction edgeSide)
    : Lock(index, durability), edgeSide(edgeSide) {
    Answer(Rule::CanMove, false);
    Answer({Rule::PreventMatch, Rule::PreventShuffle, Rule::ReactsToDestruction}, true);
}

bool PassableLock::OnDestroyEntity(PlayGameController& controller, Tile&, Tile&, Entity& destroyedEntity) {
    if (destroyedEntity.Index() == Index()) UpdateSprite(controller, Index());
    return false;
}

void PassableLock::UpdateSprite(PlayGameController& controller, EntityIndex kind) {
    // The insertion succeeds for the first request alone: if ten locks of a kind break in one
    // frame, one task starts. Without a view the kind isn't even noted.
    if (controller.View() && controller.Registry<StaleLockSprites>().kinds.insert(kind).second)
        controller.Start(UpdateSpriteAsync(controller, kind));
}

engine::Task<> PassableLock::UpdateSpriteAsync(PlayGameController& controller, EntityIndex kind) {
    co_await engine::NextFrame(controller.CancellationToken());
    // Erased before the tiles are read, so that a lock breaking from now on can ask for another
    // pass.
    controller.Registry<StaleLockSprites>().kinds.erase(kind);
    // All edges first: a lock is drawn by those of its neighbours too.
    for (Tile* tile : controller.PlayingTiles()) {
        if (Entity* const lock = tile->GetEntity(kind)) lock->OnCreateAfterLoad(controller, *tile);
    }
    for (Tile* tile : controller.PlayingTiles()) {
        if (Entity* const lock = tile->GetEntity(kind)) controller.OnChangeEntity(*tile, *lock);
    }
}

void PassableLock::CheckEdge(const Tile& tile) {
    // The board's rim counts as an edge as well. Of three locks in a column with the edge side UP,
    // only the topmost has one.
    const Tile* const neighbour = tile.Neighbor(edgeSide);
    isEdge = !neighbour || !neighbour->HasEntity(Index());
}

CustomPassableBlockerLock::CustomPassableBlockerLock(int durability)
    : EntityKind(EntityIndex::PASSABLE_BLOCKER_LOCK, durability, Direction::UP) {
    SetSplashes(Splashes::MatchAndRainbow);
}

void CustomPassableBlockerLock::OnCreateInGame(PlayGameController& controller) {
    // Creation forgets the blast, so SetHitAbility must follow it.
    hitAbility = nullptr;
    createdFrame = controller.FrameCount();
}

HitResult CustomPassableBlockerLock::CheckHit(const IncomingHit& hit) {
    const bool isSpared =
        createdFrame == hit.controller.FrameCount() || (hitAbility && hit.ability == hitAbility);
    return isSpared ? HitResult::NONE : EntityKind::CheckHit(hit);
}

}  // namespace game
