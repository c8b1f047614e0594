/*
 * Collects the tiles of a shape around a start: a ray, a diamond or clipped square, or a framed
 * rectangle. The functions keep no state and append to the caller's list without clearing it or
 * looking for repeats. The first two stop at or skip tiles outside the current camera, while
 * FindSquareTiles only needs the tile to exist.
 */
#include "board/abilities/tile_search_utility.h"

#include "board/model/controller/play_game_controller.h"
#include "board/model/rules/editor_logger.h"

#include <cstdlib>

#include <fmt/format.h>

namespace board::TileSearchUtility {

void FindAdjacentTile(const PlayGameController& controller, Tile* start, Direction direction,
                      std::vector<Tile*>& found, int limit) {
    if (!start) return;
    // A negative limit never reaches zero and so means no limit; a limit of 0 finds nothing.
    for (Tile* tile = start->Neighbor(direction); tile && limit != 0; tile = tile->Neighbor(direction)) {
        // Ends the whole walk, so tiles beyond a gap in the camera area are not reached.
        if (!controller.IsInsideCurrentCamera(*tile)) return;
        found.push_back(tile);
        if (limit > 0) --limit;
    }
}

void FindTileWithRange(const PlayGameController& controller, const Tile* center, std::vector<Tile*>& found,
                       int explosionRange, bool isRhombus) {
    if (!center) return;
    // With range 2 the diamond allows a distance of 2 and has 12 tiles. The square allows 3, which
    // cuts only its four corners and leaves 20. With range 1 it allows 2, so no corner is lost and
    // all 8 neighbours stay.
    const int farthest = isRhombus ? explosionRange : explosionRange + 1;
    for (int dy = -explosionRange; dy <= explosionRange; ++dy) {
        for (int dx = -explosionRange; dx <= explosionRange; ++dx) {
            Tile* const tile = controller.GetTile(center->X() + dx, center->Y() + dy);
            if (!tile || tile == center || !controller.IsInsideCurrentCamera(*tile)) continue;
            if (std::abs(dx) + std::abs(dy) <= farthest) found.push_back(tile);
        }
    }
}

void FindSquareTiles(const GameController& board, std::vector<Tile*>& found, int explosionRange, int centerX,
                     int centerY, int width, int height, FindSquareOptions options) {
    const int left = centerX - explosionRange;
    const int right = centerX + width - 1 + explosionRange;
    const int bottom = centerY - explosionRange;
    const int top = centerY + height - 1 + explosionRange;
    for (int x = left; x <= right; ++x) {
        for (int y = bottom; y <= top; ++y) {
            // For a 2 by 2 centre and range 1 the area has 16 tiles: 12 without the vertices, and
            // 8 if the centre is excluded too.
            const bool isVertex = (x == left || x == right) && (y == bottom || y == top);
            const bool isCenter = x >= centerX && x < centerX + width && y >= centerY && y < centerY + height;
            if (isVertex && options.Has(FindSquareOption::ExcludeVertices)) continue;
            if (isCenter && options.Has(FindSquareOption::ExcludeCenter)) continue;
            if (Tile* const tile = board.GetTile(x, y)) found.push_back(tile);
        }
    }
}

Directions GetDirections(LineDirection lineDirection) {
    if (lineDirection == LineDirection::HORIZONTAL) return {Direction::LEFT, Direction::RIGHT};
    if (lineDirection == LineDirection::VERTICAL) return {Direction::UP, Direction::DOWN};
    EditorLogger::LogError(fmt::format("INVALID LineDirection: {}", static_cast<int>(lineDirection)));
    return {};
}

}  // namespace board::TileSearchUtility
