#pragma once

#include "board/abilities/ability.h"
#include "board/abilities/tile_places.h"

#include <memory>

// Abilities that lay shade, covers or locks on tiles, or thicken those that are there.

namespace board {

class AddShadeAbilityStrategy {
public:
    virtual ~AddShadeAbilityStrategy() = default;
    // Nothing lies on the floor of the tile that shade would hide, and its piece can be cleared away.
    virtual bool CanAffectTile(const PlayGameController& controller, const Tile& tile) const;
};

class AddShadeAbility : public Ability {
public:
    // Throws std::invalid_argument for a durability below 1. Without tiles it takes its targets.
    AddShadeAbility(int maxDurability, int addDurability, std::span<Tile* const> affectedTiles)
        : AddShadeAbility(maxDurability, addDurability, 0, affectedTiles) {}
    AddShadeAbility(int maxDurability, int addDurability, int displayType,
                    std::span<Tile* const> affectedTiles);

    const AddShadeAbilityStrategy& Strategy() const { return *strategy; }
    void SetStrategy(std::shared_ptr<const AddShadeAbilityStrategy> other) { strategy = std::move(other); }

    engine::Task<> Run(PlayGameController& controller, std::span<Tile* const> targets) override;
    bool CanUseAbility(PlayGameController&, std::span<Tile* const>) override {
        return !affectedTiles.IsEmpty();
    }
    Ability* Clone(Arena& arena) const override { return arena.Make<AddShadeAbility>(*this); }

private:
    int maxDurability;
    int addDurability;
    int displayType;
    TilePlaces affectedTiles;
    std::shared_ptr<const AddShadeAbilityStrategy> strategy = std::make_shared<AddShadeAbilityStrategy>();
};

// One layer of durable cover on each target.
class AddCoverAbility : public Ability {
public:
    explicit AddCoverAbility(int maxDurability) : maxDurability(maxDurability) {}

    engine::Task<> Run(PlayGameController& controller, std::span<Tile* const> targets) override;
    bool CanUseAbility(PlayGameController&, std::span<Tile* const> targets) override {
        return !targets.empty();
    }
    Ability* Clone(Arena& arena) const override { return arena.Make<AddCoverAbility>(*this); }

protected:
    // May take a new one.
    virtual bool CanCover(const Tile* tile) const;

private:
    int maxDurability;
};

// One layer of movable match lock on each target.
class AddMovableLockAbility : public Ability {
public:
    explicit AddMovableLockAbility(int maxDurability) : maxDurability(maxDurability) {}

    engine::Task<> Run(PlayGameController& controller, std::span<Tile* const> targets) override;
    bool CanUseAbility(PlayGameController&, std::span<Tile* const> targets) override {
        return !targets.empty();
    }
    Ability* Clone(Arena& arena) const override { return arena.Make<AddMovableLockAbility>(*this); }

protected:
    virtual bool CanTarget(const Tile* tile) const;

private:
    int maxDurability;
};

}  // namespace board
