/*
 * Holds the parts of the view that count what broke, draw it, or reach tiles one after the other.
 * With a lag, abilities and spreading go through Reach; without one they are left to InstantView.
 */
#include "support/noting_view.h"

#include "board/model/controller/game_controller.h"

#include <algorithm>

namespace board {

long NotingView::CountBroken(EntityIndex kind) const {
    return std::ranges::count(broken, kind, &Event::kind);
}

engine::Task<> NotingView::OnPrepareAbility(Ability& ability, std::span<Tile* const> targets,
                                            std::span<Tile* const> affected, TileCallback onTileComplete) {
    if (lag > 0) return Reach({affected.begin(), affected.end()}, std::move(onTileComplete));
    return InstantView::OnPrepareAbility(ability, targets, affected, std::move(onTileComplete));
}

// Takes its tiles by value because the task outlives the call, and the caller's span may be gone
// when it resumes. With a lag of 0.2 the third tile is reported after 0.03 seconds.
engine::Task<> NotingView::Reach(std::vector<Tile*> tiles, TileCallback onTileComplete) const {
    for (Tile* tile : tiles) {
        co_await engine::Delay(lag * 0.05);
        onTileComplete(*tile);
    }
}

engine::Task<> NotingView::OnSpreadPiece(Tile& start, std::span<Tile* const> end, Entity& createdEntity,
                                         TileCallback onTileComplete) {
    if (lag > 0) return Reach({end.begin(), end.end()}, std::move(onTileComplete));
    return InstantView::OnSpreadPiece(start, end, createdEntity, std::move(onTileComplete));
}

std::vector<std::string> NotingView::BrokenPicture(const GameController& board) const {
    std::vector<std::string> picture(static_cast<size_t>(board.Height()),
                                     std::string(static_cast<size_t>(board.Width()), '.'));
    for (const Event& event : broken) {
        // Row 0 of the picture is the top of the board, hence the flip of y. Several breaks on one
        // tile still give one x.
        picture[static_cast<size_t>(board.Height() - 1 - event.tile->Y())]
               [static_cast<size_t>(event.tile->X())] = 'x';
    }
    return picture;
}

}  // namespace board
