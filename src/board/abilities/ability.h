#pragma once

#include "board/model/grid/arena.h"
#include "board/model/grid/color_index.h"
#include "engine/core/tasks/task.h"

#include <span>
#include <string>
#include <vector>

namespace board {

class DynamicFlyAwayAbility;
class IAbilityView;
class ICalculableRangeAbility;
class IColor;
class IRainbowByMergeAbility;
class MatchAbility;
class MergeCondition;
class PlayGameController;
class Tile;

// The effect that something carries out when it fires: a special piece, a merge, a booster, a breaking
// blocker.
//
// Abilities live in the arena of their board. One object serves one firing: tiles remember by it what hit
// them in this turn.
class Ability {
public:
    virtual ~Ability() = default;
    Ability& operator=(const Ability&) = delete;

    // Fires from targets[0]. Ends when it has done what it waits for; hits may still be on their way. The
    // caller keeps the targets until then.
    virtual engine::Task<> Run(PlayGameController& controller, std::span<Tile* const> targets) = 0;
    virtual bool CanUseAbility(PlayGameController& controller, std::span<Tile* const> targets) = 0;
    virtual Ability* Clone(Arena& arena) const = 0;
    static Ability* CloneIfAny(const Ability* ability, Arena& arena) {
        return ability ? ability->Clone(arena) : nullptr;
    }
    // Called on the copy that a merge found, once; the rule's merge tiles are set.
    virtual void OnMerge(PlayGameController&, MergeCondition&) {}
    virtual std::string ToString() const;

    // What only some abilities are.
    virtual IRainbowByMergeAbility* AsRainbowByMerge() { return nullptr; }
    virtual ICalculableRangeAbility* AsCalculableRange() { return nullptr; }
    virtual IColor* AsColor() { return nullptr; }
    virtual DynamicFlyAwayAbility* AsDynamicFlyAway() { return nullptr; }
    virtual MatchAbility* AsMatch() { return nullptr; }
    const MatchAbility* AsMatch() const { return const_cast<Ability*>(this)->AsMatch(); }
    virtual bool IsDirectionClear() const { return false; }
    virtual bool IsHitOneTile() const { return false; }

    // Whether its hits leave spread on the tiles. Never falls back to false.
    bool HasSpread() const { return hasSpread; }
    virtual void MergeSpread(bool spreads) { hasSpread = hasSpread || spreads; }
    Tile* TileOnActivated() const { return tileOnActivated; }
    // None for the abilities that the play view shows, which are nearly all.
    IAbilityView* View() const { return view; }
    void SetView(IAbilityView* ownView) { view = ownView; }

protected:
    Ability() = default;
    explicit Ability(IAbilityView* view) : view(view) {}
    Ability(const Ability&) = default;

    // There is a tile to fire from, and it is in play.
    static bool CanFireFrom(const PlayGameController& controller, std::span<Tile* const> targets);
    void SetTileOnActivated(Tile& tile) { tileOnActivated = &tile; }

private:
    Tile* tileOnActivated = nullptr;
    IAbilityView* view = nullptr;
    bool hasSpread = false;
};

// An ability that can tell which tiles it would hit.
class ICalculableRangeAbility {
public:
    // If it fired from that tile. Changes nothing.
    virtual std::vector<Tile*> CalculateAffectedTiles(PlayGameController& controller, Tile& start) = 0;

protected:
    ~ICalculableRangeAbility() = default;
};

// An ability made by a merge that takes the colour of one of the merged pieces. MergeCondition sets it.
class IRainbowByMergeAbility {
public:
    virtual ColorIndex Color() const = 0;
    virtual void SetColor(ColorIndex color) = 0;

protected:
    ~IRainbowByMergeAbility() = default;
};

}  // namespace board
