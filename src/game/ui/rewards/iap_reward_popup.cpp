/*
 * Opens in its turn, plays the granted rewards as flights to the status bars or to their own
 * targets, and then closes itself. OnWillEnter takes the rewards and holds the input, and
 * OnDidEnter starts PlayAndClose, which splits off coins and lives, gives the rest drawers and
 * awaits the flights. LetGo is the shared way out, reached from the end of that routine, from
 * OnWillLeave and from WhenDisabled. Apart from this, one coin reward can be parked in
 * DeferredCoins and played later without the popup.
 */
#include "game/ui/rewards/iap_reward_popup.h"

#include "engine/core/stack_trace.h"
#include "engine/core/tasks/waits.h"
#include "engine/motion/object_tweens.h"
#include "engine/scene/fields.h"
#include "engine/ui/image.h"
#include "foundation/diagnostics/application_scope.h"
#include "foundation/diagnostics/debugger.h"
#include "foundation/diagnostics/singleton.h"
#include "game/ui/rewards/reward_drawer.h"
#include "game/ui/rewards/reward_drawer_holder.h"
#include "game/ui/status/coin_status.h"
#include "game/ui/status/gain/gain_item_helper.h"
#include "game/ui/status/status_overlay.h"
#include "ui/popup/popup_manager.h"

#include <algorithm>
#include <utility>

namespace game {

using namespace engine;
using ui::PopupManager;

namespace {

constexpr double betweenDrawers = 0.1;
constexpr double curtainFade = 0.2;

struct DeferredCoins : foundation::Singleton<DeferredCoins> {
    std::optional<RewardInfo> cachedCoinInfo;
};

// Polled until it holds: no popup may be opening or closing, and none of the open ones may carry
// this popup's name. Two calls to Show therefore play one after the other.
bool MayShowGain() {
    const auto isGain = [](const ui::IPopupHandler* open) { return open->GetName() == IapRewardPopup::Name; };
    return !PopupManager::IsChanging() && std::ranges::none_of(PopupManager::GetOpenedPopups(), isGain);
}

Task<> ShowGainInTurn(IapRewardPopup::Param param) {
    co_await WaitUntil(MayShowGain);
    co_await PopupManager::ShowAsync(IapRewardPopup::Name, std::move(param));
}

}  // namespace

Task<> IapRewardPopup::Show(std::vector<RewardInfo> rewardInfos) {
    // A caller that ends before its turn has come must not leave the bars frozen.
    return WithCancellation(ShowGainInTurn({std::move(rewardInfos)}), {}, foundation::ApplicationScope());
}

void IapRewardPopup::AddCoinRewardCache(RewardInfo coinInfo) {
    DeferredCoins::Instance().cachedCoinInfo = std::move(coinInfo);
}

void IapRewardPopup::ClearCache() {
    DeferredCoins::Instance().cachedCoinInfo.reset();
}

Task<> IapRewardPopup::ShowCachedCoinReward() {
    // Emptied before the flight begins, so a second call finds nothing and the same coins cannot
    // fly twice.
    const std::optional<RewardInfo> coins = std::exchange(DeferredCoins::Instance().cachedCoinInfo, {});
    return coins ? StatusOverlay::AnimateGetCoin(coins->count) : Task<>();
}

void IapRewardPopup::NoCachedCoinRewardAnim() {
    ClearCache();
    CoinStatus::EnableAutoUpdate();
}

void IapRewardPopup::OnWillEnter(const ui::AnyValue& param) {
    BasePopupHandler::OnWillEnter(param);
    rewards = param.Or<Param>().rewardInfos;
    // Held from before the opening until LetGo. That it is set also tells LetGo that there is
    // still something to release.
    inputHold.emplace();
}

void IapRewardPopup::OnDidEnter(const ui::AnyValue& param) {
    BasePopupHandler::OnDidEnter(param);
    StartRoutine(PlayAndClose());
}

Task<> IapRewardPopup::PlayAndClose() {
    // Its own opening still runs, and holds the lock that a flight would take.
    co_await PopupManager::WaitWhileChanging();
    // A flight that throws is reported here instead of ending the routine ahead of LetGo and the
    // close below.
    try {
        if (!rewards.empty()) {
            SyncInfoWithDrawerHolder();
            FadeTo(*curtain, 0.25f, curtainFade).SetEase(Ease::Linear);
            co_await GainRewardsWithAnimation();
        }
    } catch (...) {
        foundation::Debugger::Assert(false, "[IapRewardPopup.GainRewardsWithAnimation] " +
                                                engine::Describe(std::current_exception()) +
                                                " / StackTrace: " + CurrentStackTrace());
    }
    LetGo();
    co_await PopupManager::WaitWhileChanging();
    PopupManager::CloseByName(GetName());
}

void IapRewardPopup::LetGo() {
    // Several ways out lead here, and the first one does the work; later calls find the hold gone.
    // The bars are lowered only if GainRewardsWithAnimation had raised them.
    if (!inputHold) return;
    StatusOverlay::EnableAutoUpdate();
    if (std::exchange(hasBarsAbove, false)) StatusOverlay::ShowDownUnderPopup();
    inputHold.reset();
}

void IapRewardPopup::SyncInfoWithDrawerHolder() {
    constexpr size_t inTwoRows = 8;
    // These must leave the list before the drawers are set, or they would get a drawer as well as
    // a flight to a bar. Coin, a booster and Heart leave just the booster. A second Coin entry
    // would stay and be drawn like the rest.
    rewardCoin = TakeFirst(ItemId::Coin);
    rewardInfiniteHeart = TakeFirst(ItemId::InfiniteHeart);
    rewardHeart = TakeFirst(ItemId::Heart);
    goLastRow->SetActive(rewards.size() > inTwoRows);
    SetDrawers(rewards);
    for (RewardDrawer* drawer : drawers)
        drawer->Object().SetLocalScale(0);
}

std::optional<RewardInfo> IapRewardPopup::TakeFirst(std::string_view itemId) {
    const auto found = std::ranges::find(rewards, itemId, &RewardInfo::itemId);
    if (found == rewards.end()) return {};
    RewardInfo taken = std::move(*found);
    rewards.erase(found);
    return taken;
}

void IapRewardPopup::SetDrawers(const std::vector<RewardInfo>& shown) {
    rewardDrawerHolder->SetDrawers(shown, RewardDrawer::TextType::NoTextWhenCount1,
                                   RewardDrawer::RibbonType::OnlyTimerReward, RewardDrawer::GlowType::Show);
    // Fetched anew after each change, since the holder adds and removes drawers. Drawer i shows
    // reward i, and MoveBoosters relies on that.
    drawers = rewardDrawerHolder->GetAllDrawers();
}

Task<> IapRewardPopup::GainRewardsWithAnimation() {
    // MoveBoosters pairs the two lists by index, so unequal lengths end the show here, before the
    // bars are raised. PlayAndClose still lets go and closes.
    if (drawers.size() != rewards.size()) co_return;
    StatusOverlay::ShowUpOnPopup();
    hasBarsAbove = true;

    const bool hasLives = rewardInfiniteHeart || rewardHeart;
    std::vector<Task<>> flights;
    if (rewardCoin) {
        // Kept rather than awaited on the spot, so that later flights can overlap this one. The
        // second's head start is skipped when nothing follows the coins.
        flights.push_back(StatusOverlay::AnimateGetCoin(rewardCoin->count));
        if (hasLives || !drawers.empty()) co_await Delay(1);
    }
    if (hasLives) {
        // If both kinds of lives were granted, one flight is played, that of the infinite heart.
        flights.push_back(rewardInfiniteHeart ? StatusOverlay::AnimateGetInfiniteHeart(*rewardInfiniteHeart)
                                              : StatusOverlay::AnimateGetHeart(*rewardHeart));
        co_await Delay(0.1);
    }
    flights.push_back(PlayBoostersAnim());
    co_await WaitAll(std::move(flights));

    StatusOverlay::EnableAutoUpdate();
    co_await FadeTo(*curtain, 0, curtainFade).SetEase(Ease::Linear);
}

Task<> IapRewardPopup::PlayBoostersAnim() {
    // The drawers are all brought in before the first one leaves: with three of them, moving
    // starts after the third delay of 0.1 seconds.
    co_await CreateBoosters();
    co_await MoveBoosters();
}

Task<> IapRewardPopup::CreateBoosters() {
    for (RewardDrawer* drawer : drawers) {
        GainItemHelper::CreateAnimGainItem(drawer->Object(), {0.75f, 0.75f, 0.75f});
        co_await Delay(betweenDrawers);
    }
}

Task<> IapRewardPopup::MoveBoosters() {
    // Not only the last: that one may have nowhere to go.
    std::vector<Task<>> flights;
    for (size_t i = 0; i < drawers.size(); ++i) {
        flights.push_back(GainItemHelper::MoveAnimGainItem(drawers[i]->Object(), rewards[i]).AsTask());
        co_await Delay(betweenDrawers);
    }
    co_await WaitAll(std::move(flights));
}

void IapRewardPopup::OnWillLeave() {
    BasePopupHandler::OnWillLeave();
    Tweens::KillTarget(curtain->Object());
    // After a normal run this does nothing. It matters when the popup is closed while its flights
    // are still under way.
    LetGo();
}

void IapRewardPopup::OnDidLeave() {
    // The routine reads the drawers across its waits, so it has to stop before they are given up.
    StopRoutines();
    SetDrawers({});
}

void IapRewardPopup::Describe(Fields& fields) {
    BasePopupHandler::Describe(fields);
    fields.Add("rewardDrawerHolder", rewardDrawerHolder).Add("goLastRow", goLastRow).Add("curtain", curtain);
}

}  // namespace game
