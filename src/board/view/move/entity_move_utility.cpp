/*
 * Turns board directions into vectors and tells whether a move touches a tile that is shown.
 */
#include "board/view/move/entity_move_utility.h"

#include "board/view/play_game_view.h"

namespace board::EntityMoveUtility {

engine::Vec2 GetOutDirection(Direction direction) {
    if (!IsOrthogonal(direction)) return {};
    // The direction's value is the index, so the table must keep the order of the enum.
    const Coordinate offset = DIRECTION_OFFSETS[static_cast<size_t>(direction)];
    return {static_cast<float>(offset.Column), static_cast<float>(offset.Row)};
}

bool IsMovingVisible(const PlayGameView& playView, const Tile& start, const Tile& end, DrawMode drawMode) {
    // A missing tile, as Down() may give, counts as unseen.
    const auto isVisible = [&](const Tile* tile) {
        return tile && playView.Controller().IsInsideCurrentCamera(*tile) && tile->CanShow(drawMode);
    };
    return isVisible(&start) || isVisible(&end) || isVisible(end.Down());
}

}  // namespace board::EntityMoveUtility
