/*
 * Holds the two overrides that must act: each hands its tiles to the callback, in the order of the
 * span, before it returns an empty Task.
 */
#include "board/model/controller/instant_view.h"

namespace board {

engine::Task<> InstantView::OnPrepareAbility(Ability&, std::span<Tile* const>,
                                             std::span<Tile* const> affectedTiles,
                                             TileCallback onTileComplete) {
    for (Tile* tile : affectedTiles)
        onTileComplete(*tile);
    return {};
}

engine::Task<> InstantView::OnSpreadPiece(Tile&, std::span<Tile* const> end, Entity&,
                                          TileCallback onTileComplete) {
    for (Tile* tile : end)
        onTileComplete(*tile);
    return {};
}

}  // namespace board
