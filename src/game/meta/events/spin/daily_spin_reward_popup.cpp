/*
 * Shows the rewards of one slot and hands them out when the player claims. OnWillEnter stores the
 * slot, which decides between the normal and the jackpot layout everywhere else, then fills the
 * drawers and starts the appearance. A click runs Claim: it freezes the bars, raises those it
 * needs, grants the whole list, and then AnimReward sends the drawers off one after another
 * through Fly. The popup closes once the last flight has ended.
 */
#include "game/meta/events/spin/daily_spin_reward_popup.h"

#include "engine/core/tasks/waits.h"
#include "engine/motion/animator.h"
#include "engine/scene/fields.h"
#include "engine/scene/layout_rect.h"
#include "engine/scene/scene_object.h"
#include "game/meta/economy/analytics/colored_debugger.h"
#include "game/meta/economy/screens/frozen_bars.h"
#include "game/meta/events/spin/daily_spin_manager.h"
#include "game/ui/rewards/flying_reward.h"
#include "game/ui/rewards/reward_drawer.h"
#include "game/ui/status/heart_status.h"
#include "game/ui/status/status_overlay.h"
#include "game/ui/widgets/animator_constant.h"
#include "game/ui/widgets/tween_utility.h"
#include "resources/pool/pool.h"
#include "resources/sound/qj_sound_helper.h"
#include "ui/lock/screen_lock.h"
#include "ui/popup/popup_manager.h"

#include <algorithm>

namespace game {

using namespace engine;

// Coins first, then unlimited lives, then what has no bar.
static int TurnToFly(const RewardDrawer* drawer) {
    const std::string& itemId = drawer->Reward()->itemId;
    return itemId == ItemId::Coin ? 0 : itemId == ItemId::InfiniteHeart ? 1 : 2;
}

void DailySpinRewardPopup::OnWillEnter(const ui::AnyValue& param) {
    BasePopupHandler::OnWillEnter(param);
    // This has to come before the two calls below, as both choose their layout by it. A param
    // without a slot leaves the present one in place.
    dailySpinRewardInfo = param.Or(dailySpinRewardInfo);
    InitRewardList();
    AnimRewardAppear();
}

// Those that show a reward.
std::vector<RewardDrawer*> DailySpinRewardPopup::CurrentRewardDrawers() const {
    std::vector drawers = IsDuzePot() ? jackpotRewards : std::vector{normalReward};
    // The list is only ever shortened, so no null drawer gets in: three rewards on five jackpot
    // drawers give the first three.
    drawers.resize(std::min(drawers.size(), dailySpinRewardInfo.rewardInfos.size()));
    return drawers;
}

void DailySpinRewardPopup::InitRewardList() {
    goNormal->SetActive(!IsDuzePot());
    goJackpot->SetActive(IsDuzePot());
    auto reward = dailySpinRewardInfo.rewardInfos.begin();
    for (RewardDrawer* drawer : CurrentRewardDrawers()) {
        drawer->Init(*reward++, RewardDrawer::TextType::NoTextWhenCount1,
                     RewardDrawer::RibbonType::OnlyTimerReward, RewardDrawer::GlowType::Show);
    }
    // Rewards beyond the drawers are not shown, only logged; Claim still passes the full list to
    // the manager.
    if (reward != dailySpinRewardInfo.rewardInfos.end())
        ColoredDebugger::Log("daily spin reward popup index error", foundation::DebugColor::Cyan);
}

void DailySpinRewardPopup::AnimRewardAppear() {
    animator->Play(IsDuzePot() ? AnimatorConstant::DailySpinJackpotReward
                               : AnimatorConstant::DailySpinNormalReward);
    (IsDuzePot() ? jackpotTitleAnimator : rewardTitleAnimator)->Play(AnimatorConstant::On);
    // The popup's own opening sound is switched off in the header, so this is the one for its
    // entrance.
    resources::QJSoundHelper::Play(IsDuzePot() ? "jackpot_reward" : "reward_appear");
}

// -- the claim

void DailySpinRewardPopup::OnClickClaim() {
    // A click while popups are opening or closing is dropped, not kept for later.
    if (ui::PopupManager::IsChanging()) return;
    StartRoutine(Claim());
}

Task<> DailySpinRewardPopup::Claim() {
    {
        // The inner block ends the freeze before the popup closes. The freeze begins before
        // GetReward, so that the bars do not jump to the new amounts ahead of the flights.
        const FrozenBars frozen;
        const bool hasBars = ShowUpStatusOverlay();
        // Granted before the first flight: what follows only shows it, and no reward depends on an
        // animation reaching its end.
        DailySpinManager::Instance().GetReward(dailySpinRewardInfo.rewardInfos);
        co_await AnimReward();
        if (hasBars) StatusOverlay::ShowDownUnderPopup();
    }
    ui::PopupManager::Close();
}

bool DailySpinRewardPopup::ShowUpStatusOverlay() const {
    const auto holds = [this](const char* itemId) {
        return std::ranges::count(dailySpinRewardInfo.rewardInfos, itemId, &RewardInfo::itemId) > 0;
    };
    const bool isCoin = holds(ItemId::Coin), isInfiniteHeart = holds(ItemId::InfiniteHeart);
    // Plain lives and boosters raise no bar. The result tells Claim whether there is one to take
    // down again.
    if (!isCoin && !isInfiniteHeart) return false;
    const SelectStatus one = isCoin ? SelectStatus::CoinStatus : SelectStatus::HeartStatus;
    StatusOverlay::ShowUpOnPopup(CoinStatusParam(false), HeartStatusParam(false, false),
                                 isCoin && isInfiniteHeart ? SelectStatus::Both : one);
    // The bars are hidden at once so that the fade below starts from nothing.
    StatusOverlay::HideDirectly();
    StatusOverlay::AnimShow(0.2);
    return true;
}

Task<> DailySpinRewardPopup::AnimReward() {
    // Held by the coroutine until all flights have ended, so the screen stays locked throughout.
    const ui::ScreenMultiLock lock;
    animator->SetFrozen(true);
    co_await TweenUtility::Toggle(*goClaimButton, false, 0.2);

    std::vector<RewardDrawer*> spots = CurrentRewardDrawers();
    // Stable, so that rewards of equal rank keep their order. Rocket, unlimited lives, coins, bomb
    // becomes coins, unlimited lives, rocket, bomb.
    std::ranges::stable_sort(spots, {}, TurnToFly);
    std::vector<Task<>> flights;
    for (RewardDrawer* spot : spots) {
        flights.push_back(Fly(*spot));
        // The pause depends on the reward just sent: in that example the flights are added at 0,
        // 0.6, 1.2 and 1.5 seconds. None follows the last.
        if (spot != spots.back()) co_await Delay(TurnToFly(spot) < 2 ? 0.6 : 0.3);
    }
    co_await WaitAll(std::move(flights));
}

Task<> DailySpinRewardPopup::Fly(RewardDrawer& spot) {
    // Reward and position are taken before the drawer fades out, and the copy lasts through every
    // wait below.
    const RewardInfo reward = *spot.Reward();
    const Vec3 start = spot.Object().WorldPosition();
    co_await TweenUtility::Toggle(spot.Object(), false, 0.2);
    if (reward.itemId == ItemId::Coin) {
        co_await StatusOverlay::AnimateGetCoin(reward.count, start);
    } else if (reward.itemId == ItemId::InfiniteHeart) {
        co_await StatusOverlay::AnimateGetInfiniteHeart(reward, start);
        // Only after the flight, so that the heart bar does not start updating itself while the
        // reward is still on its way.
        HeartStatus::EnableAutoUpdate();
    } else if (reward.itemId == ItemId::Heart) {
        // No heart bar was raised for plain lives alone, so the reward is rebuilt with the inbox
        // as its target.
        co_await StatusOverlay::AnimateGetHeart(RewardInfo::Heart(reward.count, RewardTarget::Inbox), start);
    } else {
        co_await AnimBooster(reward, start);
    }
}

Task<> DailySpinRewardPopup::AnimBooster(RewardInfo reward, Vec3 start) {
    using resources::Pool;
    // The icon is borrowed from the pool for the layout that InitRewardList left active. It goes
    // back after the flight and must not be touched from then on.
    FlyingReward& icon =
        *Pool::GetItem<FlyingReward>(FlyingReward::ItemName, IsDuzePot() ? goJackpot : goNormal);
    icon.Object().Rect()->SetAnchors({0.5f, 0.5f});
    co_await icon.StartAnimInWorld(
        reward, start, {.scaleValue = 1.2f, .scaleDuration = 0.3, .distance = 150, .fadeDuration = 0.7});
    Pool::Abandon(icon.Object());
}

void DailySpinRewardPopup::Describe(Fields& fields) {
    BasePopupHandler::Describe(fields);
    fields.Add("goNormal", goNormal)
        .Add("normalReward", normalReward)
        .Add("goJackpot", goJackpot)
        .Add("jackpotRewards", jackpotRewards)
        .Add("goClaimButton", goClaimButton)
        .Add("jackpotTitleAnimator", jackpotTitleAnimator)
        .Add("rewardTitleAnimator", rewardTitleAnimator)
        .Add("animator", animator)
        .Operation("OnClickClaim", [this] { OnClickClaim(); });
}

}  // namespace game
