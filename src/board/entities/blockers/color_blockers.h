#pragma once

#include "board/entities/blockers/blocker.h"
#include "board/entities/colored.h"
#include "board/model/controller/play_tile_extension.h"

namespace board {

// Every hit counts, but of the matches beside it only those of its colour.
template <typename Base>
class ColorBlocker : public Colored<Base> {
public:
    HitResult SplashHit(PlayGameController& controller, Tile& caller, HitType hitType, Entity* hitEntity,
                        Tile& parentTile, board::Ability* hitAbility) override {
        const ColorIndex color = PlayTileExtension::GetColor(&caller);
        if (color == ColorIndex::NONE || color != this->Color()) return HitResult::NONE;
        return Base::SplashHit(controller, caller, hitType, hitEntity, parentTile, hitAbility);
    }
    bool IsValidMission(const Tile*, const Entity* missionEntity) const override {
        return this->IsWantedAs(this->Index(), missionEntity);
    }

protected:
    using Colored<Base>::Colored;
};

// One that breaks at the first hit, and lets it through.
class ThinColorBlocker : public ColorBlocker<BlockerPiece<ColorParameter>> {
protected:
    ThinColorBlocker(EntityIndex index, Mobility mobility, ColorIndex color);

    HitResult CheckHit(const IncomingHit&) override { return {.Changed = IsReady(), .Destroyed = IsReady()}; }
};

// Stays where it is.
class FixedColorBlockerPiece : public EntityKind<FixedColorBlockerPiece, ThinColorBlocker> {
public:
    explicit FixedColorBlockerPiece(ColorIndex color);
};

// Falls.
class MovableColorBlockerPiece : public EntityKind<MovableColorBlockerPiece, ThinColorBlocker> {
public:
    explicit MovableColorBlockerPiece(ColorIndex color);
};

// Stays where it is, and has layers.
class FixedDurableColorBlockerPiece
    : public EntityKind<FixedDurableColorBlockerPiece,
                        ColorBlocker<DurableBlocker<DurabilityAndColorParameter>>> {
public:
    FixedDurableColorBlockerPiece(ColorIndex color, int durability);
};

// Soaks up hits. The last one leaves a piece of its colour here, if it has one.
class AbsorbPiece : public EntityKind<AbsorbPiece, DurableBlocker<>> {
public:
    AbsorbPiece(int durability, EntityIndex absorbedColorEntityIndex);

    EntityIndex AbsorbedColorEntityIndex() const { return absorbedColorEntityIndex; }

    HitResult SplashHit(PlayGameController& controller, Tile& caller, HitType hitType, Entity* hitEntity,
                        Tile& parentTile, board::Ability* hitAbility) override;
    // Each counts as the piece that it may become.
    bool IsAchievableMission(const Tile* tile, const Entity* missionEntity) const override;

protected:
    HitResult CheckHit(const IncomingHit& hit) override;

private:
    HitResult Absorb(const IncomingHit& hit, ColorIndex color);

    EntityIndex absorbedColorEntityIndex;
};

// Matches, falls and breaks like a cube.
class AbsorbedColorPiece : public EntityKind<AbsorbedColorPiece, Colored<Piece<ColorParameter>>> {
public:
    explicit AbsorbedColorPiece(ColorIndex color);

    HitResult Hit(PlayGameController& controller, Tile& parentTile, HitType hitType,
                  board::Ability* hitAbility) override;
    bool IsValidMission(const Tile*, const Entity* missionEntity) const override {
        return IsWantedAs(Index(), missionEntity);
    }
};

}  // namespace board
