#pragma once

#include "board/view/tile_view.h"

namespace game {

// A tile of this game: a cell of the tray, behind which the pieces of the row below stand.
class CustomTileView final : public board::TileView {
public:
    void OnCreate(board::Tile& newTile, engine::Vec3 position, board::DrawMode mode) override;
    // The editor also sees the holes, and which of them let pieces through.
    void OnUpdateTile(board::Tile& updatedTile, board::DrawMode mode) override;
    // New pieces come in from three tiles farther up.
    engine::Vec3 GetLocalPosition(board::PlayGameView& playView, const board::Tile& startTile,
                                  const board::Tile& endTile, int order) const override;

    // Pushes what can move away from a place in the world. Ends with the last push.
    engine::Task<> AnimateShockWave(float strengthMultiplier, engine::Vec3 originPosition);
    // A rainbow's beam has reached the tile.
    void AnimateRainbow();
};

}  // namespace game
