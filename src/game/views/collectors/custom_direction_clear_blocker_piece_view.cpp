/*
 * Draws one direction blocker from its entity, in two steps. Prepare sets what stays fixed for
 * this use of the view, namely place, scale, colour and rotation, while Redraw refreshes the two
 * numbers and runs again on each OnUpdate. A view that stands for a goal leaves Prepare at once,
 * and its picture comes from the switch that the base class makes in OnCreate.
 */
#include "game/views/collectors/custom_direction_clear_blocker_piece_view.h"

#include "engine/scene/drawing/sprite_drawer.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "game/board/pieces/collectors/custom_direction_clear_blocker_piece.h"
#include "game/board/setup/custom_color_index.h"
#include "game/views/cubes/custom_normal_piece_view.h"

#include <fmt/format.h>

namespace game {

using namespace engine;

const CustomDirectionClearBlockerPiece& CustomDirectionClearBlockerPieceView::Piece() const {
    // The cast is unchecked, so this view must only be given entities of that class.
    return static_cast<const CustomDirectionClearBlockerPiece&>(Entity());
}

void CustomDirectionClearBlockerPieceView::Prepare(board::Tile*, board::DrawMode mode) {
    // A goal's picture has no colour and no count.
    if (IsInMission()) return;
    PlaceOverRect(GoGame());
    // This has to follow PlaceOverRect, which sets a scale of its own. In the palette that is 0.5
    // both ways, and here the width goes back to 1 while the height stays at half.
    if (mode == board::DrawMode::EDITOR_FOR_PLACEMENT) GoGame().SetLocalScale({1, 0.5f, 1});
    SetColor();
    SetDirection();
    Redraw();
}

void CustomDirectionClearBlockerPieceView::OnUpdate(board::Tile* tile, board::Entity& entity,
                                                    board::Layer visibleMaxLayer) {
    CustomEntityView::OnUpdate(tile, entity, visibleMaxLayer);
    Redraw();
}

void CustomDirectionClearBlockerPieceView::SetColor() {
    using namespace CustomColorIndex;
    const board::ColorIndex color = Piece().Color();
    const bool isOpen = color == board::ColorIndex::NONE || color == board::ColorIndex::RANDOM;
    // A fixed colour outside RED to ORANGE is logged and drawn as the nearer end. No colour or a
    // random one is a normal setting, so it goes straight to red without a warning.
    const int drawn =
        isOpen ? RED.Value() : NearestDrawn("colour", color.Value(), RED.Value(), ORANGE.Value());
    spriteColor->SetSprite(fmt::format("block_{}", *ColorLetter(board::ColorIndex{drawn})));
}

void CustomDirectionClearBlockerPieceView::SetDirection() {
    // The root turns first because the riders read its angle below. With the root at 90 degrees
    // they get -90, which adds up to upright. A direction that is none falls back to UP.
    SetRotation(*tsRoot,
                board::IsDirection(Piece().Direction()) ? Piece().Direction() : board::Direction::UP);
    // It is drawn two tiles long.
    tsRoot->SetLocalScale(Piece().Width() == 1 && Piece().Height() == 1 ? 0.55f : 1);
    // What rides on it stays upright.
    for (SceneObject* rider : {&spriteColor->Object(), &textDurability->Object()})
        rider->SetLocalAngle(-tsRoot->LocalAngles().z);
}

void CustomDirectionClearBlockerPieceView::Redraw() {
    // An entity without durability shows 0 here.
    textDurability->SetText(std::to_string(Durability()));
    ShowEditorNumber(*textOrder, Piece().Order());
}

void CustomDirectionClearBlockerPieceView::Describe(Fields& fields) {
    CustomEntityView::Describe(fields);
    fields.Add("tsRoot", tsRoot)
        .Add("spriteColor", spriteColor)
        .Add("textDurability", textDurability)
        .Add("textOrder", textOrder);
}

}  // namespace game
