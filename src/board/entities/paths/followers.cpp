/*
 * Counts the moves that followers earn and decides when a goal gives way to a hit. Blockers earn
 * by being hit and receivers by the destruction of senders; both add to the one counter in
 * FollowerPiece.
 */
#include "board/entities/paths/followers.h"

#include "board/abilities/ability.h"
#include "board/model/grid/tile.h"

namespace board {

FollowerPiece::FollowerPiece(EntityIndex index, board::Layer layer) : EntityKind(index, layer) {
    Answer(Rule::CanPlacePiece, false);
    Answer({Rule::PreventMatch, Rule::PreventSpread}, true);
    // The answer comes from AnswerNow, so the piece can move just while canMoveTemporary is set.
    AnswerByState(Rule::CanMove);
}

HitResult FollowerBlockerPiece::CheckHit(const IncomingHit& hit) {
    if (!IsReady()) return HitResult::PREVENT;
    // A direction clear passes without earning a move.
    if (hit.ability && hit.ability->IsDirectionClear()) return HitResult::NONE;
    SetHitCount(HitCount() + 1);
    return {.Changed = true, .Destroyed = false, .PreventHit = true};
}

bool FollowerReceiverPiece::OnDestroyEntity(PlayGameController&, Tile&, Tile&, Entity& destroyedEntity) {
    // The sender's colour plays no part.
    if (destroyedEntity.Index() == EntityIndex::FOLLOWER_SENDER_PIECE) SetHitCount(HitCount() + 1);
    return false;
}

FollowerGoal::FollowerGoal(int displayType) : EntityKind(EntityIndex::FOLLOWER_GOAL, Layer::PANEL) {
    SetDisplayType(displayType);
    Answer({Rule::CanMove, Rule::CanPlacePiece}, false);
    Answer({Rule::PreventMatch, Rule::PreventSpread, Rule::PreventSplashHit, Rule::IsExcludePiece}, true);
}

HitResult FollowerGoal::Hit(PlayGameController&, Tile& parentTile, HitType, board::Ability*) {
    // The goal needs a TREASURE_GOAL layer on its own tile, which must be unlocked; the kind of
    // hit doesn't matter.
    if (MatchState() != MatchState::READY || parentTile.IsLocked() ||
        !parentTile.HasLayer(Layer::TREASURE_GOAL)) {
        return HitResult::NONE;
    }
    return {.Changed = true, .Destroyed = true, .PreventHit = false};
}

}  // namespace board
