#pragma once

#include "board/entities/blockers/blocker.h"
#include "board/entities/locks/covers.h"

namespace board {

// Stays where it is. Matches beside it wear it down, and so does every hit.
class FixedBlockerPiece : public EntityKind<FixedBlockerPiece, DurableBlocker<>> {
public:
    explicit FixedBlockerPiece(int durability);
};

// Stays where it is, and only direct hits count.
class FixedSpecialBlockerPiece : public EntityKind<FixedSpecialBlockerPiece, DurableBlocker<>> {
public:
    explicit FixedSpecialBlockerPiece(int durability);
};

// Only direct hits count, until its last layer breaks from anything next door.
class MixedBlockerPiece : public EntityKind<MixedBlockerPiece, DurableBlocker<>> {
public:
    explicit MixedBlockerPiece(int durability);

    bool CanSplashHitByHitType(HitType) const override { return Durability() <= 1; }
};

// Falls, and lets its hits through to what lies below.
class MovableBlockerPiece : public EntityKind<MovableBlockerPiece, DurableBlocker<>> {
public:
    MovableBlockerPiece(int durability, bool canSplashRainbow);
};

// The same, but only direct hits count.
class MovableSpecialBlockerPiece : public EntityKind<MovableSpecialBlockerPiece, DurableBlocker<>> {
public:
    explicit MovableSpecialBlockerPiece(int durability);

    virtual int DurabilityMax() const { return 1; }
    void SetDurability(int durability) override;
};

// Keeps its tile free of pieces, which fall through it.
class PassThroughBlocker : public EntityKind<PassThroughBlocker, DurableLayer> {
public:
    explicit PassThroughBlocker(int durability);

    void UndoApply(GameController& controller, Tile* tile) override;
};

// Counts every hit and never goes.
class PermanentBlockerPiece : public EntityKind<PermanentBlockerPiece, BlockerPiece<ZeroParameter>> {
public:
    PermanentBlockerPiece();

protected:
    HitResult CheckHit(const IncomingHit& hit) override;
};

// Takes as many hits as the missions that count it ask for. With the last one go all others that no mission
// needs any more.
class HitMissionBlockerPiece : public EntityKind<HitMissionBlockerPiece, BlockerPiece<ZeroParameter>> {
public:
    HitMissionBlockerPiece();

protected:
    HitResult CheckHit(const IncomingHit& hit) override;
};

}  // namespace board
