/*
 * Shows the progress within one step on a gauge, with the step's number beside it. Init draws the
 * Popup progress at once, without motion. AnimProgressUI later runs from there to the Total
 * progress and changes the number each time a step is filled, so Init has to come first.
 */
#include "game/meta/pass/track/premium_pass_popup_gauge.h"

#include "engine/motion/animator.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "engine/ui/button.h"
#include "game/meta/pass/premium_pass_helper.h"
#include "game/meta/pass/track/premium_pass_popup.h"
#include "game/ui/widgets/animator_constant.h"
#include "game/ui/widgets/gauge.h"
#include "game/ui/widgets/sfx_sound_interval_helper.h"

namespace game {

using namespace engine;

void PremiumPassPopupGauge::Init(int stepIndex, const PremiumPassStep& step) {
    // Init runs again at a later opening; without this a tap would call the handler once for each
    // Init.
    button->RemoveAllListeners();
    button->AddListener(PremiumPassPopup::OnClickInfoButton);
    SetGaugeInstantly();
    SetRightSide(stepIndex, step);
}

void PremiumPassPopupGauge::SetGaugeInstantly() {
    gauge->UpdateGaugeInstantly(PremiumPassHelper::GetLocalCount(ProgressType::Popup),
                                PremiumPassHelper::GetLocalGoal(ProgressType::Popup));
}

void PremiumPassPopupGauge::SetRightSide(int stepIndex, const PremiumPassStep& step) {
    if (step.IsSpecialReward()) return animator->Play(AnimatorConstant::PremiumPassBonusIdle);
    animator->Play(AnimatorConstant::PremiumPassFullIdle);
    // Indexes count from 0 and the label from 1, so step 4 reads "5".
    tierText->SetText(std::to_string(stepIndex + 1));
}

void PremiumPassPopupGauge::AnimUpgradeTier(int stepIndex) {
    tierText->SetText(std::to_string(stepIndex + 1));
    animator->PlayFromStart(PremiumPassHelper::GetStep(stepIndex)->IsSpecialReward()
                                ? AnimatorConstant::PremiumPassBonus
                                : AnimatorConstant::PremiumPassFull);
    SFXSoundIntervalHelper::Play("pass_tier");
}

// From step 2 to step 4, the gauge fills to the goal of step 2, the label turns to "4" and the
// gauge empties; the same happens for step 3 with "5"; then it runs to the Total count within step
// 4. If both steps are the same, only that last part plays. If the shown step lies beyond the real
// one, nothing moves.
Task<> PremiumPassPopupGauge::AnimProgressUI() {
    const int from = PremiumPassHelper::GetStepIndex(ProgressType::Popup);
    const int dest = PremiumPassHelper::GetStepIndex(ProgressType::Total);
    if (from > dest) co_return;
    for (int i = from; i < dest; ++i) {
        const int goal = PremiumPassHelper::GetLocalGoal(i);
        co_await gauge->UpdateGaugeAnim(goal, goal, Gauge::Sound::Ticks, 0.6f);
        AnimUpgradeTier(i + 1);
        gauge->UpdateGaugeInstantly(0, PremiumPassHelper::GetLocalGoal(i + 1));
    }

    const int goal = PremiumPassHelper::GetLocalGoal(dest);
    // A count of 0 has nothing to fill, so the empty gauge is set without a wait.
    if (const int count = PremiumPassHelper::GetLocalCount(ProgressType::Total); count != 0) {
        co_await gauge->UpdateGaugeAnim(count, goal, Gauge::Sound::Ticks, 1);
    } else {
        gauge->UpdateGaugeInstantly(0, goal);
    }
    // With everything cleared there is no next step to move to, so the last step plays the effect
    // itself.
    if (PremiumPassHelper::IsAllClear(ProgressType::Total)) AnimUpgradeTier(dest);
}

void PremiumPassPopupGauge::Describe(Fields& fields) {
    fields.Add("button", button).Add("gauge", gauge).Add("tierText", tierText).Add("animator", animator);
}

}  // namespace game
