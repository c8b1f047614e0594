/*
 * Adapts the board's tile view to this game: depth by row, cell sprites, a higher entry for new
 * pieces, and two reactions to boosters. The shock wave asks the entity views on the tile whether
 * they can move, while the rainbow touches only the piece.
 */
#include "game/views/board/custom_tile_view.h"

#include "board/model/controller/then.h"
#include "board/view/play_game_view.h"
#include "engine/motion/object_tweens.h"
#include "engine/scene/drawing/sprite_drawer.h"
#include "game/views/custom_entity_view.h"

#include <ranges>

namespace game {

void CustomTileView::OnCreate(board::Tile& newTile, engine::Vec3 position, board::DrawMode mode) {
    // Higher rows are nearer.
    position.z = -10.f * static_cast<float>(newTile.Y());
    // Comes after the depth is set, so that the base class gets it: row 3 stands at -30, whatever
    // depth the caller gave.
    TileView::OnCreate(newTile, position, mode);
}

void CustomTileView::OnUpdateTile(board::Tile& updatedTile, board::DrawMode mode) {
    TileView::OnUpdateTile(updatedTile, mode);
    const char* cell = "board_cell";
    if (mode == board::DrawMode::EDITOR && !updatedTile.Visible()) cell = "editor_empty";
    // Checked last, so it wins: a hole that lets nothing through shows as "editor_immovable", not
    // "editor_empty".
    if (mode == board::DrawMode::EDITOR && !updatedTile.CanPassThroughPiece()) cell = "editor_immovable";
    Background().SetSprite(cell);
    Background().SetTint(engine::white);
}

engine::Vec3 CustomTileView::GetLocalPosition(board::PlayGameView& playView, const board::Tile& startTile,
                                              const board::Tile& endTile, int) const {
    const engine::Vec3 above{0, 3 * playView.TileSize().y};
    // The caller's order is replaced with 0, so it makes no difference to the offset.
    return TileView::GetLocalPosition(playView, startTile, endTile, 0) + above;
}

engine::Task<> CustomTileView::AnimateShockWave(float strengthMultiplier, engine::Vec3 originPosition) {
    const board::EntityArray fromTheTop = Tile().Entities().Sorted();
    board::TaskGroup pushes;
    for (const board::Entity* entity : fromTheTop | std::views::reverse) {
        auto* const view = dynamic_cast<CustomEntityView*>(GetEntityView(*entity));
        if (!view) continue;
        if (view->CanShockWaveMove())
            pushes.Add(view->React(view->DoShockWaveMove(originPosition, strengthMultiplier)));
        // Asked after the push, so a blocking entity may still move itself and only those after it
        // are spared. Entities without a CustomEntityView neither move nor block.
        if (view->BlockOtherShockWaveMove()) break;
    }
    return pushes.End();
}

void CustomTileView::AnimateRainbow() {
    // A tile without a piece does nothing. A piece still in an earlier punch is normally not at
    // scale 1 either, so a second beam leaves it alone.
    if (!Tile().Piece()) return;
    board::EntityView* const view = GetEntityView(*Tile().Piece());
    // A new piece that still pops up would keep the size of this moment.
    if (view && view->Object().LocalScale() == engine::Vec3{1, 1, 1})
        engine::PunchScale(view->Object(), {0.05f, 0.05f, 0.05f}, 3, 4).SetEase(engine::Ease::OutCirc);
}

}  // namespace game
