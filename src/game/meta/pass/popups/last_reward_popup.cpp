/*
 * Lays out the unclaimed rewards in rows and lets them appear one by one. On entering, the popup
 * takes the list, has the helper split it into rows and fills the row holders with drawers in
 * their Ready state. Once it is open, Anim plays the title, walks through the rows and at last
 * shows the hint to tap. The counts stored while filling bound the later loops, so InitRewards has
 * to run before AnimShowRewards.
 */
#include "game/meta/pass/popups/last_reward_popup.h"

#include "engine/core/tasks/waits.h"
#include "engine/motion/animator.h"
#include "engine/scene/fields.h"
#include "engine/scene/scene_object.h"
#include "game/meta/pass/premium_pass_helper.h"
#include "game/ui/widgets/animator_constant.h"
#include "ui/lock/screen_lock.h"

namespace game {

using namespace engine;

void PremiumPassLastRewardPopupRewardDrawer::SetReady() {
    rewardAnimator->Play(AnimatorConstant::Ready);
}

Task<> PremiumPassLastRewardPopupRewardDrawer::Appear() {
    rewardAnimator->Play(AnimatorConstant::On);
    co_await NextFrame();
    shineAnimator->Play(AnimatorConstant::On);
}

void PremiumPassLastRewardPopupRewardDrawer::Describe(Fields& fields) {
    RewardDrawer::Describe(fields);
    fields.Add("rewardAnimator", rewardAnimator).Add("shineAnimator", shineAnimator);
}

// -- a row

void PremiumPassLastRewardPopupRewardDrawerHolder::InitRewards(const std::vector<RewardInfo>& rewardInfos) {
    // With four slots, three rewards give 3 and six give 4; the fifth and sixth are not shown.
    activatedRewardDrawersCount = std::min(rewardInfos.size(), rewardDrawers.size());
    for (size_t i = 0; i < rewardDrawers.size(); ++i) {
        // Slots past the end of the list are switched off, so nothing remains from an opening with
        // more rewards.
        rewardDrawers[i]->SetActive(i < rewardInfos.size());
        if (i >= rewardInfos.size()) continue;
        rewardDrawers[i]->SetReady();
        rewardDrawers[i]->Init(rewardInfos[i], RewardDrawer::TextType::ShowAllCount,
                               RewardDrawer::RibbonType::OnlyTimerReward, RewardDrawer::GlowType::Show);
    }
}

Task<> PremiumPassLastRewardPopupRewardDrawerHolder::AnimShowRewards() {
    for (size_t i = 0; i < activatedRewardDrawersCount; ++i) {
        // This only starts a routine, so the drawers overlap and the delay alone sets their pace:
        // three start at 0, 0.2 and 0.4, and the row ends at 0.6.
        rewardDrawers[i]->AnimShow();
        co_await Delay(0.2);
    }
}

void PremiumPassLastRewardPopupRewardDrawerHolder::Describe(Fields& fields) {
    fields.Add("rewardDrawers", rewardDrawers);
}

// -- the popup

void PremiumPassLastRewardPopup::OnWillEnter(const ui::AnyValue& param) {
    BasePopupHandler::OnWillEnter(param);
    // Opened without a list, the popup shows the last one again.
    allUnreceivedRewardInfos = param.Or(allUnreceivedRewardInfos);
    goTapToClaim->SetActive(false);
    SetRewardsBeforeAnim();
}

void PremiumPassLastRewardPopup::SetRewardsBeforeAnim() {
    const auto rows = PremiumPassHelper::GetRewardInfosArrayInLastRewardPopup(allUnreceivedRewardInfos);
    activatedRewardDrawerHoldersCount = std::min(rows.size(), rewardDrawerHolders.size());
    for (size_t i = 0; i < rewardDrawerHolders.size(); ++i) {
        rewardDrawerHolders[i]->Object().SetActive(i < rows.size());
        if (i < rows.size()) rewardDrawerHolders[i]->InitRewards(rows[i]);
    }
}

Task<> PremiumPassLastRewardPopup::Anim() {
    // Held in the coroutine across all its waits, and let go only after the hint to tap is
    // visible.
    const ui::ScreenMultiLock lock;
    titleAnimator->Play(AnimatorConstant::On);
    co_await Delay(0.15);
    co_await AnimRewards();
    goTapToClaim->SetActive(true);
}

Task<> PremiumPassLastRewardPopup::AnimRewards() {
    // Each row is awaited, so the next begins only when the last drawer of this one has been
    // started.
    for (size_t i = 0; i < activatedRewardDrawerHoldersCount; ++i)
        co_await rewardDrawerHolders[i]->AnimShowRewards();
}

void PremiumPassLastRewardPopup::Describe(Fields& fields) {
    BasePopupHandler::Describe(fields);
    fields.Add("rewardDrawerHolders", rewardDrawerHolders)
        .Add("goTapToClaim", goTapToClaim)
        .Add("titleAnimator", titleAnimator);
}

}  // namespace game
