/*
 * Shows the coin count and flies coins into it. A state shared by the whole program holds the
 * current bar and, during a freeze, the number to show instead of the wallet's. Wallet changes
 * reach the text when no such number is set. A flight places the coin group, resets its coins and
 * sends them off one by one; their landings go through OnArrived, which counts the text towards
 * the wallet. InitOverlay makes a bar the one that the static methods reach.
 */
#include "game/ui/status/coin_status.h"

#include "engine/core/frame_loop.h"
#include "engine/motion/animator.h"
#include "engine/motion/object_tweens.h"
#include "engine/scene/drawing/sorting.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "engine/scene/layout_rect.h"
#include "foundation/diagnostics/singleton.h"
#include "game/meta/economy/wallet/wallet.h"
#include "game/meta/shop/popups/shop_popup.h"
#include "game/ui/status/gain/gained_reward_item.h"
#include "game/ui/status/status_overlay.h"
#include "game/ui/widgets/animator_constant.h"
#include "ui/popup/popup_manager.h"

#include <cmath>
#include <stdexcept>

namespace game {

using namespace engine;

namespace {

// Kept outside the bar, so that a freeze can be set before there is one and outlives any that is
// destroyed.
struct CoinBarState : foundation::Singleton<CoinBarState> {
    Handle<CoinStatus> instance;
    std::optional<int> cachedCoinCount;  // while it is frozen
};

int CoinsInWallet() {
    return Wallet::GetItemCount(ItemId::Coin);
}

}  // namespace

CoinStatus* CoinStatus::Instance() {
    return CoinBarState::Instance().instance.Get();
}

bool CoinStatus::AutoUpdate() {
    return !CoinBarState::Instance().cachedCoinCount;
}

void CoinStatus::DisableAutoUpdate() {
    DisableAutoUpdate(CoinsInWallet());
}

// The number is stored first, because ShowCurrentCount reads it back. Without a bar it waits there
// until InitOverlay shows it.
void CoinStatus::DisableAutoUpdate(int cachedCount) {
    CoinBarState::Instance().cachedCoinCount = cachedCount;
    if (Instance()) Instance()->ShowCurrentCount();
    StatusOverlay::Arrange();
}

void CoinStatus::EnableAutoUpdate() {
    CoinBarState::Instance().cachedCoinCount.reset();
    if (Instance()) Instance()->ShowCurrentCount();
    StatusOverlay::Arrange();
}

void CoinStatus::InitOverlay(ui::OverlayHandler& parent, ICoinStatusMediator* mediator) {
    CoinBarState::Instance().instance = this;
    OverlayStatusHandler::InitOverlay(parent, mediator);
    ShowCurrentCount();
}

// -- taps

void CoinStatus::ToggleToBlockInteraction(CoinStatusParam param, bool willBlock) {
    statusParam = std::move(param);
    goPlusIcon->SetActive(statusParam.willInteract);
    SetWillInteractButton(!willBlock);
}

// With no popup open, the page switches to its shop tab. Over a popup, statusParam decides: the
// shop either opens simply on top, or is handed that popup together with the callback for its
// return.
void CoinStatus::OnClickToCoinPopup() {
    if (ui::PopupManager::GetPopupStackCount() == 0) {
        if (Mediator()) Mediator()->GoToShopTab();
    } else if (statusParam.isShowPopupAboveThisPopup) {
        ui::PopupManager::Show(ShopPopup::Name);
    } else {
        ShopPopup::Show(ui::PopupManager::CurrentPopup<ui::BasePopupHandler>(),
                        statusParam.onPopupShowUpAgain);
    }
}

// -- the number

void CoinStatus::OnItemChanged(const InventoryItem& item, int amount) {
    // During a freeze the change is dropped here; EnableAutoUpdate catches up by reading the
    // wallet. The amount is passed on but not used, since the text takes the wallet's whole count.
    if (AutoUpdate() && item.id == ItemId::Coin) CallbackOfWalletOnItemChanged(amount);
}

void CoinStatus::UpdateCountTextAsWallet() {
    // It would go on to a number that is out of date.
    countTextUpdating.Kill();
    UpdateCountText(CoinsInWallet());
}

// Either way a running count is killed first, or its next step would overwrite the number set
// here.
void CoinStatus::ShowCurrentCount() {
    if (AutoUpdate()) return UpdateCountTextAsWallet();
    countTextUpdating.Kill();
    UpdateCountText(*CoinBarState::Instance().cachedCoinCount);
}

void CoinStatus::UpdateCountText(int count) {
    shownCount = count;
    txtCount->SetText(std::to_string(count));
}

// Counts from the number on display, not from the last target. If a count from 100 to 200 is
// replaced when it shows 150, the new one goes on from 150 without a jump.
Tween CoinStatus::UpdateCountTextTween(int endValue) {
    const auto show = [this](double count) { UpdateCountText(static_cast<int>(std::lround(count))); };
    countTextUpdating.Kill();
    countTextUpdating = TweenNumber(shownCount, endValue, 0.5, show).SetTarget(DrawRoot().Object());
    return countTextUpdating;
}

// -- flights

Task<> CoinStatus::AnimateGroupCoin(int rewardCount) {
    return AnimateGain(rewardCount, {});
}

Task<> CoinStatus::AnimateGroupCoinAtSpecificStartPos(int rewardCount, Vec3 startPos) {
    return AnimateGain(rewardCount, startPos);
}

// The anchored position is zeroed in both cases, so that the place of an earlier flight doesn't
// linger. A given start then replaces x and y, while z stays the group's own.
void CoinStatus::SetCoinRewardGroupPos(std::optional<Vec3> startPos) {
    SceneObject& group = coinRewardGroup->Object();
    group.Rect()->SetAnchors({0.5f, startPos ? 0.5f : 0.4f});
    group.Rect()->SetAnchoredPosition({});
    if (startPos) group.SetWorldPosition({startPos->x, startPos->y, group.WorldPosition().z});
}

Task<> CoinStatus::AnimateGain(int rewardCount, std::optional<Vec3> startPos) {
    const Handle<CoinStatus> self = this;
    // A loop, because several calls may wait for the same flight. The first to wake starts its
    // own, and the others find groupFlight active again and wait once more.
    while (self && groupFlight.IsActive())
        co_await Tween(groupFlight);
    // The bar may have been destroyed during the wait, so no member may be touched before this
    // check.
    if (!self) co_return;
    SetCoinRewardGroupPos(startPos);
    ShowCoinGroup(rewardCount);

    Sequence flight;
    flight.AppendInterval(0.2);
    // Coins leave 0.1 seconds apart and fly for 0.8. With eight, the first leaves at 0.2 and lands
    // at 1.0, the last leaves at 0.9 and lands at 1.7, and the group is hidden at 1.8, after all
    // have landed.
    for (LayoutRect* coin : coinRewardGroup->ItemObjects())
        flight.AppendCallback([this, coin] { SendCoin(coin->Object()); }).AppendInterval(0.1);
    flight.AppendInterval(0.8).AppendCallback([this] { coinRewardGroup->Object().SetActive(false); });
    groupFlight = flight.SetTarget(DrawRoot().Object());
    co_await flight;
}

void CoinStatus::ShowCoinGroup(int rewardCount) {
    SceneObject& group = coinRewardGroup->Object();
    group.SetActive(true);
    group.SetLocalScale(0.7f);
    coinRewardGroup->PlayTextAnimation(rewardCount);
    const std::vector<LayoutRect*>& coins = coinRewardGroup->ItemObjects();
    // The last flight left the coins at the destination with scale 0, so each gets its size and
    // its cached place back. The cache is matched by index and relies on the list being the same
    // as in WhenCreated.
    for (size_t i = 0; i < coins.size(); ++i) {
        coins[i]->Object().SetLocalScale(1);
        coins[i]->SetAnchoredPosition(cacheAnchorPositionOfEashCoin[i]);
    }
    if (Animator* const animator = group.Get<Animator>()) animator->Play(AnimatorConstant::On);
}

void CoinStatus::SendCoin(SceneObject& coin) {
    MoveWorld(coin, GetDestPos(), 0.8).SetEase(Ease::InBack).OnComplete([this, &coin] {
        coin.SetLocalScale(0);
        OnArrived();
    });
}

void CoinStatus::GainItem(const RewardInfo&) {
    throw std::logic_error("CoinStatus.GainItem is not implemented");
}

void CoinStatus::OnArrived() {
    ShowArrival("coin_get");
    // Coins land faster than the half second that a count takes, so a landing during a count
    // leaves it running instead of restarting it. The target is the wallet even during a freeze,
    // so the wallet must be paid before the coins land.
    if (!countTextUpdating.IsActive()) UpdateCountTextTween(CoinsInWallet());
}

Vec3 CoinStatus::GetDestPos() const {
    return coinDestPos->WorldPosition();
}

Vec3 CoinStatus::GetDestScale() const {
    return coinDestPos->LocalScale();
}

void CoinStatus::WhenCreated() {
    OverlayStatusHandler::WhenCreated();
    // Taken before any flight has moved the coins; later their positions would no longer be the
    // places of rest.
    for (const LayoutRect* coin : coinRewardGroup->ItemObjects())
        cacheAnchorPositionOfEashCoin.push_back(coin->AnchoredPosition());
}

void CoinStatus::WhenEnabled() {
    OverlayStatusHandler::WhenEnabled();
    // Changes may have been missed while the bar was off. Before InitOverlay there is nothing to
    // catch up with, as that shows the count itself.
    if (IsInited()) ShowCurrentCount();
}

void CoinStatus::Describe(Fields& fields) {
    OverlayStatusHandler::Describe(fields);
    fields.Add("txtCount", txtCount)
        .Add("coinRewardGroup", coinRewardGroup)
        .Add("coinDestPos", coinDestPos)
        .Operation("OnClickToCoinPopup", [this] { OnClickToCoinPopup(); });
}

}  // namespace game
