#pragma once

#include "board/model/grid/tile.h"

#include <compare>
#include <cstdint>
#include <span>
#include <tuple>
#include <vector>

namespace board {

class Ability;
class DynamicFlyAwayAttackStrategy;
class Mission;
class PlayGameController;

// Chooses where fly-aways land. Each controller has one of its own.
class IFlyAwayPieceAttackStrategy {
public:
    virtual ~IFlyAwayPieceAttackStrategy() = default;

    // The best targets first, so many at most.
    virtual std::vector<Tile*> GetTargetTilesOrderByPriority(PlayGameController& controller, int searchCount,
                                                             std::span<Tile* const> ignoreTiles,
                                                             Ability& ability) const = 0;
    virtual DynamicFlyAwayAttackStrategy* AsDynamic() { return nullptr; }
};

// The higher group is always chosen first.
enum class FlyAwayPriorityGroup : int32_t {
    NOT_TARGET_GROUP = 0,
    NORMAL_GROUP = 1,
    MISSION_GROUP = 2,
    PREVENT_GAMEOVER_GROUP = 3,
    LAST_FOR_CLEAR_GROUP = 4,
};

// How much a tile is worth to a fly-away.
struct TilePriority {
    Tile* tile = nullptr;
    FlyAwayPriorityGroup priorityGroup = FlyAwayPriorityGroup::NOT_TARGET_GROUP;
    int priority = 0;  // the higher the better within the group

    // Never lowers it.
    void SetPriorityGroup(FlyAwayPriorityGroup group) { priorityGroup = std::max(priorityGroup, group); }
    void SetPriorityGroupForce(FlyAwayPriorityGroup group) { priorityGroup = group; }
    void AddPriority(int value) { priority += value; }
    void SetPriority(int value) { priority = value; }
    // The better one comes first.
    std::weak_ordering CompareTo(const TilePriority& other) const {
        return std::tie(other.priorityGroup, other.priority) <=> std::tie(priorityGroup, priority);
    }
};

// Scores every tile by what stands on it: what would end the game comes first, then what the missions ask
// for, then the rest; what cannot fall away by itself before what can; chance decides among equals.
class DefaultFlyAwayPieceAttackStrategy : public IFlyAwayPieceAttackStrategy {
public:
    std::vector<Tile*> GetTargetTilesOrderByPriority(PlayGameController& controller, int searchCount,
                                                     std::span<Tile* const> ignoreTiles,
                                                     Ability& ability) const override;

    // Chance adds less than this to a tile's priority.
    static constexpr int chanceRange = 1000;
    // Part of the board itself: a belt, a road, a portal, a wall.
    static bool IsFixture(EntityIndex kind);

protected:
    // The score that a tile gets for one of its entities.
    struct CalculationParam {
        TilePriority& tilePriority;
        Entity& entity;
        const Mission* mission;  // an open one that the entity counts for, or none
        PlayGameController& controller;
    };
    // Kinds without a rule of their own get the default one.
    virtual void CalculateEntity(const CalculationParam& param) const;
    void CalculateDefaultEntity(const CalculationParam& param) const;
    virtual void CalculateTurnInvinciblePiece(const CalculationParam& param) const;
    // Runs after all entities were scored.
    virtual void CustomCalculatePriority(std::span<TilePriority>, PlayGameController&, Ability&) const {}

    // The tile may be a target at all.
    virtual bool CanFlyAway(const Tile& tile) const;
    virtual bool HasPreventFlyAwayEntity(const Tile& tile) const;
    // Where the level asks for treasure, for each that can fall: it does when the tiles under it are cleared.
    virtual void CalculateTreasurePiecePriority(std::span<TilePriority> tilePriorities,
                                                const Tile& treasureTile) const;

private:
    void CalculateTile(TilePriority& tilePriority, PlayGameController& controller,
                       const Ability& ability) const;
    void CalculateTimeBomb(const CalculationParam& param) const;
    void CalculateTurnOn(const CalculationParam& param) const;
    void CalculateRollUp(const CalculationParam& param) const;
    void CalculateTreasures(std::span<TilePriority> tilePriorities,
                            const PlayGameController& controller) const;
};

}  // namespace board
