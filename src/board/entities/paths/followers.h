#pragma once

#include "board/entities/durable.h"
#include "board/entities/matchable_piece.h"

namespace board {

// Earns moves during a turn, and spends them along its road afterwards (CheckFollowerStep).
class FollowerPiece : public EntityKind<FollowerPiece, EntityWithParameter<ZeroParameter>> {
public:
    // The moves that it has still to make.
    int HitCount() const { return hitCount; }
    void SetHitCount(int count) { hitCount = count; }
    // Only its own step moves it.
    bool CanMoveTemporary() const { return canMoveTemporary; }
    void SetCanMoveTemporary(bool can) { canMoveTemporary = can; }

protected:
    FollowerPiece(EntityIndex index, board::Layer layer);
    bool AnswerNow(Rule rule) const override { return rule == Rule::CanMove && canMoveTemporary; }

private:
    int hitCount = 0;
    bool canMoveTemporary = false;
};

// Earns a move with every hit.
class FollowerBlockerPiece : public EntityKind<FollowerBlockerPiece, Hittable<FollowerPiece>> {
public:
    FollowerBlockerPiece() : EntityKind(EntityIndex::FOLLOWER_BLOCKER_PIECE, Layer::FOLLOWER) {
        SetSplashes(Splashes::MatchAndRainbow);
    }

protected:
    HitResult CheckHit(const IncomingHit& hit) override;
};

// Earns a move with every sender that is destroyed.
class FollowerReceiverPiece : public EntityKind<FollowerReceiverPiece, FollowerPiece> {
public:
    FollowerReceiverPiece() : EntityKind(EntityIndex::FOLLOWER_RECEIVER_PIECE, Layer::PIECE) {
        Answer(Rule::ReactsToDestruction, true);
    }

    bool OnDestroyEntity(PlayGameController& controller, Tile& parentTile, Tile& destroyedEntityTile,
                         Entity& destroyedEntity) override;
};

class FollowerSenderPiece : public EntityKind<FollowerSenderPiece, MatchablePiece<>> {
public:
    explicit FollowerSenderPiece(ColorIndex color) : EntityKind(EntityIndex::FOLLOWER_SENDER_PIECE, color) {}
};

// Where a follower leaves the board, together with it.
class FollowerGoal : public EntityKind<FollowerGoal, EntityWithParameter<ZeroParameter>> {
public:
    explicit FollowerGoal(int displayType = 0);

    HitResult Hit(PlayGameController& controller, Tile& parentTile, HitType hitType,
                  board::Ability* hitAbility) override;
};

}  // namespace board
