/*
 * Draws the tools of the palette and writes their descriptions. ModifierView::Prepare decides
 * whether the background shows, and asks the subclass's DrawTool to set colour, text or angle and
 * to say whether there is anything to see. CommentModifierView stands apart: it replaces Prepare
 * and sets its text in every mode.
 */
#include "game/views/editor/modifier_views.h"

#include "board/entities/modifiers/modifiers.h"
#include "board/view/move/entity_move_strategy.h"
#include "engine/scene/drawing/sprite_drawer.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"

#include <fmt/format.h>

namespace game {

void ModifierView::Prepare(board::Tile*, board::DrawMode mode) {
    // The mode is tested first, so DrawTool does not run outside EDITOR_FOR_PLACEMENT, and label,
    // tint and angle then stay as they were.
    background->Object().SetActive(mode == board::DrawMode::EDITOR_FOR_PLACEMENT && DrawTool());
}

void ModifierView::Describe(engine::Fields& fields) {
    CustomEntityView::Describe(fields);
    fields.Add("background", background);
}

bool TileModifierView::DrawTool() {
    const auto& tool = *Entity().As<board::TileModifier>();
    if (tool.Visible()) {
        background->SetTint(engine::black);
        nameLabel->SetText("Basic Tile");
        // A visible tile that no piece can pass hides the background, though tint and text have
        // been set.
        return tool.CanPassPiece();
    }
    background->SetTint(tool.CanPassPiece() ? engine::Color{0, 1, 0} : engine::Color{1, 0, 0});
    nameLabel->SetText(tool.CanPassPiece() ? "Invisible Tile" : "Invisible\nObstacle Tile");
    return true;
}

std::string TileModifierView::GetDisplayText() const {
    const auto& tool = *Entity().As<board::TileModifier>();
    const auto word = [](bool flag) { return flag ? "True" : "False"; };
    return fmt::format("TileModifier\n - Visible : {}\n - CanPass : {}\n", word(tool.Visible()),
                       word(tool.CanPassPiece()));
}

void TileModifierView::Describe(engine::Fields& fields) {
    ModifierView::Describe(fields);
    fields.Add("nameLabel", nameLabel);
}

bool DropDirectionModifierView::DrawTool() {
    // Directions count eighths of a turn, clockwise from down.
    constexpr engine::Color directionColors[]{
        {1, 0, 0}, {1, 0.92156863f, 0.015686275f}, {0, 1, 0}, {0, 0, 1}};
    // The remainder keeps the index below within the table's four colours.
    const auto eighths =
        static_cast<size_t>(Entity().As<board::DropDirectionModifier>()->DropDirection()) % 8;
    background->Object().SetLocalAngle(-45 * static_cast<float>(eighths));
    // Even eighths are the straight directions and have a colour each; diagonals are white.
    // Direction 2 takes entry 1 and a turn of -90, direction 3 is white at -135.
    background->SetTint(eighths % 2 ? engine::white : directionColors[eighths / 2]);
    return true;
}

std::string DropDirectionModifierView::GetDisplayText() const {
    const auto* const tool = Entity().As<board::DropDirectionModifier>();
    if (!tool) return "";
    return fmt::format("{0}\n피스가 떨어지는 방향을 설정합니다 \nDirection: {1}", Name(tool->Index()),
                       Name(tool->DropDirection()));
}

void CommentModifierView::Prepare(board::Tile*, board::DrawMode) {
    commentText->SetText(Entity().As<board::CommentModifier>()->Comment());
}

void CommentModifierView::Describe(engine::Fields& fields) {
    CustomEntityView::Describe(fields);
    fields.Add("commentText", commentText);
}

}  // namespace game
