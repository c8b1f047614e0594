/*
 * Sorts the tiles of a blast into groups, so that spread can be tracked for each group. The
 * rhombus builds its lines first and then fills in the body; the square walks outward from its
 * centre, tile by tile. Drawing a colour at a merge and copying a converted bomb to another arena
 * are handled here too.
 */
#include "board/abilities/spreading_explosion_abilities.h"

#include "board/abilities/tile_search_utility.h"

#include <algorithm>
#include <cstdlib>

namespace board {

void SpreadingExplosionAbility::OnMerge(PlayGameController& controller, MergeCondition& mergeCondition) {
    const ColorIndex drawn = DrawMergedColor(controller, mergeCondition);
    // NONE leaves the present colour in place.
    if (drawn != ColorIndex::NONE) SetColor(drawn);
}

std::vector<TileGroup> RemoveRhombusBombWithSpreadAbility::GetTileGroups(const PlayGameController& controller,
                                                                         Tile& center) const {
    std::vector<TileGroup> groups;
    if (includeCenter) AddTile(groups, &center);
    for (const Direction direction : {Direction::LEFT, Direction::RIGHT, Direction::UP, Direction::DOWN})
        AddLine(groups, controller, &center, direction, ExplosionRange());
    std::vector<Tile*> body;
    TileSearchUtility::FindTileWithRange(controller, &center, body, ExplosionRange(), isRhombus);
    for (Tile* tile : body) {
        // Tiles of the row and the column have their groups already; only the others join the
        // first group.
        if (!FindGroup(groups, *tile)) groups.front().affectedTiles.push_back(tile);
    }
    return groups;
}

Ability* ConvertedBombAbility::Clone(Arena& arena) const {
    auto* const copy = arena.Make<ConvertedBombAbility>(*this);
    // Within one arena the copies go on sharing convertAbility, so they still hit in the name of
    // the same ability.
    if (board == &arena) return copy;
    // A copy of the board may outlive it.
    copy->board = &arena;
    copy->convertAbility = convertAbility->Clone(arena);
    return copy;
}

std::vector<TileGroup> RemoveSquareWithSpreadAbility::GetTileGroups(const PlayGameController&,
                                                                    Tile& center) const {
    std::vector<TileGroup> groups;
    GetAffectedTilesDataRecursively(center, &center, HasSpread(), groups);
    return groups;
}

void RemoveSquareWithSpreadAbility::GetAffectedTilesDataRecursively(const Tile& center, Tile* tile,
                                                                    bool inheritsSpread,
                                                                    std::vector<TileGroup>& groups) const {
    if (!tile) return;
    const int dx = tile->X() - center.X();
    const int dy = tile->Y() - center.Y();
    if (std::max(std::abs(dx), std::abs(dy)) > ExplosionRange()) return;

    const bool spreads = inheritsSpread || tile->CanInfectSpread();
    // A tile may be reached twice. With the centre at (4, 4) and spread on (4, 5), tile (5, 5) is
    // first reached from (5, 4) without spread, then from (4, 5) with it; the second visit sets
    // the flag and walks on to pass the spread outward.
    if (TileGroup* const known = FindGroup(groups, *tile)) {
        if (!inheritsSpread || known->hasSpread) return;
        // This points into groups, which can grow in the calls below, so it must not be used after
        // them.
        known->hasSpread = true;
    } else {
        groups.push_back({.affectedTiles = {tile}, .hasSpread = spreads});
    }
    // Steps never lead back towards the centre: from (5, 5) around (4, 4) they go right and up.
    // Where dx or dy is 0, both sides are open.
    if (dx >= 0) GetAffectedTilesDataRecursively(center, tile->Right(), spreads, groups);
    if (dx <= 0) GetAffectedTilesDataRecursively(center, tile->Left(), spreads, groups);
    if (dy >= 0) GetAffectedTilesDataRecursively(center, tile->Up(), spreads, groups);
    if (dy <= 0) GetAffectedTilesDataRecursively(center, tile->Down(), spreads, groups);
}

}  // namespace board
