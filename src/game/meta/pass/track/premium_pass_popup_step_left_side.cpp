#include "game/meta/pass/track/premium_pass_popup_step_left_side.h"

#include "engine/motion/animator.h"
#include "engine/motion/object_tweens.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "game/meta/pass/track/premium_pass_popup.h"
#include "game/ui/widgets/animator_constant.h"

namespace game {

using namespace engine;

void PremiumPassPopupStepLeftSide::Init(ShownStep shown) {
    SetTier(shown);
    SetLock(*shown.step);
}

void PremiumPassPopupStepLeftSide::SetTier(ShownStep shown) {
    goStarImage->SetActive(shown->IsStart());
    tierText->Object().SetActive(!shown->IsStart());
    tierText->SetText(std::to_string(shown.index + 1));
}

void PremiumPassPopupStepLeftSide::SetLock(const PremiumPassStep& step) {
    const bool isLocked = step.IsPremium() && PremiumPassPopup::LooksLocked();
    goLock->SetActive(isLocked);
    lockBg->SetOpacity(1);
    leftSideButton->SetInteractable(isLocked);
}

void PremiumPassPopupStepLeftSide::AnimPremiumUnlock() {
    if (!goLock->IsActive()) return;
    leftSideButton->SetInteractable(false);
    FadeTo(*lockBg, 0, 0.7);
    lockAnimator->Play(AnimatorConstant::PremiumPassDrop);
}

void PremiumPassPopupStepLeftSide::Describe(Fields& fields) {
    fields.Add("goStarImage", goStarImage)
        .Add("tierText", tierText)
        .Add("goLock", goLock)
        .Add("lockAnimator", lockAnimator)
        .Add("lockBg", lockBg)
        .Add("leftSideButton", leftSideButton);
}

}  // namespace game
