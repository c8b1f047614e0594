/*
 * Collects the tiles that ray abilities hit. GetAffectedTiles checks the targets and passes the
 * first one to the AddTiles override of the concrete ability, which appends to one list in several
 * steps. The walking is left to TileSearchUtility, which AddRays calls once for each direction. An
 * override that wants the centre listed for certain pushes it itself.
 */
#include "board/abilities/ray_hit_abilities.h"

#include "board/abilities/tile_search_utility.h"

namespace board {
namespace {

constexpr Directions rowRays{Direction::LEFT, Direction::RIGHT};
constexpr Directions columnRays{Direction::UP, Direction::DOWN};
constexpr Directions straightRays{Direction::UP, Direction::DOWN, Direction::LEFT, Direction::RIGHT};
constexpr Directions diagonalRays{Direction::DOWN_LEFT, Direction::UP_RIGHT, Direction::DOWN_RIGHT,
                                  Direction::UP_LEFT};

// Appends without clearing, so calls can be chained on one list. The long shapes leave limit at
// -1; the short ones pass 1 or 2.
void AddRays(const PlayGameController& controller, Tile* start, const Directions& directions,
             std::vector<Tile*>& tiles, int limit = -1) {
    for (const Direction direction : directions)
        TileSearchUtility::FindAdjacentTile(controller, start, direction, tiles, limit);
}

}  // namespace

std::optional<std::vector<Tile*>> RayHitAbility::GetAffectedTiles(PlayGameController& controller,
                                                                  std::span<Tile* const> targets) const {
    // The empty test has to come first, as targets[0] is read below. A merge on three tiles gives
    // nullopt where a single target is needed; the other abilities go on with the first tile and
    // ignore the rest.
    if (targets.empty() || (NeedsSingleTarget() && targets.size() != 1)) return std::nullopt;
    std::vector<Tile*> tiles;
    AddTiles(controller, *targets[0], tiles);
    return tiles;
}

void RemoveCrossAbility::AddTiles(const PlayGameController& controller, Tile& center,
                                  std::vector<Tile*>& tiles) const {
    if (includeCenter) tiles.push_back(&center);
    AddRays(controller, &center, straightRays, tiles);
}

void RemoveWideCrossAbility::AddTiles(const PlayGameController& controller, Tile& center,
                                      std::vector<Tile*>& tiles) const {
    tiles.push_back(&center);
    // The tiles above and below the centre are not pushed here; the column rays further down bring
    // them in.
    for (Tile* start : {&center, center.Up(), center.Down()})
        AddRays(controller, start, rowRays, tiles);
    AddRays(controller, &center, columnRays, tiles);
    // The outer columns go on from where the rows have crossed them.
    AddRays(controller, center.UpLeft(), {Direction::UP}, tiles);
    // With the centre at (4, 4) this starts from (3, 3), in the lower row, and goes on to (3, 2),
    // (3, 1) and so on.
    AddRays(controller, center.DownLeft(), {Direction::DOWN}, tiles);
    AddRays(controller, center.UpRight(), {Direction::UP}, tiles);
    AddRays(controller, center.DownRight(), {Direction::DOWN}, tiles);
}

void RemoveLineAndCrossAbility::AddTiles(const PlayGameController& controller, Tile& center,
                                         std::vector<Tile*>& tiles) const {
    tiles.push_back(&center);
    AddRays(controller, &center, straightRays, tiles);
    AddRays(controller, &center, diagonalRays, tiles);
}

void RemoveDiagonalCrossAbility::AddTiles(const PlayGameController& controller, Tile& center,
                                          std::vector<Tile*>& tiles) const {
    AddRays(controller, &center, diagonalRays, tiles);
}

void RemoveLineAndDiagonalCrossAbility::AddTiles(const PlayGameController& controller, Tile& center,
                                                 std::vector<Tile*>& tiles) const {
    // The qualified call runs the base version directly; the flags can only add to its diagonals.
    RemoveDiagonalCrossAbility::AddTiles(controller, center, tiles);
    if (line.Has(FlagLineDirection::HORIZONTAL)) AddRays(controller, &center, rowRays, tiles);
    if (line.Has(FlagLineDirection::VERTICAL)) AddRays(controller, &center, columnRays, tiles);
}

void RemoveWideDiagonalCrossAbility::AddTiles(const PlayGameController& controller, Tile& center,
                                              std::vector<Tile*>& tiles) const {
    RemoveDiagonalCrossAbility::AddTiles(controller, center, tiles);
    tiles.push_back(&center);
    // At the edge of the board a neighbour is null, and its two rays are dropped with it.
    const auto addFork = [&](Tile* neighbour, const Directions& outward) {
        if (!neighbour) return;
        tiles.push_back(neighbour);
        AddRays(controller, neighbour, outward, tiles);
    };
    // Each neighbour sends two rays away from the centre. With the centre at (4, 4), the upper one
    // goes from (4, 5) to (5, 6) and the right one from (5, 4) to (6, 5), on either side of the
    // diagonal through (5, 5).
    addFork(center.Up(), {Direction::UP_RIGHT, Direction::UP_LEFT});
    addFork(center.Left(), {Direction::UP_LEFT, Direction::DOWN_LEFT});
    addFork(center.Down(), {Direction::DOWN_LEFT, Direction::DOWN_RIGHT});
    addFork(center.Right(), {Direction::DOWN_RIGHT, Direction::UP_RIGHT});
}

void RemoveSameAdjacentPieceAbility::AddTiles(const PlayGameController& controller, Tile& center,
                                              std::vector<Tile*>& tiles) const {
    AddRays(controller, &center, straightRays, tiles, 1);
}

void RemoveShortCrossAbility::AddTiles(const PlayGameController& controller, Tile& center,
                                       std::vector<Tile*>& tiles) const {
    AddRays(controller, &center, straightRays, tiles, 1);
}

void RemoveShortDiagonalAbility::AddTiles(const PlayGameController& controller, Tile& center,
                                          std::vector<Tile*>& tiles) const {
    AddRays(controller, &center, diagonalRays, tiles, 2);
}

}  // namespace board
