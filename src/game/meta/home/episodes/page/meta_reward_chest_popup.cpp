/*
 * Turns the first tap on a task's chest into a chain of steps. Claim raises the status bars the
 * chest needs, has MetaManager grant and clear the task, sends the rewards off one after another,
 * lowers the bars and closes the popup. The drawers of the base popup decide both which bars rise
 * and what flies. hasBarsAbove remembers whether the bars are up, so a second call to lower them
 * changes nothing.
 */
#include "game/meta/home/episodes/page/meta_reward_chest_popup.h"

#include "engine/core/frame_loop.h"
#include "engine/core/tasks/task_scope.h"
#include "engine/motion/animator.h"
#include "engine/scene/fields.h"
#include "engine/scene/layout_rect.h"
#include "engine/ui/button.h"
#include "foundation/diagnostics/guard.h"
#include "game/meta/home/episodes/borrowed_item.h"
#include "game/meta/home/episodes/meta_manager.h"
#include "game/ui/rewards/flying_reward.h"
#include "game/ui/rewards/reward_drawer.h"
#include "game/ui/status/heart_status.h"
#include "game/ui/status/status_overlay.h"
#include "game/ui/widgets/haptic_helper.h"
#include "game/ui/widgets/tween_utility.h"
#include "ui/lock/screen_lock.h"
#include "ui/popup/popup_manager.h"

#include <algorithm>

namespace game {

using namespace engine;

namespace {

bool HasBarOfItsOwn(const std::string& itemId) {
    return itemId == ItemId::Coin || itemId == ItemId::InfiniteHeart;
}

}  // namespace

void MetaRewardChestPopup::OnWillEnter(const ui::AnyValue& param) {
    RewardChestPopup::OnWillEnter(param);
    titleAnimator->Object().SetActive(true);
    goTap->SetActive(true);
}

void MetaRewardChestPopup::OnClickClaim() {
    // The flag is set in the same step as it is tested, so a second tap during the flights can't
    // start another claim.
    if (std::exchange(isClaimed, true)) return;
    StartRoutine(Claim());
}

Task<> MetaRewardChestPopup::Claim() {
    // The bars stop updating themselves before the grant, or they could show the new totals ahead
    // of the flights.
    ShowUpStatusOverlay();
    // Granted before the animation, so the reward does not depend on the flights reaching their
    // end.
    MetaManager::Instance().ClaimAndClearTask();
    co_await foundation::Guard("MetaRewardChestPopup.AnimReward", AnimReward());
    ShowDownStatusOverlay();
    co_await ui::PopupManager::WaitWhileChanging();
    ui::PopupManager::CloseByName(Name);
}

void MetaRewardChestPopup::ShowUpStatusOverlay() {
    const bool isCoin = DrawerOf(ItemId::Coin), isInfiniteHeart = DrawerOf(ItemId::InfiniteHeart);
    // hasBarsAbove stays false here, so ShowDownStatusOverlay later leaves the overlay alone.
    if (!isCoin && !isInfiniteHeart) return;
    StatusOverlay::DisableAutoUpdate();
    if (isCoin && isInfiniteHeart) {
        StatusOverlay::ShowUpOnPopup(CoinStatusParam(false), HeartStatusParam(false, false));
    } else {
        StatusOverlay::ShowUpOnPopup(isCoin ? SelectStatus::CoinStatus : SelectStatus::HeartStatus);
    }
    // Hidden at once first, so that the 0.2 second showing starts from nothing.
    StatusOverlay::HideDirectly();
    StatusOverlay::AnimShow(0.2);
    hasBarsAbove = true;
}

void MetaRewardChestPopup::ShowDownStatusOverlay() {
    // Runs at the end of Claim and again from WhenDisabled. Only the first call after a raise
    // acts, and a popup disabled in mid-flight still gives the bars back.
    if (!std::exchange(hasBarsAbove, false)) return;
    StatusOverlay::EnableAutoUpdate();
    StatusOverlay::ShowDownUnderPopup();
}

Task<> MetaRewardChestPopup::AnimReward() {
    // Lives in the coroutine's frame, so the screen stays locked across the waits until the last
    // flight has ended.
    const ui::ScreenMultiLock lock;
    chestAnimator->SetFrozen(true);
    titleAnimator->Object().SetActive(false);
    goTap->SetActive(false);

    // Coins come first, then infinite hearts, then the rest in drawer order; drawers without a
    // reward are left out. Drawers holding an icon item, infinite hearts and coins thus fly as
    // coins, infinite hearts, icon item.
    std::vector<RewardDrawer*> order;
    for (const char* const itemId : {ItemId::Coin, ItemId::InfiniteHeart}) {
        if (RewardDrawer* const drawer = DrawerOf(itemId)) order.push_back(drawer);
    }
    std::ranges::copy_if(rewardDrawers, std::back_inserter(order), [](const RewardDrawer* drawer) {
        return drawer->Reward() && !HasBarOfItsOwn(drawer->Reward()->itemId);
    });

    std::vector<Task<>> flights;
    for (RewardDrawer* const drawer : order) {
        flights.push_back(Fly(*drawer));
        // The gap follows the item just sent: 0.6 seconds after one with a bar, unless it is the
        // last, and 0.3 after others. Coins, infinite hearts and one icon item leave at about 0,
        // 0.6 and 1.2 seconds.
        if (!HasBarOfItsOwn(drawer->Reward()->itemId)) {
            co_await Delay(0.3);
        } else if (drawer != order.back()) {
            co_await Delay(0.6);
        }
    }
    co_await WaitAll(std::move(flights));
}

Task<> MetaRewardChestPopup::Fly(RewardDrawer& drawer) {
    // The reward and the position are copied before the drawer is toggled off, as the flight needs
    // both afterwards.
    const RewardInfo reward = *drawer.Reward();
    const Vec3 start = drawer.Object().WorldPosition();
    const bool isIcon = !HasBarOfItsOwn(reward.itemId) && reward.itemId != ItemId::Heart;
    if (isIcon) HapticHelper::VibrateLevel2();
    co_await TweenUtility::Toggle(drawer.Object(), false, 0.2);

    if (isIcon) {
        co_await FlyIcon(reward, start);
    } else if (reward.itemId == ItemId::Coin) {
        co_await StatusOverlay::AnimateGetCoin(reward.count, start);
    } else if (reward.itemId == ItemId::InfiniteHeart) {
        co_await StatusOverlay::AnimateGetInfiniteHeart(RewardInfo::InfiniteHeart(reward.count), start);
        // Only after the infinite hearts have arrived may the heart display follow the real value
        // again.
        HeartStatus::EnableAutoUpdate();
    } else {
        co_await StatusOverlay::AnimateGetHeart(RewardInfo::Heart(reward.count, RewardTarget::Inbox), start);
    }
}

Task<> MetaRewardChestPopup::FlyIcon(RewardInfo reward, Vec3 start) {
    // Borrowed until this coroutine ends, so the flight has to be awaited here and not merely
    // started.
    const BorrowedItem icon(FlyingReward::ItemName, curtain->Object());
    icon->Rect()->SetAnchors({0.5f, 0.5f});
    icon->Rect()->SetAnchoredPosition({});
    icon->SetLocalScale(0);
    co_await icon->Get<FlyingReward>()->StartAnimInWorld(
        reward, start, {.scaleValue = 1.2f, .scaleDuration = 0.3, .distance = 150, .fadeDuration = 0.7});
}

RewardDrawer* MetaRewardChestPopup::DrawerOf(std::string_view itemId) const {
    const auto found = std::ranges::find_if(rewardDrawers, [itemId](const RewardDrawer* drawer) {
        return drawer->Reward() && drawer->Reward()->itemId == itemId;
    });
    return found == rewardDrawers.end() ? nullptr : *found;
}

void MetaRewardChestPopup::Describe(Fields& fields) {
    RewardChestPopup::Describe(fields);
    fields.Add("goTap", goTap);
}

}  // namespace game
