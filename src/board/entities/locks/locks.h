#pragma once

#include "board/entities/locks/lock.h"
#include "board/level/model/entity_parameters.h"

namespace board {

using DurableLock = Lock<DurabilityParameter>;

// Holds its piece in place and out of every match. Matches beside it wear it down.
class BlockerLock : public EntityKind<BlockerLock, DurableLock> {
public:
    explicit BlockerLock(int durability);
};

// Pieces fall through it, but match nothing while they are under it.
class PassableBlockerLock : public EntityKind<PassableBlockerLock, DurableLock> {
public:
    explicit PassableBlockerLock(int durability);

    virtual int DurabilityMax() const { return 1; }
    void SetDurability(int durability) override;
};

// Holds its piece in place, which still matches: the match breaks the lock instead.
class FixedMatchLock : public EntityKind<FixedMatchLock, DurableLock> {
public:
    explicit FixedMatchLock(int durability);
};

// The same, but matches beside it count too.
class UnmovableMatchLock : public EntityKind<UnmovableMatchLock, DurableLock> {
public:
    explicit UnmovableMatchLock(int durability);

    std::string ToString() const override;
};

// Falls with its piece, which still matches.
class MovableMatchLock : public EntityKind<MovableMatchLock, DurableLock> {
public:
    explicit MovableMatchLock(int durability);

    std::string ToString() const override;
};

// Pieces fall through it and match under it. Counts every hit, however fast they come.
class PassThroughMatchLock : public EntityKind<PassThroughMatchLock, DurableLock> {
public:
    explicit PassThroughMatchLock(int durability);

protected:
    HitResult CheckHit(const IncomingHit& hit) override;
};

// Holds its piece in place, and is matched or splashed as the piece that it found there would be.
class FixedChangeableLock : public EntityKind<FixedChangeableLock, DurableLock> {
public:
    explicit FixedChangeableLock(int durability);

    HitResult SplashHit(PlayGameController& controller, Tile& caller, HitType hitType, Entity* hitEntity,
                        Tile& parentTile, board::Ability* hitAbility) override;
    void OnCreateInGameOnTile(PlayGameController& controller, Tile& tile) override;
    void InitializeAfterCreateEntityInGame(PlayGameController& controller, Tile& tile) override;
    void MoveToCopy(BoardCopy& copy) override;

protected:
    bool AnswerNow(Rule rule) const override;

private:
    const Entity* lockedPiece = nullptr;
};

}  // namespace board
