/*
 * Chooses the picture of an editor tool once, when its view is created. A TileModifier gets one of
 * three sprites, a DropDirectionModifier turns the sprite that is there, and other entities leave
 * it untouched.
 */
#include "game/views/editor/modifier_view.h"

#include "board/entities/modifiers/modifiers.h"
#include "engine/scene/fields.h"
#include "engine/scene/sprite_drawer.h"

namespace game {

void ModifierView::OnCreate(board::Tile* tile, board::Entity& newEntity, board::DrawMode mode,
                            board::Layer visibleMaxLayer,
                            std::unique_ptr<board::IEntityMoveStrategy> strategy) {
    CustomEntityView::OnCreate(tile, newEntity, mode, visibleMaxLayer, std::move(strategy));
    if (const auto* const tool = dynamic_cast<const board::TileModifier*>(&newEntity)) {
        const char* const hole = tool->CanPassPiece() ? "editor_empty" : "editor_immovable";
        // Visible() decides first: a visible tile shows editor_tile whether or not pieces can pass
        // it.
        sprite->SetSprite(tool->Visible() ? "editor_tile" : hole);
    } else if (const auto* const drop = dynamic_cast<const board::DropDirectionModifier*>(&newEntity)) {
        // The arrow is drawn pointing up; directions count eighths of a turn, clockwise from down.
        sprite->Object().SetLocalAngle(180 - 45 * static_cast<float>(drop->DropDirection()));
    }
}

void ModifierView::Describe(engine::Fields& fields) {
    CustomEntityView::Describe(fields);
    fields.Add("sprite", sprite);
}

}  // namespace game
