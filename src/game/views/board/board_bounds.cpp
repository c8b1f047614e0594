/*
 * Draws the frame around the shown tiles from pooled sprites. Redraw hands back the previous
 * pieces and then visits the tiles: a shown one adds outer corners and edges, a hidden one adds
 * the inner corners. Which piece goes where follows only from which neighbours are shown, and one
 * table serves both kinds of corner. Each choice ends in Add, which hangs the sprite under the
 * tile's view and records it in `pieces`, the list that the next Abandon empties.
 */
#include "game/views/board/board_bounds.h"

#include "board/view/play_game_view.h"
#include "engine/scene/drawing/sprite_drawer.h"
#include "foundation/diagnostics/guard.h"
#include "resources/pool/pool.h"

#include <stdexcept>

#include <fmt/format.h>

namespace game {

using board::Direction;
using board::Tile;

namespace {

// What lies beyond the border of the board isn't shown.
bool IsShown(const Tile* tile) {
    return tile && tile->CanShow(board::DrawMode::GAME);
}

struct Corner {
    Direction side, end, diagonal;
    const char* sideName;
    const char* endName;
    engine::Vec2 outward;
};

// The two names are put into the pool's item name, so the first row yields
// "TileEdgeOutTopCornerLeft" or "TileEdgeInTopCornerLeft". `outward` only carries the signs of the
// offset.
constexpr Corner corners[] = {
    {Direction::LEFT, Direction::UP, Direction::UP_LEFT, "Left", "Top", {-1, 1}},
    {Direction::LEFT, Direction::DOWN, Direction::DOWN_LEFT, "Left", "Bottom", {-1, -1}},
    {Direction::RIGHT, Direction::UP, Direction::UP_RIGHT, "Right", "Top", {1, 1}},
    {Direction::RIGHT, Direction::DOWN, Direction::DOWN_RIGHT, "Right", "Bottom", {1, -1}},
};

}  // namespace

void BoardBounds::Redraw(board::PlayGameView& view) {
    Abandon();
    foundation::Guard("BoardBounds.Redraw", [&] {
        for (const Tile* tile : view.Controller().Tiles()) {
            if (IsShown(tile)) {
                AddOuterCorners(view, *tile);
                AddEdges(view, *tile);
            } else {
                AddInnerCorners(view, *tile);
            }
        }
    });
}

void BoardBounds::Abandon() {
    // The list is emptied before the pieces go back, so a second call finds nothing to return.
    // Handles that no longer lead to an object are skipped.
    for (const auto& piece : std::exchange(pieces, {})) {
        if (piece) resources::Pool::Abandon(*piece);
    }
}

void BoardBounds::AddInnerCorners(board::PlayGameView& view, const Tile& tile) {
    for (const Corner& corner : corners) {
        // A hidden tile in the crook of two shown ones gets the corner. With its left and upper
        // neighbours shown it sits at (-2.5, 4); a hole shown on all four sides gets four.
        if (!IsShown(tile.Neighbor(corner.side)) || !IsShown(tile.Neighbor(corner.end))) continue;
        Add(view, tile, fmt::format("TileEdgeIn{}Corner{}", corner.endName, corner.sideName),
            corner.outward * engine::Vec2{2.5f, 4});
    }
}

void BoardBounds::AddOuterCorners(board::PlayGameView& view, const Tile& tile) {
    for (const Corner& corner : corners) {
        // All three neighbours around the corner must be hidden. Where only the diagonal one is
        // shown, no outer corner is drawn.
        if (IsShown(tile.Neighbor(corner.side)) || IsShown(tile.Neighbor(corner.end)) ||
            IsShown(tile.Neighbor(corner.diagonal))) {
            continue;
        }
        Add(view, tile, fmt::format("TileEdgeOut{}Corner{}", corner.endName, corner.sideName),
            corner.outward * engine::Vec2{2.5f, 5});
    }
}

// A piece of edge joins a tile with the next one to the right or below: the last one of a row ends in its
// corners.
void BoardBounds::AddEdges(board::PlayGameView& view, const Tile& tile) {
    const engine::Vec2 size = view.TileSize();
    // Of two shown tiles side by side with nothing above them, the left one adds the top edge and
    // the right one adds none, so a joint is drawn once.
    const auto joins = [&](Direction open, Direction next) {
        const Tile* const neighbour = tile.Neighbor(next);
        return !IsShown(tile.Neighbor(open)) && IsShown(neighbour) && !IsShown(neighbour->Neighbor(open));
    };
    const float up = size.y / 2 + 8;
    const float right = size.x / 2 + 1.5f;
    if (joins(Direction::UP, Direction::RIGHT)) Add(view, tile, "TileEdgeCenterTop", {0, up}, {size.x, 0});
    if (joins(Direction::DOWN, Direction::RIGHT))
        Add(view, tile, "TileEdgeCenterBottom", {0, -up}, {size.x, 0});
    if (joins(Direction::LEFT, Direction::DOWN))
        Add(view, tile, "TileEdgeCenterLeft", {-right, 0}, {0, size.y});
    if (joins(Direction::RIGHT, Direction::DOWN))
        Add(view, tile, "TileEdgeCenterRight", {right, 0}, {0, size.y});
}

void BoardBounds::Add(board::PlayGameView& view, const Tile& tile, const std::string& itemName,
                      engine::Vec2 position, engine::Vec2 size) {
    const board::TileView* const tileView = view.GetTileView(tile);
    // Pieces added before the throw are already in `pieces`, so the next Abandon still returns
    // them.
    if (!tileView) throw std::runtime_error(fmt::format("The tile ({}, {}) has no view", tile.X(), tile.Y()));
    auto* const piece = resources::Pool::GetItem<engine::SpriteDrawer>(itemName, &tileView->Object());
    piece->UseOwnSize();
    const engine::Vec2 own = piece->Size();
    // Each axis falls back separately: {size.x, 0} stretches the piece to the width of a tile and
    // keeps its thickness.
    piece->SetSize({size.x > 0 ? size.x : own.x, size.y > 0 ? size.y : own.y});
    piece->Object().ResetPlace();
    piece->Object().SetLocalPosition(position);
    pieces.push_back(piece->Object());
}

}  // namespace game
