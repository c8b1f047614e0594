#pragma once

#include "board/abilities/ability.h"
#include "board/abilities/fly_away/fly_away_attack_data.h"

namespace board {

// Sends fly-aways after their targets: a flight turns to another target when its own is destroyed on the way.
class DynamicFlyAwayAbility : public Ability {
public:
    // `departureAbility` fires where they take off, `landAbility` where each lands; without one, landing hits
    // the tile.
    DynamicFlyAwayAbility(int flyCount, Ability* departureAbility, Ability* landAbility)
        : flyCount(flyCount), departureAbility(departureAbility), landAbility(landAbility) {}

    Ability* DepartureAbility() const { return departureAbility; }
    Ability* LandAbility() const { return landAbility; }

    // Has ended when it returns: the flights go on by themselves.
    engine::Task<> Run(PlayGameController& controller, std::span<Tile* const> targets) override;
    bool CanUseAbility(PlayGameController& controller, std::span<Tile* const> targets) override;
    Ability* Clone(Arena& arena) const override;
    DynamicFlyAwayAbility* AsDynamicFlyAway() override { return this; }

    // Where the target stands now; the tile that it was sent to when none holds it.
    static Tile& GetCurrentTargetTile(PlayGameController& controller, const FlyAwayAttackData& flight);
    // The target of that flight was destroyed.
    virtual void OnDestroyEntity(PlayGameController& controller, FlyAwayAttackData& flight);

protected:
    // Lands where the target is now.
    virtual engine::Task<> OnLandTarget(PlayGameController& controller, const FlyAwayAttackData& flight);
    // For Clone: a copy shares no ability with the original.
    void CloneAbilities(Arena& arena);

private:
    std::vector<FlyAwayTarget> SearchFlyReceiver(PlayGameController& controller, int searchCount,
                                                 std::span<Tile* const> ignoreTiles);
    engine::Task<> FlyAwayAsync(PlayGameController& controller, FlyAwayAttackData& flight, int order);

    int flyCount;
    Ability* departureAbility;
    Ability* landAbility;
};

// Two merged fly-aways: both go, and several new ones take off.
class DynamicFlyAwayByMergeAbility : public Ability {
public:
    explicit DynamicFlyAwayByMergeAbility(int flyCount, Ability* departureAbility = nullptr,
                                          Ability* landAbility = nullptr)
        : flyCount(flyCount), departureAbility(departureAbility), landAbility(landAbility) {}

    int FlyCount() const { return flyCount; }
    Ability* DepartureAbility() const { return departureAbility; }
    Ability* LandAbility() const { return landAbility; }

    engine::Task<> Run(PlayGameController& controller, std::span<Tile* const> targets) override;
    bool CanUseAbility(PlayGameController& controller, std::span<Tile* const> targets) override;
    Ability* Clone(Arena& arena) const override;

protected:
    // What takes off.
    virtual DynamicFlyAwayAbility& CreateAbility(Arena& arena) const;

private:
    int flyCount;
    Ability* departureAbility;
    Ability* landAbility;
};

// A special piece merged with a fly-away: the fly-away carries what the piece fires to its target.
class DynamicFlyAwayWithEntityAbility : public Ability {
public:
    explicit DynamicFlyAwayWithEntityAbility(Ability* departureAbility = nullptr)
        : departureAbility(departureAbility) {}

    Ability* DepartureAbility() const { return departureAbility; }

    engine::Task<> Run(PlayGameController& controller, std::span<Tile* const> targets) override;
    bool CanUseAbility(PlayGameController& controller, std::span<Tile* const> targets) override;
    Ability* Clone(Arena& arena) const override;

protected:
    // What takes off.
    virtual DynamicFlyAwayAbility& CreateAbility(Arena& arena, Ability& landAbility) const;

private:
    Ability* departureAbility;
};

}  // namespace board
