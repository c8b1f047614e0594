#pragma once

#include "board/abilities/ability.h"
#include "board/abilities/colored_ability.h"
#include "board/level/model/entity_parameters.h"
#include "board/model/controller/hit_result.h"

namespace board {

// One branch of a hit that carries spread along.
struct TileGroup {
    std::vector<Tile*> affectedTiles;  // in the order in which they are hit
    bool isLine = false;               // picks up spread on its way outward
    bool hasSpread = false;
};

// Hits lines of tiles. Where a line passes a tile with spread, every tile after it gets some too.
class SpreadingHitAbility : public Ability, public ICalculableRangeAbility {
public:
    // Has ended when it returns: the hits come on their own.
    engine::Task<> Run(PlayGameController& controller, std::span<Tile* const> targets) override;
    bool CanUseAbility(PlayGameController& controller, std::span<Tile* const> targets) override;
    std::vector<Tile*> CalculateAffectedTiles(PlayGameController& controller, Tile& start) override;
    ICalculableRangeAbility* AsCalculableRange() override { return this; }

    virtual board::HitType HitType() const { return HitType::LINE; }
    // A tile may lie in several groups; the first one counts.
    virtual std::vector<TileGroup> GetTileGroups(const PlayGameController& controller,
                                                 Tile& center) const = 0;

protected:
    static void AddTile(std::vector<TileGroup>& groups, Tile* tile);
    // The tiles in that direction, without the start tile; nothing without a start.
    static void AddLine(std::vector<TileGroup>& groups, const PlayGameController& controller, Tile* start,
                        Direction direction, int limit = -1);
    // The first that holds the tile, or none.
    static TileGroup* FindGroup(std::span<TileGroup> groups, const Tile& tile);
    // That of one of the merged pieces, NONE when they have none.
    static ColorIndex DrawMergedColor(PlayGameController& controller, const MergeCondition& mergeCondition);
    // In whose name the tiles are hit.
    virtual Ability& HittingAbility() { return *this; }
};

// A row or a column.
class RemoveLineWithSpreadAbility : public ColoredAbility<SpreadingHitAbility> {
public:
    RemoveLineWithSpreadAbility(board::LineDirection lineDirection, ColorIndex color, bool includeCenter)
        : ColoredAbility(color), lineDirection(lineDirection), includeCenter(includeCenter) {}

    board::LineDirection LineDirection() const { return lineDirection; }

    Ability* Clone(Arena& arena) const override { return arena.Make<RemoveLineWithSpreadAbility>(*this); }
    std::vector<TileGroup> GetTileGroups(const PlayGameController& controller, Tile& center) const override;

private:
    board::LineDirection lineDirection;
    bool includeCenter;
};

// A row and a column.
class RemoveCrossWithSpreadAbility : public SpreadingHitAbility {
public:
    // What the view shows it as: two merged pieces, or a booster.
    static constexpr int DISPLAY_COMBINATION = 0;
    static constexpr int DISPLAY_BOOSTER = 1;

    RemoveCrossWithSpreadAbility(bool hitCenter, int displayType)
        : hitCenter(hitCenter), displayType(displayType) {}

    bool HitCenter() const { return hitCenter; }
    int DisplayType() const { return displayType; }
    // Of the merged pieces that have one.
    const std::vector<ColorIndex>& Colors() const { return colors; }

    bool CanUseAbility(PlayGameController& controller, std::span<Tile* const> targets) override;
    void OnMerge(PlayGameController& controller, MergeCondition& mergeCondition) override;
    Ability* Clone(Arena& arena) const override { return arena.Make<RemoveCrossWithSpreadAbility>(*this); }
    std::vector<TileGroup> GetTileGroups(const PlayGameController& controller, Tile& center) const override;

private:
    bool hitCenter;
    int displayType;
    std::vector<ColorIndex> colors;
};

// Three rows and three columns.
class RemoveWideCrossWithSpreadAbility : public SpreadingHitAbility {
public:
    // That of one of the merged pieces, NONE when they have none.
    ColorIndex Color() const { return color; }

    void OnMerge(PlayGameController& controller, MergeCondition& mergeCondition) override;
    Ability* Clone(Arena& arena) const override {
        return arena.Make<RemoveWideCrossWithSpreadAbility>(*this);
    }
    std::vector<TileGroup> GetTileGroups(const PlayGameController& controller, Tile& center) const override;

private:
    ColorIndex color;
};

}  // namespace board
