#pragma once

#include "board/entities/locks/locks.h"
#include "board/model/grid/piece.h"

namespace board {

// A lock that keeps a captive. Whatever happens next door wears it down.
class AbstractCaptureLock : public DurableLock {
public:
    HitResult SplashHit(PlayGameController& controller, Tile& caller, HitType hitType, Entity* hitEntity,
                        Tile& parentTile, board::Ability* hitAbility) override;

protected:
    AbstractCaptureLock(EntityIndex index, int durability);
};

// Stays where it is, and loses one point in a frame at most.
class CaptureLock : public EntityKind<CaptureLock, AbstractCaptureLock> {
public:
    explicit CaptureLock(int durability);

protected:
    HitResult CheckHit(const IncomingHit& hit) override;

private:
    int64_t hitFrame = 0;
};

// Falls with its captive.
class MovableCaptureLock : public EntityKind<MovableCaptureLock, AbstractCaptureLock> {
public:
    explicit MovableCaptureLock(int durability);
};

// The captive: nothing hits it, and it is collected as soon as no capture lock holds it.
class CapturePiece : public EntityKind<CapturePiece, Piece<ZeroParameter>>, public IValidateEntity {
public:
    CapturePiece();

    bool NeedDestroy(const Tile& parentTile) const;

    bool OnDestroyEntity(PlayGameController&, Tile& parentTile, Tile&, Entity&) override {
        return NeedDestroy(parentTile);
    }
    void Validate(Tile& tile, PlayGameController& controller) override;
    IValidateEntity* AsValidator() override { return this; }
};

}  // namespace board
