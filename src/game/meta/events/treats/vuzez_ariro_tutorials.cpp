/*
 * Runs the two pointing tutorials of the treats, one for the event popup's information button and
 * one for a cube on the board. The second waits until the play is at rest and no popup is open,
 * picks a cube, lifts its view above the curtain and opens the popup at its place. The cube's
 * renderers are set back once the popup has been awaited.
 */
#include "game/meta/events/treats/vuzez_ariro_tutorials.h"

#include "board/view/entity_view.h"
#include "board/view/tile_view.h"
#include "engine/core/frame_loop.h"
#include "engine/motion/animator.h"
#include "engine/scene/fields.h"
#include "game/board/pieces/custom_normal_piece.h"
#include "game/meta/events/treats/vuzez_ariro_manager.h"
#include "game/play/play_page.h"
#include "game/ui/widgets/animator_constant.h"
#include "game/ui/widgets/haptic_helper.h"
#include "game/views/play/custom_play_game_view.h"
#include "ui/popup/popup_manager.h"

namespace game {

using namespace engine;

void VuzezAriroInfoTutorialPopup::OnWillEnter(const ui::AnyValue&) {
    handAnimator->Play(AnimatorConstant::TutorialDict.at("ArrowMoveUp"));
}

void VuzezAriroInfoTutorialPopup::OnClickClose() {
    HapticHelper::VibrateLevel1();
    ui::PopupManager::Close();
}

void VuzezAriroInfoTutorialPopup::Describe(Fields& fields) {
    fields.Add("handAnimator", handAnimator).Operation("OnClickClose", [] { OnClickClose(); });
}

// Of the cubes that nothing covers, the one nearest to the middle. May be none.
static board::Tile* FindTreatToPointAt(CustomPlayGameController& controller) {
    // Doubling the coordinates avoids halving the board's size. The result is twice the distance,
    // which is enough for comparing.
    const auto distance = [&controller](const board::Tile& tile) {
        return Vec2{static_cast<float>(2 * tile.X() - controller.Width()),
                    static_cast<float>(2 * tile.Y() - controller.Height())}
            .Length();
    };
    board::Tile* nearest = nullptr;
    for (board::Tile* tile : controller.PlayingTiles()) {
        const auto* const cube = tile->GetEntity<CustomNormalPiece>();
        if (!cube || !cube->IsVuzezAriro() || tile->Entities().size() != 1) continue;
        // On a tie the tile that comes first in PlayingTiles stays.
        if (!nearest || distance(*tile) < distance(*nearest)) nearest = tile;
    }
    return nearest;
}

Task<> VuzezAriroPlayTutorialPopup::CheckVuzezAriroPlayTutorial(PlayPage& page) {
    if (!VuzezAriroManager::Instance().CanPlayTutorial()) co_return;
    board::Tile* tile = nullptr;
    // Looks again until a cube is found, so a level without a free one just keeps this task
    // waiting.
    co_await WaitUntil([&page, &tile] {
        if (page.IsWaitingForPlayer() && !ui::PopupManager::CurrentPopup() && !ui::PopupManager::IsChanging())
            tile = FindTreatToPointAt(*page.Controller());
        return tile != nullptr;
    });

    const Handle<board::EntityView> cube =
        page.View().GetTileView(*tile)->GetEntityView(*tile->GetEntity<CustomNormalPiece>());
    if (!cube) co_return;
    // Above the curtain.
    cube->ResetRenderers("Popup");
    co_await ui::PopupManager::ShowAsync("VuzezAriroPlayTutorialPopup", cube->Object().WorldPosition());
    // Tested again, because the cube's view may have gone while the popup was awaited.
    if (cube) cube->ResetRenderers("Game");
}

void VuzezAriroPlayTutorialPopup::OnWillEnter(const ui::AnyValue& param) {
    BasePopupHandler::OnWillEnter(param);
    pointer->SetWorldPosition({param.Or<Vec3>().Flat(), 0});
    // Marked on entering, so the tutorial counts as shown however it is closed.
    VuzezAriroManager::Instance().SetHasShownPlayTutorial(true);
}

void VuzezAriroPlayTutorialPopup::Describe(Fields& fields) {
    BasePopupHandler::Describe(fields);
    fields.Add("pointer", pointer);
}

}  // namespace game
