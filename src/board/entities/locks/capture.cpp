/*
 * Defines locks that wear down under hits and the captured piece that goes once no lock is left on
 * its tile. The locks set rules that hold the tile, while CapturePiece checks in Validate whether
 * one still covers it.
 */
#include "board/entities/locks/capture.h"

#include "board/model/controller/play_game_controller.h"

namespace board {

AbstractCaptureLock::AbstractCaptureLock(EntityIndex index, int durability) : Lock(index, durability) {
    Answer(Rule::CanPlacePiece, false);
    Answer({Rule::PreventMatch, Rule::PreventShuffle, Rule::PreventSpread}, true);
}

HitResult AbstractCaptureLock::SplashHit(PlayGameController& controller, Tile&, HitType hitType, Entity*,
                                         Tile& parentTile, board::Ability* hitAbility) {
    // Goes to CheckHit whatever the hit type, with the lock's own tile rather than the one the
    // splash came from.
    return CheckHit({controller, parentTile, hitType, hitAbility});
}

CaptureLock::CaptureLock(int durability) : EntityKind(EntityIndex::CAPTURE_LOCK, durability) {
    Answer(Rule::CanMove, false);
    Answer(Rule::PreventMove, true);
}

HitResult CaptureLock::CheckHit(const IncomingHit& hit) {
    // An INFINITE hit skips both tests. Others take at most one point per frame: at durability 3,
    // a second hit in the same frame leaves 2.
    if (hit.type != HitType::INFINITE) {
        if (!IsReady()) return HitResult::PREVENT;
        if (hitFrame == hit.controller.FrameCount()) return HitResult::NONE;
    }
    const HitResult result = Wear();
    // Noted only when a point was taken, so a hit without effect does not block a later one in
    // this frame.
    if (result.Changed) hitFrame = hit.controller.FrameCount();
    return result;
}

MovableCaptureLock::MovableCaptureLock(int durability)
    : EntityKind(EntityIndex::MOVABLE_CAPTURE_LOCK, durability) {
    Answer(Rule::PreventSwap, true);
}

CapturePiece::CapturePiece() : EntityKind(EntityIndex::CAPTURE_PIECE) {
    Answer({Rule::PreventMatch, Rule::ReactsToDestruction}, true);
}

bool CapturePiece::NeedDestroy(const Tile& parentTile) const {
    // Either kind of lock keeps the piece, and one that is no longer on this tile is not destroyed
    // through it.
    return parentTile.HasEntity(*this) && !parentTile.HasEntity(EntityIndex::CAPTURE_LOCK) &&
           !parentTile.HasEntity(EntityIndex::MOVABLE_CAPTURE_LOCK);
}

void CapturePiece::Validate(Tile& tile, PlayGameController&) {
    if (NeedDestroy(tile)) tile.DestroyEntity(this);
}

}  // namespace board
