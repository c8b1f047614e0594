#pragma once

#include "board/entities/blockers/blocker.h"

namespace board {

// Blockers that leave something behind when they break.

// Blows up the tiles around it.
class SquareExplosionPiece : public EntityKind<SquareExplosionPiece, DurableBlocker<>> {
public:
    explicit SquareExplosionPiece(int durability);

    void OnBeforeDestroy(PlayGameController& controller) override;
};

// Hits its four neighbours, so that a row of them wears itself down.
class ChainObstaclePiece : public EntityKind<ChainObstaclePiece, DurableBlocker<>> {
public:
    explicit ChainObstaclePiece(int durability);

    void OnBeforeDestroy(PlayGameController& controller) override;
};

// Stops the line that breaks it.
class LineResistancePiece : public EntityKind<LineResistancePiece, DurableBlocker<>> {
public:
    explicit LineResistancePiece(int durability);

protected:
    HitResult CheckHit(const IncomingHit& hit) override;
};

// Sets fly-aways free.
class FlyAwayBlockerPiece
    : public EntityKind<FlyAwayBlockerPiece, DurableBlocker<CountAndDurabilityParameter>> {
public:
    FlyAwayBlockerPiece(int durability, int flyCount);

    void OnBeforeDestroy(PlayGameController& controller) override;
};

// Grants moves.
class AddMovePiece : public EntityKind<AddMovePiece, DurableBlocker<DurabilityAndMoveParameter>> {
public:
    AddMovePiece(int durability, int move, int displayType = 0);

    int Move() const { return parameter ? parameter->move : 0; }
    void OnBeforeDestroy(PlayGameController& controller) override;
};

// Lays shade on its tile and on those around it.
class MovableDestroyWithShadeBlockerPiece
    : public EntityKind<MovableDestroyWithShadeBlockerPiece, DurableBlocker<>> {
public:
    explicit MovableDestroyWithShadeBlockerPiece(int durability);

    void OnBeforeDestroy(PlayGameController& controller) override;

protected:
    HitResult CheckHit(const IncomingHit& hit) override;
    virtual board::Ability* CreateAbility(PlayGameController& controller) const;
    virtual std::vector<Tile*> GetAffectedTiles(const PlayGameController& controller) const;

private:
    int destroyedTileIndex = 0;
};

// What a broken blocker lays on the tiles around it.
Ability* CreateShadeAbility(PlayGameController& controller, std::span<Tile* const> tiles);

}  // namespace board
