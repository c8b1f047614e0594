#pragma once

#include "board/abilities/ability.h"

namespace board {

// Sends copies of a special piece to tiles that are chosen once, when it fires, whatever happens there on the
// way.
class AbstractFlyAwayAbility : public Ability {
public:
    // What fires where they take off, or none.
    Ability* DepartureAbility() const { return departureAbility; }

    bool CanUseAbility(PlayGameController& controller, std::span<Tile* const> targets) override;

protected:
    explicit AbstractFlyAwayAbility(Ability* departureAbility) : departureAbility(departureAbility) {}

    void Depart(PlayGameController& controller, std::span<Tile* const> targets);
    virtual std::vector<Tile*> SearchFlyReceiver(PlayGameController& controller, int searchCount,
                                                 std::span<Tile* const> ignoreTiles);
    // One flight. `entityAbility` fires where it lands.
    virtual engine::Task<> FlyAwayAsync(PlayGameController& controller, Tile& start, Tile& target,
                                        ColorIndex color, Ability& entityAbility, int order);
    // For Clone: a copy shares no ability with the original.
    void CloneAbilities(Arena& arena) { departureAbility = CloneIfAny(departureAbility, arena); }

private:
    Ability* departureAbility;
};

// A fly-away piece that fires.
class FlyAwayAbility : public AbstractFlyAwayAbility {
public:
    explicit FlyAwayAbility(int flyCount, Ability* departureAbility = nullptr)
        : AbstractFlyAwayAbility(departureAbility), flyCount(flyCount) {}

    engine::Task<> Run(PlayGameController& controller, std::span<Tile* const> targets) override;
    Ability* Clone(Arena& arena) const override;

private:
    int flyCount;
};

// Two merged fly-aways: both go, and several new ones take off.
class FlyAwayByMergeAbility : public AbstractFlyAwayAbility {
public:
    explicit FlyAwayByMergeAbility(int flyCount, Ability* departureAbility = nullptr)
        : AbstractFlyAwayAbility(departureAbility), flyCount(flyCount) {}

    int FlyCount() const { return flyCount; }

    engine::Task<> Run(PlayGameController& controller, std::span<Tile* const> targets) override;
    Ability* Clone(Arena& arena) const override;

private:
    int flyCount;
};

// A special piece merged with a fly-away, which carries what the piece fires to its target.
class FlyAwayWithEntityAbility : public AbstractFlyAwayAbility {
public:
    explicit FlyAwayWithEntityAbility(Ability* departureAbility = nullptr)
        : AbstractFlyAwayAbility(departureAbility) {}

    engine::Task<> Run(PlayGameController& controller, std::span<Tile* const> targets) override;
    Ability* Clone(Arena& arena) const override;

protected:
    engine::Task<> FlyAwayAsync(PlayGameController& controller, Tile& start, Tile& target, ColorIndex color,
                                Ability& entityAbility, int order) override;
};

}  // namespace board
