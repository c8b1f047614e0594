/*
 * Covers the play page while a booster is aimed at the board, and greys the tiles that it cannot
 * hit. Switching the mask first toggles its children as the base class does, then either tints the
 * drawers on those tiles or gives them back their colours. The saved list of drawers and colours
 * links the two directions, so both have to go through it. A tap that meets no usable piece ends
 * the aiming through the play page.
 */
#include "game/play/masks/play_mask_handler.h"

#include "board/view/entity_view.h"
#include "board/view/input/input_handler.h"
#include "board/view/tile_view.h"
#include "engine/scene/drawing/sprite_drawer.h"
#include "engine/scene/fields.h"
#include "engine/scene/scene.h"
#include "foundation/diagnostics/debugger.h"
#include "game/board/progress/player_info.h"
#include "game/meta/tutorials/level/tutorial_popup.h"
#include "game/play/play_page.h"
#include "game/views/play/custom_play_game_view.h"

#include <algorithm>

namespace game {

using namespace engine;

// A booster that is not listed here has its button neither lifted nor put back by this mask.
static constexpr BoosterType ingameBoosterTypes[] = {BoosterType::HAMMER, BoosterType::HORIZONTAL,
                                                     BoosterType::VERTICAL, BoosterType::SHUFFLE};
static constexpr board::EntityIndex entitiesToHide[] = {board::EntityIndex::CREATOR_PIECE};

void PlayMaskHandler::ToggleMaskSelf(bool active) {
    MaskHandler::ToggleMaskSelf(active);
    UpdateTilesToHide(active);
}

void PlayMaskHandler::UpdateBoosterOrderInLayerSelf(BoosterType selected) {
    // NONE matches no button, so all of them go back to their places instead of being compared
    // with it.
    if (selected == BoosterType::NONE) return UpdateBoosterOrderInLayerToDefaultSelf();
    for (const BoosterType type : ingameBoosterTypes)
        ToggleBoosterOrderInLayer(type, selected);
}

void PlayMaskHandler::UpdateBoosterOrderInLayerToDefaultSelf() {
    for (const BoosterType type : ingameBoosterTypes)
        PutBackButton(type);
}

void PlayMaskHandler::HideEntities() {
    const board::PlayGameController* const controller = PlayerInfo::TryToGetGameController();
    foundation::Debugger::Assert(controller != nullptr, "Error : Game is NOT playing");
    // Earlier tints are undone before new ones are noted. Otherwise a second call while the mask
    // is up would save the grey as the original colour, and the pieces would stay grey for good.
    UnHideEntities();
    if (!controller) return;
    for (const board::TileView* tileView : PlayPage::Instance()->View().AllTileViews()) {
        const board::Entity* const piece = tileView->Tile().Piece();
        if (!piece || std::ranges::count(entitiesToHide, piece->Index()) == 0) continue;
        // The piece decides whether a tile is shaded, but then each entity view on that tile is
        // shaded with it.
        for (const board::EntityView* view : tileView->EntityViews()) {
            for (SpriteDrawer* drawer : view->Object().AllBelow<SpriteDrawer>(Search::Active)) {
                hiddenRenderers.emplace_back(drawer, drawer->Tint());
                drawer->SetTint({0.5f, 0.5f, 0.5f, 1});
            }
        }
    }
}

void PlayMaskHandler::UnHideEntities() {
    // The list is emptied as it is read, so a second call changes nothing. A drawer that has gone
    // in the meantime is skipped.
    for (const auto& [drawer, tint] : std::exchange(hiddenRenderers, {})) {
        if (drawer) drawer->SetTint(tint);
    }
}

bool PlayMaskHandler::IsClickingBoard() const {
    const SceneObject* const hit = board::InputHandler::Raycast(GetScene().Input().PointerPosition());
    const board::PlayGameController* const controller = PlayerInfo::TryToGetGameController();
    if (!hit || !controller) return false;
    const board::Tile* const tile = controller->GetTile(TouchHandler::GetTileIndexByObject(*hit));
    // A tile that is hidden, empty, has a creator or lies outside the current camera counts as
    // background, so a tap on it can cancel the booster.
    return tile && tile->Visible() && tile->Piece() && !tile->HasCreator() &&
           controller->IsInsideCurrentCamera(*tile);
}

void PlayMaskHandler::OnClickMiddleBackground() {
    // A frame later, when the board has had its look at the same tap.
    if (!hideEverythingExceptBooster && !IsClickingBoard() && !TutorialPopup::IsProcessingTutorial())
        StartRoutine(PlayPage::Instance()->CancelBooster());
}

void PlayMaskHandler::Describe(Fields& fields) {
    fields.Operation("OnClickMiddleBackground", [this] { OnClickMiddleBackground(); });
}

}  // namespace game
