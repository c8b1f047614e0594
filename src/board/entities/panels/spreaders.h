#pragma once

#include "board/entities/blockers/blocker.h"
#include "board/model/grid/entity_with_rect.h"

// Kinds that never break, and throw pieces onto the board when they are hit.

namespace board {

// Throws one piece at every hit, as long as the mission for it needs more than the board holds.
class MissionEntitySpreader : public EntityKind<MissionEntitySpreader, BlockerPiece<EntityParameter>> {
public:
    // The template outlives the spreader.
    explicit MissionEntitySpreader(const Entity* entity);

    // Or none.
    const Entity* Thrown() const { return parameter ? parameter->entity : nullptr; }
    bool CanSpreadable(const GameController& controller) const;

protected:
    HitResult CheckHit(const IncomingHit& hit) override;
    virtual board::Ability& GetSpreadAbility(const IncomingHit& hit, const Entity& createdEntity,
                                             std::span<Tile* const> ignoreTiles) const;

private:
    void Spread(const IncomingHit& hit) const;
};

// Throws cubes of its colour at every third hit, as long as a mission needs more than the board holds.
class PermanentNormalPieceSpreader
    : public EntityKind<PermanentNormalPieceSpreader, BlockerPiece<ColorParameter>>,
      public IDurability,
      public IPermanentSpreader {
public:
    explicit PermanentNormalPieceSpreader(ColorIndex color);

    // The hits until it throws.
    int Durability() const override { return durability; }
    void SetDurability(int hits) override { durability = hits; }
    int DurabilityMax() const override { return 3; }
    IDurability* AsDurability() override { return this; }
    virtual int ThrowCount() const { return 3; }
    // Below 0 when the board holds more than are needed.
    virtual int GetTotalRemainThrowCount(const GameController& controller) const;
    bool IsActive(const PlayGameController& controller) const override;
    IPermanentSpreader* AsPermanentSpreader() override { return this; }

    bool IsAchievableMission(const Tile*, const Entity* missionEntity) const override {
        return IsThrownCube(missionEntity);
    }
    void OnCreateAfterLoad(GameController&, Tile&) override { durability = DurabilityMax(); }

protected:
    HitResult CheckHit(const IncomingHit& hit) override;
    virtual void Spread(const IncomingHit& hit);
    virtual board::Ability& GetSpreadAbility(Arena& arena, int throwCount, const Entity& createdEntity,
                                             std::span<Tile* const> ignoreTiles) const;

private:
    bool IsThrownCube(const Entity* entity) const;

    int durability = 0;
};

// Throws four of what the level's spreader setting names at every fourth hit.
class PermanentPieceSpreader
    : public EntityKind<PermanentPieceSpreader, Hittable<EntityWithRect<RectParameter>>>,
      public IDurability {
public:
    PermanentPieceSpreader(int width, int height);

    virtual int DURABILITY_MAX() const { return 4; }
    // The hits until it throws.
    int Durability() const override { return durability; }
    void SetDurability(int hits) override { durability = hits; }
    IDurability* AsDurability() override { return this; }

protected:
    HitResult CheckHit(const IncomingHit& hit) override;

private:
    void Spread(const IncomingHit& hit) const;

    int durability = 0;
};

}  // namespace board
