#include "game/meta/pass/track/premium_pass_popup_unlock.h"

#include "engine/core/tasks/waits.h"
#include "engine/motion/animator.h"
#include "engine/scene/drawing/sorting.h"
#include "engine/scene/fields.h"
#include "game/ui/widgets/animator_constant.h"
#include "resources/sound/qj_sound_helper.h"

namespace game {

using namespace engine;

void PremiumPassPopupUnlock::SetCanvasLayer(const Canvas& canvas) {
    unlockCanvas->SetSortingLayer(canvas.SortingLayer());
    unlockCanvas->SetSortingOrder(canvas.SortingOrder() + 1000);
}

Task<> PremiumPassPopupUnlock::AnimPremiumUnlock() {
    isCompleteTask = {};
    isShineOffTask = {};
    premiumUnlockAnimator->PlayFromStart(AnimatorConstant::On);
    shineAnimator->PlayFromStart(AnimatorConstant::On);
    co_await Delay(1);
    premiumUnlockAnimator->Play(AnimatorConstant::Off);
    co_await isShineOffTask.Completion();
    shineAnimator->Play(AnimatorConstant::Off);
    co_await isCompleteTask.Completion();
}

void PremiumPassPopupUnlock::Describe(Fields& fields) {
    fields.Add("unlockCanvas", unlockCanvas)
        .Add("shineAnimator", shineAnimator)
        .Add("premiumUnlockAnimator", premiumUnlockAnimator)
        .Operation("Unlock", [] { resources::QJSoundHelper::Play("pass_unlock"); })
        .Operation("ShineOff", [this] { isShineOffTask.SetResult(true); })
        .Operation("Complete", [this] { isCompleteTask.SetResult(true); });
}

}  // namespace game
