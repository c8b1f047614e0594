/*
 * Fills sprite slots with what a creator's parameter marks as selected. CustomDefaultCreatorView
 * runs the base step in OnCreate and OnUpdate and then Redraw, which fetches the creator and its
 * parameter and hands both lists to DrawSelections. That hides the slots before it fills them, so
 * none keeps a sprite from an earlier selection. In GAME mode Redraw only switches the background
 * off.
 */
#include "game/views/editor/creator_views.h"

#include "board/model/controller/creator.h"
#include "engine/scene/drawing/sprite_drawer.h"
#include "engine/scene/fields.h"
#include "foundation/diagnostics/debugger.h"

#include <algorithm>

namespace game {

using namespace engine;

void CreatorView::HideAllSelections() {
    for (SpriteDrawer* slot : selectionSprites) {
        if (slot) slot->Object().SetActive(false);
    }
}

void CreatorView::DrawSelections(std::span<const board::CreatorDetail> creatorDetails,
                                 std::span<const board::CreatorSelectionParameter> creatorSelections) {
    HideAllSelections();
    // Slots fill from the front, and unselected entries take none: with off, on, on, the second
    // and third entries land in slots 0 and 1.
    auto slot = selectionSprites.begin();
    for (const auto& [createdEntity, selected] : creatorSelections) {
        if (!selected) continue;
        // Entities match by CompareTo, not by pointer. A null createdEntity matches nothing, so it
        // ends in the warning below with an empty name.
        const auto detail = std::ranges::find_if(creatorDetails, [&](const board::CreatorDetail& each) {
            return createdEntity && each.entity->CompareTo(createdEntity) == 0;
        });
        if (detail == creatorDetails.end()) {
            foundation::Debugger::Warning("creatorDetail not found: " +
                                          (createdEntity ? createdEntity->ToString() : ""));
            return;
        }
        if (slot == selectionSprites.end()) return;
        SetSprite(*slot++, *detail);
    }
}

void CreatorView::SetSprite(SpriteDrawer* slot, const board::CreatorDetail& detail) {
    // A null slot has been used up all the same: the caller has stepped past it, and this detail
    // stays undrawn.
    if (!slot) return foundation::Debugger::Warning("child not found: " + detail.name);
    slot->Object().SetActive(true);
    slot->SetSprite(detail.spriteName);
}

void CreatorView::Describe(Fields& fields) {
    CustomEntityView::Describe(fields);
    fields.Add("selectionSprites", selectionSprites);
}

void CustomDefaultCreatorView::OnCreate(board::Tile* tile, board::Entity& newEntity, board::DrawMode mode,
                                        board::Layer visibleMaxLayer,
                                        std::unique_ptr<board::IEntityMoveStrategy> strategy) {
    CreatorView::OnCreate(tile, newEntity, mode, visibleMaxLayer, std::move(strategy));
    // Redraw reads Entity() and DrawMode(), not the arguments, so the base call goes first.
    Redraw();
}

void CustomDefaultCreatorView::OnUpdate(board::Tile* tile, board::Entity& entity,
                                        board::Layer visibleMaxLayer) {
    CreatorView::OnUpdate(tile, entity, visibleMaxLayer);
    Redraw();
}

void CustomDefaultCreatorView::Redraw() {
    // The slots stand on the background, and are hidden with it.
    background->SetActive(DrawMode() != board::DrawMode::GAME);
    if (DrawMode() == board::DrawMode::GAME) return;
    const board::Creator* const creator = board::Creator::From(Entity());
    const auto* const parameter = dynamic_cast<const board::CreatorParameter*>(Entity().GetParameter());
    // Having no selections is no error: the slots are emptied while the background stays on.
    if (!creator || !parameter || !parameter->creatorSelections) return HideAllSelections();
    DrawSelections(creator->CreatorDetails(), *parameter->creatorSelections);
}

void CustomDefaultCreatorView::Describe(Fields& fields) {
    CreatorView::Describe(fields);
    fields.Add("background", background);
}

}  // namespace game
