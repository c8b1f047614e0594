/*
 * Finds the tile that a boss jumps to. CreateMoveData first marks the lanes of the other bosses,
 * then looks ahead in the boss's own direction, and if that fails looks for an entry from a side,
 * perhaps with the direction reversed. Both searches test places with CanPlace, which reads the
 * marks, so the map must be rebuilt for each boss before either of them runs.
 */
#include "board/entities/boss/boss_move_strategy.h"

#include "board/entities/boss/boss_piece.h"
#include "board/level/model/global_settings.h"
#include "board/model/controller/play_game_controller.h"
#include "board/model/rules/editor_logger.h"

#include <algorithm>
#include <numeric>

namespace board {
namespace {

bool GoesUpOrDown(Direction direction) {
    return direction == Direction::UP || direction == Direction::DOWN;
}

// One that goes along no row or column has only the tiles that it stands on.
bool IsInLaneOf(const BossPiece& boss, const Tile& tile) {
    // The far edge is excluded: a boss of width 2 at column 2 has columns 2 and 3, and when it
    // goes up or down it holds them over the whole height of the board.
    const bool isInColumns = tile.X() >= boss.X() && tile.X() < boss.X() + boss.Width();
    const bool isInRows = tile.Y() >= boss.Y() && tile.Y() < boss.Y() + boss.Height();
    if (!IsOrthogonal(boss.Direction())) return isInColumns && isInRows;
    return GoesUpOrDown(boss.Direction()) ? isInColumns : isInRows;
}

// From 0 to the last one.
std::vector<int> Positions(int last) {
    // A boss larger than the board makes last negative; the list is then empty and the search
    // finds nothing.
    std::vector<int> positions(static_cast<size_t>(std::max(last + 1, 0)));
    std::iota(positions.begin(), positions.end(), 0);
    return positions;
}

}  // namespace

std::optional<JumpMoveData> BossMoveStrategy::CreateMoveData(PlayGameController& controller, BossPiece& boss,
                                                             std::span<BossPiece* const> bosses) {
    const BossGlobalSettingParameter& setting = GetBossSetting(controller).Boss();
    CalculateOccupiedTileMap(controller, boss, bosses);
    JumpMoveData jump{.targetEntity = &boss, .initialDirection = boss.Direction()};
    Direction direction = boss.Direction();
    // A boss just created has no tile to come from, so it skips the look ahead and enters from a
    // side in its given direction.
    if (!boss.History().justCreated) {
        jump.fromTile = controller.GetTile(boss.X(), boss.Y());
        jump.toTile = SearchFromCurrentBossDirection(controller, boss);
        if (jump.toTile) return jump;
        // The draw runs from 0 to 99, so a setting of 30 turns the boss round in 30 of 100 cases,
        // 0 in none and 100 in all.
        const bool turnsRound = controller.Random().Next(0, 100) < setting.directionChangeProbability;
        if (turnsRound && IsDirection(direction)) direction = Opposite(direction);
    }
    jump.newMoveDirection = direction;
    jump.toTile = SearchFromNewDirection(controller, boss, direction);
    if (jump.toTile) return jump;
    EditorLogger::LogError("Cannot find new spawn tile!!");
    return std::nullopt;
}

void BossMoveStrategy::CalculateOccupiedTileMap(const PlayGameController& controller, const BossPiece& boss,
                                                std::span<BossPiece* const> bosses) {
    occupiedTileMap.clear();
    for (const Tile* tile : controller.Tiles()) {
        // Entries are added in the order of Tiles() but read by a tile's Index(), so the two must
        // agree. The boss itself is left out, or its own lane would be closed to it.
        occupiedTileMap.push_back(std::ranges::any_of(
            bosses, [&](const BossPiece* other) { return other != &boss && IsInLaneOf(*other, *tile); }));
    }
}

bool BossMoveStrategy::CanPlace(const PlayGameController& controller, const BossPiece& boss, int x,
                                int y) const {
    // Every tile under the boss must pass, and a null one fails. That test comes first because the
    // others use the tile.
    return std::ranges::all_of(
        controller.GetRectAreaTiles(x, y, boss.Width(), boss.Height()), [&](const Tile* tile) {
            return tile && !occupiedTileMap[static_cast<size_t>(tile->Index())] && !tile->IsLocked() &&
                   controller.IsInsideCurrentCamera(*tile) && !tile->PreventBossMove() && tile->Visible();
        });
}

Tile* BossMoveStrategy::SearchFromCurrentBossDirection(const PlayGameController& controller,
                                                       const BossPiece& boss) const {
    const auto isInSight = [&](const Tile* tile) { return tile && controller.IsInsideCurrentCamera(*tile); };
    // The first place tried is moveTiles ahead, and the boss moves on tile by tile from there.
    // With moveTiles 3 it tries 3 tiles ahead, then 4, then 5.
    Tile* origin = controller.GetTile(controller.GetTile(boss.X(), boss.Y()), boss.Direction(),
                                      GetBossSetting(controller).Boss().moveTiles);
    for (; origin; origin = origin->Neighbor(boss.Direction())) {
        const std::vector<Tile*> tiles =
            controller.GetRectAreaTiles(origin->X(), origin->Y(), boss.Width(), boss.Height());
        // A blocked place is only passed over, but one that reaches out of the camera's view ends
        // the search, and the boss has to enter anew.
        if (!std::ranges::all_of(tiles, isInSight)) return nullptr;
        if (CanPlace(controller, boss, origin->X(), origin->Y())) return origin;
    }
    return nullptr;
}

Tile* BossMoveStrategy::SearchFromNewDirection(PlayGameController& controller, const BossPiece& boss,
                                               Direction direction) const {
    if (!IsOrthogonal(direction)) return nullptr;
    const bool isVertical = GoesUpOrDown(direction);
    const int lastColumn = controller.Width() - boss.Width();
    const int lastRow = controller.Height() - boss.Height();
    std::vector<int> inward = Positions(isVertical ? lastRow : lastColumn);
    // Going down starts at the last row and going left at the last column, the sides that the boss
    // comes from. On 9 rows a boss of height 2 going down tries origin row 7 first, then 6.
    if (direction == Direction::DOWN || direction == Direction::LEFT) std::ranges::reverse(inward);
    std::vector<int> alongSide = Positions(isVertical ? lastColumn : lastRow);
    Shuffle(alongSide, controller.Random());
    // All places at one depth are tried before the next, so nearness to the side comes before
    // chance, and the shuffle only chooses among places equally near.
    for (const int depth : inward) {
        for (const int place : alongSide) {
            const int x = isVertical ? place : depth;
            const int y = isVertical ? depth : place;
            if (CanPlace(controller, boss, x, y)) return controller.GetTile(x, y);
        }
    }
    return nullptr;
}

}  // namespace board
