/*
 * Lays the frame over the scene object that the popup is opened with, sets the tutorial text above
 * it and starts the hand's arrow animation. A tap on the frame vibrates and closes the popup.
 */
#include "game/meta/popups/tab_tutorial_popup.h"

#include "engine/graphics/units.h"
#include "engine/motion/animator.h"
#include "engine/scene/fields.h"
#include "engine/scene/layout_rect.h"
#include "engine/scene/scene_object.h"
#include "game/ui/widgets/haptic_helper.h"
#include "ui/popup/popup_manager.h"

namespace game {

void TabTutorialPopup::OnWillEnter(const ui::AnyValue& param) {
    // Without a target the frame and the text keep their place, and only the hand moves.
    if (const auto target = param.Or<engine::Handle<engine::SceneObject>>()) SetPos(*target);
    PlayHandAnim();
}

void TabTutorialPopup::SetPos(const engine::SceneObject& target) {
    engine::Vec3 place = target.WorldPosition();
    if (const engine::LayoutRect* const rect = target.Rect()) {
        // The bar's buttons have their pivot in a corner.
        const engine::Vec2 middle = rect->WorldArea().Centre();
        // The area gives only x and y, so the depth stays the target's own.
        place = {middle.x, middle.y, place.z};
        tsTab->SetSize(rect->Size());
    }
    tsTab->Object().SetWorldPosition(place);
    // Centred across, three world units above the point just chosen.
    tsTutorial->SetWorldPosition({0, place.y + 3 * engine::worldUnit, 0});
}

void TabTutorialPopup::PlayHandAnim() {
    handAnimator->SetTrigger("ArrowMoveDown");
}

void TabTutorialPopup::OnClickPlayButton() {
    HapticHelper::VibrateLevel1();
    ui::PopupManager::Close();
}

void TabTutorialPopup::Describe(engine::Fields& fields) {
    fields.Add("tsTutorial", tsTutorial)
        .Add("handAnimator", handAnimator)
        .Operation("OnClickPlayButton", [this] { OnClickPlayButton(); });
}

}  // namespace game
