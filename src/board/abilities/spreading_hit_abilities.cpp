/*
 * Fires line-shaped hits that carry spread from tile to tile. A subclass describes its shape as
 * tile groups in GetTileGroups; Run turns them into one set of distinct tiles, hands that set to
 * ShowAbility and hits each tile from the callback with the spread flag of its group.
 * CalculateAffectedTiles builds on the same groups, so a range asked for beforehand matches what
 * Run would go for from that start. The colours collected in OnMerge have no influence on the hits
 * here.
 */
#include "board/abilities/spreading_hit_abilities.h"

#include "board/abilities/ability_effect.h"
#include "board/abilities/tile_search_utility.h"
#include "board/model/controller/play_game_controller.h"
#include "board/model/controller/play_tile_extension.h"
#include "board/model/rules/merge_condition.h"

#include <algorithm>

namespace board {
namespace {

TileSet DistinctTiles(std::span<const TileGroup> groups) {
    TileSet tiles;
    for (const TileGroup& group : groups) {
        for (Tile* tile : group.affectedTiles)
            tiles.Add(*tile);
    }
    return tiles;
}

// Pieces without a colour are left out and repeats stay: if two of three pieces share a colour, it
// fills two of the three places.
std::vector<ColorIndex> MergedColors(const MergeCondition& mergeCondition) {
    std::vector<ColorIndex> colors;
    for (const Tile* tile : mergeCondition.MergeTiles()) {
        const ColorIndex color = PlayTileExtension::GetColor(tile);
        if (color != ColorIndex::NONE) colors.push_back(color);
    }
    return colors;
}

}  // namespace

engine::Task<> SpreadingHitAbility::Run(PlayGameController& controller, std::span<Tile* const> targets) {
    if (targets.empty()) return {};
    SetTileOnActivated(*targets[0]);
    // Has to come before the groups are filled, since each of them starts from HasSpread. That way
    // spread on the first target reaches all groups, even if the target itself lies in none.
    MergeSpread(targets[0]->CanInfectSpread());
    std::vector<TileGroup> groups = GetTileGroups(controller, *targets[0]);
    for (TileGroup& group : groups)
        group.hasSpread = group.hasSpread || HasSpread();
    // Collected before the groups move into the callback, which leaves the local list empty.
    const TileSet affected = DistinctTiles(groups);
    // The hits may come after Run has returned. The callback therefore owns the groups, but it
    // only refers to the ability and the controller, which have to outlive the started task. It is
    // mutable because the flags change from tile to tile.
    controller.Start(ShowAbility(controller, *this, targets, affected, TileLock::Kind::Drop,
                                 [this, &controller, groups = std::move(groups)](Tile& tile) mutable {
                                     // Not checked for null: the set given to ShowAbility was
                                     // built from these same groups, so a tile out of it is found
                                     // in one of them.
                                     TileGroup& group = *FindGroup(groups, tile);
                                     // Picked up before the hit, so the tile that brings the
                                     // spread is already hit with it. In a line of three whose
                                     // second tile has spread, hit from the start outward, the
                                     // flags are false, true, true.
                                     if (group.isLine)
                                         group.hasSpread = group.hasSpread || tile.CanInfectSpread();
                                     PlayTileExtension::Hit(tile, controller, HitType(), &HittingAbility(),
                                                            group.hasSpread);
                                 }));
    return {};
}

bool SpreadingHitAbility::CanUseAbility(PlayGameController& controller, std::span<Tile* const> targets) {
    return CanFireFrom(controller, targets);
}

std::vector<Tile*> SpreadingHitAbility::CalculateAffectedTiles(PlayGameController& controller, Tile& start) {
    const TileSet tiles = DistinctTiles(GetTileGroups(controller, start));
    return {tiles.begin(), tiles.end()};
}

void SpreadingHitAbility::AddTile(std::vector<TileGroup>& groups, Tile* tile) {
    if (tile) groups.push_back({{tile}});
}

void SpreadingHitAbility::AddLine(std::vector<TileGroup>& groups, const PlayGameController& controller,
                                  Tile* start, Direction direction, int limit) {
    if (!start) return;
    // A line that finds no tiles still leaves an empty group behind, which FindGroup passes over.
    TileGroup& line = groups.emplace_back();
    line.isLine = true;
    TileSearchUtility::FindAdjacentTile(controller, start, direction, line.affectedTiles, limit);
}

TileGroup* SpreadingHitAbility::FindGroup(std::span<TileGroup> groups, const Tile& tile) {
    const auto found = std::ranges::find_if(
        groups, [&](const TileGroup& group) { return std::ranges::count(group.affectedTiles, &tile) > 0; });
    return found == groups.end() ? nullptr : &*found;
}

ColorIndex SpreadingHitAbility::DrawMergedColor(PlayGameController& controller,
                                                const MergeCondition& mergeCondition) {
    const std::vector<ColorIndex> colors = MergedColors(mergeCondition);
    if (colors.empty()) return ColorIndex::NONE;
    // Takes one random number, and none when there are no colours. The upper bound is exclusive:
    // three entries give an index from 0 to 2, so a colour listed twice comes up in two of three
    // cases.
    return colors[static_cast<size_t>(controller.Random().Next(0, static_cast<int>(colors.size())))];
}

std::vector<TileGroup> RemoveLineWithSpreadAbility::GetTileGroups(const PlayGameController& controller,
                                                                  Tile& center) const {
    std::vector<TileGroup> groups;
    // Without the centre in a group it is not hit, but its spread still enters the lines through
    // Run.
    if (includeCenter) AddTile(groups, &center);
    for (const Direction direction : TileSearchUtility::GetDirections(lineDirection))
        AddLine(groups, controller, &center, direction);
    return groups;
}

bool RemoveCrossWithSpreadAbility::CanUseAbility(PlayGameController& controller,
                                                 std::span<Tile* const> targets) {
    // The order matters: the first target is only read once the base check has accepted the
    // targets.
    return SpreadingHitAbility::CanUseAbility(controller, targets) && !targets[0]->HasCreator();
}

void RemoveCrossWithSpreadAbility::OnMerge(PlayGameController& controller, MergeCondition& mergeCondition) {
    colors = MergedColors(mergeCondition);
    // It shows all of them, but a seed goes on alike after either cross.
    DrawMergedColor(controller, mergeCondition);
}

std::vector<TileGroup> RemoveCrossWithSpreadAbility::GetTileGroups(const PlayGameController& controller,
                                                                   Tile& center) const {
    std::vector<TileGroup> groups;
    if (hitCenter) AddTile(groups, &center);
    for (const Direction direction : {Direction::LEFT, Direction::RIGHT, Direction::UP, Direction::DOWN})
        AddLine(groups, controller, &center, direction);
    return groups;
}

void RemoveWideCrossWithSpreadAbility::OnMerge(PlayGameController& controller,
                                               MergeCondition& mergeCondition) {
    color = DrawMergedColor(controller, mergeCondition);
}

std::vector<TileGroup> RemoveWideCrossWithSpreadAbility::GetTileGroups(const PlayGameController& controller,
                                                                       Tile& center) const {
    std::vector<TileGroup> groups;
    AddTile(groups, &center);
    // Each start tile is missing from its own line but covered by another group: the upper one by
    // the line going up from the centre, for example. In the middle of a 9 by 9 board that is
    // fully in view, the groups hold 1 + 12 * 4 = 49 entries for 45 tiles. The four diagonal
    // neighbours are there twice, and as the rows come first, they pass spread along their row and
    // not along their column.
    for (const Direction direction : {Direction::LEFT, Direction::RIGHT}) {
        for (Tile* start : {&center, center.Up(), center.Down()})
            AddLine(groups, controller, start, direction);
    }
    for (const Direction direction : {Direction::UP, Direction::DOWN}) {
        for (Tile* start : {&center, center.Left(), center.Right()})
            AddLine(groups, controller, start, direction);
    }
    return groups;
}

}  // namespace board
