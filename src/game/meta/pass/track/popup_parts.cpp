/*
 * Runs the gauge, the lock line, the activate button and the unlock effect of the pass popup. The
 * gauge and the button read their state from PremiumPassHelper when they are called and do not
 * follow later changes. The lock line and the unlock effect start an animator and then wait for a
 * task that a named operation, registered in Describe, completes. If that operation never runs,
 * the wait does not end.
 */
#include "game/meta/pass/track/popup_parts.h"

#include "engine/core/tasks/waits.h"
#include "engine/motion/animator.h"
#include "engine/scene/drawing/sorting.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "engine/scene/layout_rect.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/button.h"
#include "game/meta/pass/premium_pass_helper.h"
#include "game/meta/pass/track/premium_pass_popup.h"
#include "game/meta/pass/track/steps_area_handler.h"
#include "game/ui/widgets/animator_constant.h"
#include "game/ui/widgets/gauge.h"
#include "game/ui/widgets/sfx_sound_interval_helper.h"

namespace game {

using namespace engine;

// -- the gauge

void PremiumPassPopupGauge::Init(int stepIndex, const PremiumPassStep& step) {
    // Init may run again on the same gauge. Without this, one click would then call the listener
    // several times.
    button->RemoveAllListeners();
    button->AddListener(PremiumPassPopup::OnClickInfoButton);
    SetGaugeInstantly();
    SetRightSide(stepIndex, step);
}

void PremiumPassPopupGauge::SetGaugeInstantly() {
    // Shows the Popup progress, not the Total one, as that is where AnimProgressUI starts.
    gauge->UpdateGaugeInstantly(PremiumPassHelper::GetLocalCount(ProgressType::Popup),
                                PremiumPassHelper::GetLocalGoal(ProgressType::Popup));
}

void PremiumPassPopupGauge::SetRightSide(int stepIndex, const PremiumPassStep& step) {
    // The special reward has its own idle state and leaves before the tier number is set.
    if (step.IsSpecialReward()) return animator->Play(AnimatorConstant::PremiumPassBonusIdle);
    animator->Play(AnimatorConstant::PremiumPassFullIdle);
    // Indices start at 0 and the shown tiers at 1, so step 0 reads as 1.
    tierText->SetText(std::to_string(stepIndex + 1));
}

void PremiumPassPopupGauge::AnimUpgradeTier(int stepIndex) {
    tierText->SetText(std::to_string(stepIndex + 1));
    // The index must name a step of the track, as the result is used without a null check. Playing
    // from the start lets the clip run again when several tiers are gained in a row.
    animator->PlayFromStart(PremiumPassHelper::GetStep(stepIndex)->IsSpecialReward()
                                ? AnimatorConstant::PremiumPassBonus
                                : AnimatorConstant::PremiumPassFull);
    SFXSoundIntervalHelper::Play("pass_tier");
}

Task<> PremiumPassPopupGauge::AnimProgressUI() {
    const int from = PremiumPassHelper::GetStepIndex(ProgressType::Popup);
    const int dest = PremiumPassHelper::GetStepIndex(ProgressType::Total);
    // Nothing to animate when the popup is already ahead of the total.
    if (from > dest) co_return;
    // Each round fills one finished step and moves on to the next. From step 2 to 4 it fills step
    // 2, shows tier 4, fills step 3 and shows tier 5; the rest of step 4 follows below.
    for (int i = from; i < dest; ++i) {
        const int goal = PremiumPassHelper::GetLocalGoal(i);
        co_await gauge->UpdateGaugeAnim(goal, goal, Gauge::Sound::Ticks, 0.6f);
        AnimUpgradeTier(i + 1);
        // Empties the gauge and sets the next goal, so the next fill starts from 0.
        gauge->UpdateGaugeInstantly(0, PremiumPassHelper::GetLocalGoal(i + 1));
    }

    const int goal = PremiumPassHelper::GetLocalGoal(dest);
    // With no keys in the current step there is nothing to count up, so the gauge is set without
    // ticks or waiting.
    if (const int count = PremiumPassHelper::GetLocalCount(ProgressType::Total); count != 0) {
        co_await gauge->UpdateGaugeAnim(count, goal, Gauge::Sound::Ticks, 1);
    } else {
        gauge->UpdateGaugeInstantly(0, goal);
    }
    // The loop plays an upgrade only on the way into a step, so completing the whole track gets
    // its own here.
    if (PremiumPassHelper::IsAllClear(ProgressType::Total)) AnimUpgradeTier(dest);
}

void PremiumPassPopupGauge::Describe(Fields& fields) {
    fields.Add("button", button).Add("gauge", gauge).Add("tierText", tierText).Add("animator", animator);
}

// -- the lock line

void PremiumPassPopupLockLine::SetActive(bool isActive) {
    Object().SetActive(isActive);
}

void PremiumPassPopupLockLine::SetPos(int stepIndex, float stepHeight) {
    // The start rewards take the first cells of the area, so track steps are shifted down by their
    // number.
    const auto cell = static_cast<float>(stepIndex + PremiumPassPopupStepsAreaHandler::startCells);
    // Half a cell more puts the line at the middle of its cell, with y growing downwards as a
    // negative value: cell 3 at a height of 100 gives -350.
    myRectTf->SetAnchoredPosition({myRectTf->AnchoredPosition().x, -(cell + 0.5f) * stepHeight});
    // Makes the line the last child of its parent. Children added afterwards come behind it until
    // SetPos runs again.
    Object().SetSiblingIndex(Object().Parent()->ChildCount() - 1);
}

Task<> PremiumPassPopupLockLine::AnimLock() {
    // Renewed before the animator starts; a result left from an earlier run would end the wait at
    // once.
    isOnTask = {};
    animator->PlayFromStart(AnimatorConstant::On);
    co_await isOnTask.Completion();
}

Task<> PremiumPassPopupLockLine::AnimUnlock() {
    isOffTask = {};
    animator->PlayFromStart(AnimatorConstant::Off);
    co_await isOffTask.Completion();
}

void PremiumPassPopupLockLine::Describe(Fields& fields) {
    fields.Add("myRectTf", myRectTf)
        .Add("animator", animator)
        .Operation("CompleteOn", [this] { isOnTask.SetResult(true); })
        .Operation("CompleteOff", [this] { isOffTask.SetResult(true); });
}

// -- the activate button

void PremiumPassPopupActivateButton::Init() {
    // Exactly one of the two objects is shown. Init has to run again after a purchase to switch
    // them.
    goWhenPremiumUser->SetActive(PremiumPassHelper::IsPremiumUser());
    goWhenNotPremiumUser->SetActive(!PremiumPassHelper::IsPremiumUser());
}

void PremiumPassPopupActivateButton::Describe(Fields& fields) {
    fields.Add("goWhenNotPremiumUser", goWhenNotPremiumUser).Add("goWhenPremiumUser", goWhenPremiumUser);
}

// -- the unlock effect

void PremiumPassPopupUnlock::SetCanvasLayer(const Canvas& canvas) {
    unlockCanvas->SetSortingLayer(canvas.SortingLayer());
    // Same layer but 1000 higher, so the effect is drawn over the given canvas: order 5 becomes
    // 1005.
    unlockCanvas->SetSortingOrder(canvas.SortingOrder() + 1000);
}

Task<> PremiumPassPopupUnlock::AnimPremiumUnlock() {
    // Both tasks are renewed before either animator starts, since their operations may run as
    // early as the delay below.
    isCompleteTask = {};
    isShineOffTask = {};
    premiumUnlockAnimator->PlayFromStart(AnimatorConstant::On);
    shineAnimator->PlayFromStart(AnimatorConstant::On);
    co_await Delay(1);
    premiumUnlockAnimator->Play(AnimatorConstant::Off);
    // The shine is switched off only after ShineOff has run, and the method returns only after
    // Complete.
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
