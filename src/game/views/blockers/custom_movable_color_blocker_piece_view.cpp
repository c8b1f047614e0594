/*
 * Draws a coloured macaron as a single sprite, whose name is put together from the colour of the
 * entity. Nothing is remembered between updates, so a changed colour shows at the next OnUpdate.
 */
#include "game/views/blockers/custom_movable_color_blocker_piece_view.h"

#include "engine/scene/drawing/sprite_drawer.h"
#include "engine/scene/fields.h"
#include "game/views/blockers/blocker_colors.h"

#include <fmt/format.h>

namespace game {

using namespace engine;

void CustomMovableColorBlockerPieceView::OnUpdate(board::Tile*, board::Entity&, board::Layer) {
    Redraw();
}

void CustomMovableColorBlockerPieceView::Redraw() {
    const bool isGoal = DrawMode() == board::DrawMode::MISSION_FOR_PLACEMENT;
    // A goal picture has one fixed sprite, whatever the colour; in play the name ends in the
    // colour's letter.
    sprite->SetSprite(isGoal ? "macaron_m" : fmt::format("macaron_{}", NamesOf(Entity().GetColor()).letter));
}

void CustomMovableColorBlockerPieceView::Break(board::PlayGameView& playView) {
    PlayHitSound("macaron");
    CreateEffect(playView, fmt::format("Crash_Macaron_{}", NamesOf(Entity().GetColor()).capital));
}

void CustomMovableColorBlockerPieceView::Describe(Fields& fields) {
    BlockerView::Describe(fields);
    fields.Add("sprite", sprite);
}

}  // namespace game
