/*
 * Fills the pass's gauge with the goal and the reward of the current step. Both are asked for by
 * ProgressType::Total, so they belong to the same step.
 */
#include "game/meta/pass/places/premium_pass_fail_info_gauge.h"

#include "engine/scene/fields.h"
#include "engine/scene/layout_rect.h"
#include "engine/scene/scene_object.h"
#include "game/meta/pass/premium_pass_helper.h"
#include "game/meta/pass/track/premium_pass_small_reward_chest.h"
#include "game/ui/rewards/reward_drawer.h"

namespace game {

int PremiumPassFailInfoGauge::CurrentGoalCount() const {
    return PremiumPassHelper::GetLocalGoal(ProgressType::Total);
}

bool PremiumPassFailInfoGauge::CanShow() const {
    return PremiumPassHelper::CanShowFailInfo();
}

void PremiumPassFailInfoGauge::Setup() {
    const PremiumPassStep& step = *PremiumPassHelper::GetCurrentStep(ProgressType::Total);
    rewardChest->ShowReward(step, *rewardDrawer);
    // Only the height changes, and the x of the layout is kept. A special reward stands at 12 with
    // a scale of 0.8, any other at -2 with 0.55.
    chestRectTf->SetAnchoredPosition(
        {chestRectTf->AnchoredPosition().x, step.IsSpecialReward() ? 12.0f : -2.0f});
    chestRectTf->Object().SetLocalScale(step.IsSpecialReward() ? 0.8f : 0.55f);
}

void PremiumPassFailInfoGauge::Describe(engine::Fields& fields) {
    BaseFailInfoGauge::Describe(fields);
    fields.Add("chestRectTf", chestRectTf).Add("rewardChest", rewardChest).Add("rewardDrawer", rewardDrawer);
}

}  // namespace game
