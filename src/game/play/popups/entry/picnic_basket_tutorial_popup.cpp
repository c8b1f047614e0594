/*
 * Starts the pointing hand when the popup opens, and closes the popup with a light buzz on a tap.
 */
#include "game/play/popups/entry/picnic_basket_tutorial_popup.h"

#include "engine/motion/animator.h"
#include "engine/scene/fields.h"
#include "game/ui/widgets/animator_constant.h"
#include "game/ui/widgets/haptic_helper.h"
#include "ui/popup/popup_manager.h"

namespace game {

void PicnicBasketTutorialPopup::PlayHandAnim() {
    // `at` throws on a missing key, so TutorialDict has to keep its "ArrowMoveDown" entry.
    handAnimator->SetTrigger(AnimatorConstant::TutorialDict.at("ArrowMoveDown"));
}

void PicnicBasketTutorialPopup::OnClickClose() {
    HapticHelper::VibrateLevel1();
    ui::PopupManager::Close();
}

void PicnicBasketTutorialPopup::Describe(engine::Fields& fields) {
    fields.Add("handAnimator", handAnimator).Operation("OnClickClose", [] { OnClickClose(); });
}

}  // namespace game
