#pragma once

#include "board/entities/blockers/blocker.h"

#include <utility>

namespace board {

// Spreads to its neighbours between two moves, see CheckGrowStep.
class GrowPiece : public EntityKind<GrowPiece, DurableBlocker<>> {
public:
    GrowPiece(int durability, int maxDurability);

    // As strong as the step may make it.
    int MaxDurability() const { return maxDurability; }
    void SetMaxDurability(int durability) { maxDurability = durability; }
    // True once after it was made in play: it sits out a turn before it spreads.
    bool TakeJustCreated() { return std::exchange(justCreated, false); }

    void OnCreateInGame(PlayGameController& controller) override;
    bool CanSplashHitByHitType(HitType hitType) const override;

    // From the game's template, with one layer. None, and an error, without such a template.
    static GrowPiece* Create(PlayGameController& controller);

protected:
    HitResult CheckHit(const IncomingHit& hit) override;

private:
    int maxDurability;
    bool justCreated = false;
    int64_t createdFrame = 0;
};

// Grow pieces spread from it for ever.
class GenerateGrowPiece : public EntityKind<GenerateGrowPiece, BlockerPiece<ZeroParameter>> {
public:
    GenerateGrowPiece();

protected:
    HitResult CheckHit(const IncomingHit&) override { return HitResult::NONE; }
};

// Falls, and turns into a grow piece where it breaks.
class MakeGrowPiece : public EntityKind<MakeGrowPiece, DurableBlocker<>> {
public:
    explicit MakeGrowPiece(int durability);

    // Every splash wears it, but none wears a lock that lies on it.
    HitResult SplashHit(PlayGameController& controller, Tile&, HitType hitType, Entity*, Tile& parentTile,
                        board::Ability* hitAbility) override {
        return CheckHit({controller, parentTile, hitType, hitAbility});
    }

protected:
    HitResult CheckHit(const IncomingHit& hit) override;
};

// A base for pieces that propagate. It has no rule of its own, and no parameter record until a level gives it
// one.
class PropagatePiece : public EntityKind<PropagatePiece, Piece<DurabilityParameter>>, public IDurability {
public:
    explicit PropagatePiece(EntityIndex index);

    // Its own, not the record's.
    int Durability() const override { return durability; }
    void SetDurability(int newDurability) override { durability = newDurability; }
    IDurability* AsDurability() override { return this; }

private:
    int durability = 0;
};

}  // namespace board
