#pragma once

#include "board/entities/blockers/blocker.h"
#include "board/entities/turn_change_step.h"

namespace board {

enum class RegenerateType { RegenerateByOne = 0, RegenerateAll = 1 };

// Heals after a turn in which it was left alone, up to the durability that its template has.
class RegenerateBlockerPiece : public EntityKind<RegenerateBlockerPiece, DurableBlocker<>>,
                               public IChangeEveryTurnEntity {
public:
    RegenerateBlockerPiece(board::RegenerateType regenerateType, int durability);

    board::RegenerateType RegenerateType() const { return regenerateType; }
    int MaxDurability() const { return maxDurability; }
    // It was hit since the last turn.
    bool IsDamaged() const { return isDamaged; }
    void SetDurability(int durability) override;

    bool OnChangeTurn(PlayGameController&) override { return Regenerate(); }
    // True when the durability has changed.
    virtual bool Regenerate();
    IChangeEveryTurnEntity* AsChangeEveryTurn() override { return this; }

protected:
    HitResult CheckHit(const IncomingHit& hit) override;

private:
    board::RegenerateType regenerateType;
    int maxDurability;
    bool isDamaged = false;
};

// Takes hits in every second turn only.
class MovableTurnInvincibleBlockerPiece
    : public EntityKind<MovableTurnInvincibleBlockerPiece, DurableBlocker<DurabilityAndActiveParameter>>,
      public ITurnInvincible,
      public IChangeEveryTurnEntity {
public:
    MovableTurnInvincibleBlockerPiece(bool isInvincibleOnSpawn, int durability);

    bool IsInvincible() const override { return parameter && parameter->isActive; }
    void SetIsInvincible(bool isInvincible);

    bool CanSplashHitByHitType(HitType hitType) const override;
    bool OnChangeTurn(PlayGameController& controller) override;
    ITurnInvincible* AsTurnInvincible() override { return this; }
    IChangeEveryTurnEntity* AsChangeEveryTurn() override { return this; }

protected:
    HitResult CheckHit(const IncomingHit& hit) override;
};

// Falls after one hit and stays put after the next.
class HitReactionMobilityChangeableBlockerPiece
    : public EntityKind<HitReactionMobilityChangeableBlockerPiece,
                        DurableBlocker<DurabilityAndActiveParameter>> {
public:
    HitReactionMobilityChangeableBlockerPiece(bool isMovableWhenSpawn, int durability);

    bool IsMovable() const { return parameter && parameter->isActive; }
    void SetIsMovable(bool isMovable);

protected:
    HitResult CheckHit(const IncomingHit& hit) override;
    bool AnswerNow(Rule) const override { return IsMovable(); }
};

using CheckRegenerateStep = CheckTurnChangeStep<RegenerateBlockerPiece>;
using CheckInvincibleChangeStep = CheckTurnChangeStep<MovableTurnInvincibleBlockerPiece>;

}  // namespace board
