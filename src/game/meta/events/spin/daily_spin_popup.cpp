/*
 * Leads the player through the spins that are left today. A queue holds one wheel for each of
 * them, and Refresh takes the next, swaps wheels with an animation when they differ, or shows the
 * end. A click checks the day and the coins, draws a prize and starts Spin, which pays first, then
 * animates, shows the reward and goes on to Refresh. Scene operations complete the tasks on which
 * the animations wait. If the stored count isn't the one expected, all is built anew.
 */
#include "game/meta/events/spin/daily_spin_popup.h"

#include "engine/motion/animator.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "engine/scene/scene_object.h"
#include "game/board/setup/define.h"
#include "game/board/setup/tillward_where.h"
#include "game/meta/economy/analytics/log_helper.h"
#include "game/meta/economy/rewards/reward_param.h"
#include "game/meta/economy/wallet/wallet.h"
#include "game/meta/events/spin/daily_spin_popup_view.h"
#include "game/meta/events/spin/daily_spin_reward_popup.h"
#include "game/meta/shop/popups/shop_popup.h"
#include "resources/sound/qj_sound_helper.h"
#include "ui/lock/screen_lock.h"
#include "ui/popup/popup_manager.h"

namespace game {

using namespace engine;

void DailySpinPopup::OnWillEnter(const ui::AnyValue& param) {
    BasePopupHandler::OnWillEnter(param);
    Init();
    goCheat->SetActive(Define::IsTesting());
}

void DailySpinPopup::OnWillLeave() {
    BasePopupHandler::OnWillLeave();
    DailySpinManager::Instance().SendLogWhenExit();
    UnInit();
}

ui::AnyValue DailySpinPopup::DefaultCloseParam() const {
    if (prevGotRewardIndex == None) return {};
    return RewardParam(RewardParam::Type::EventReward);
}

// -- the day's spins

void DailySpinPopup::Init() {
    InitQueue();
    Refresh();
}

// An untouched day queues the glint wheel and five coin wheels; at index 4 two coin wheels are
// left, and at 6 none. It adds to the queue, so UnInit must have emptied it before a second run.
void DailySpinPopup::InitQueue() {
    expectedSpinIndex = DailySpinManager::Instance().SpinIndex();
    for (int index = expectedSpinIndex; index <= DailySpinManager::MaxSpinIndex; ++index)
        queue.push_back(index == 0 ? glintWheel : coinWheel);
}

// The pointer is null if the day had no spins left at opening. The logger goes first, while the
// pointer still tells which wheel was shown.
void DailySpinPopup::UnInit() {
    if (currentPopupView == coinWheel) LogHelper::RemoveChanceProcessIfExist(TillwardWhere::DailySpin);
    if (currentPopupView) currentPopupView->UnInit();
    queue.clear();
    prevPopupView = currentPopupView = nullptr;
    prevGotRewardIndex = None;
}

void DailySpinPopup::StartOver() {
    UnInit();
    Init();
}

// The count is compared, not the date. If 3 is expected and midnight has set it to 0, the day has
// changed. If 0 was expected, the reset makes no difference to what is shown.
bool DailySpinPopup::HasDayChanged() const {
    return DailySpinManager::Instance().SpinIndex() != expectedSpinIndex;
}

void DailySpinPopup::Refresh() {
    isEnd = queue.empty();
    goEnd->SetActive(isEnd);
    goWheels->SetActive(!isEnd);
    if (isEnd) return RefreshButton();

    prevPopupView = std::exchange(currentPopupView, queue.front());
    queue.pop_front();
    // Done for every paid spin, not just the first: the payment ends the logger's process, and the
    // slot's reward follows the price.
    if (currentPopupView == coinWheel) {
        LogHelper::CreateChanceLoggerIfNotExist(TillwardWhere::DailySpin, LogHelper::How::ICON_TOUCH);
        DailySpinManager::Instance().SetCostReward();
    }
    if (!prevPopupView) {
        currentPopupView->IdleView();
        currentPopupView->Init();
    } else if (prevPopupView == currentPopupView) {
        currentPopupView->RefreshItems();
    } else {
        // AnimChange refreshes the button itself once the wheels are swapped. Doing it here would
        // put the new price under the old wheel.
        StartRoutine(AnimChange());
        return;
    }
    RefreshButton();
}

void DailySpinPopup::RefreshButton() {
    buttonText->SetText(isEnd ? "OK" : currentPopupView->ButtonText());
}

// -- a spin

void DailySpinPopup::OnClickButton() {
    if (ui::PopupManager::IsChanging()) return;
    if (isEnd) return ui::PopupManager::Close(DefaultCloseParam());
    // The wheel that is shown would stop on another prize than the one that is drawn.
    if (HasDayChanged()) return StartOver();
    const DailySpinManager& spin = DailySpinManager::Instance();
    // Nothing has been drawn or paid at this point, so a player short of coins loses no spin and
    // has to click again after the shop.
    if (Wallet::GetItemCount(ItemId::Coin) < spin.CurrentCost())
        return ShopPopup::Show(this, [this] { currentPopupView->IdleView(); });
    StartRoutine(Spin(spin.PickRewardRandomly(prevGotRewardIndex)));
}

// The pick is taken by value, as it must outlive the caller across the waits.
Task<> DailySpinPopup::Spin(DailySpinManager::Pick pick) {
    DailySpinManager& spin = DailySpinManager::Instance();
    prevGotRewardIndex = pick.index;
    // The log comes before the payment to carry the index and coins from before the spin. The
    // payment comes before the animation, so a stop halfway still leaves the prize owed.
    spin.SendLogWhenSpin(pick.slot);
    spin.SpendSpin(pick.slot);
    // Without this the popup would take its own spin for a change of day.
    expectedSpinIndex = spin.SpinIndex();

    co_await AnimSpin(pick.index);
    co_await ui::PopupManager::ShowAsync(DailySpinRewardPopup::Name, pick.slot);
    // The glint wheel has had its one spin and is about to be swapped out, so its hidden parts
    // stay hidden.
    if (currentPopupView != glintWheel) StartRoutine(currentPopupView->ShowUI());
    // Midnight may have passed during the animation or the reward popup, and then the queue
    // belongs to the old day.
    HasDayChanged() ? StartOver() : Refresh();
}

Task<> DailySpinPopup::AnimSpin(int index) {
    // The lock lasts until this coroutine ends, and so is gone before Spin opens the reward popup.
    const ui::ScreenMultiLock lock;
    currentPopupView->HideUI();
    co_await currentPopupView->AnimSpin(index);
    // A fresh source is needed before the animation starts. One completed by an earlier spin would
    // end the wait at once.
    onCompleteHideTitle = {};
    currentPopupView->HideTitleAnim();
    co_await onCompleteHideTitle.Completion();
}

// The animation signals twice: first when the wheels can be exchanged, then when it is over. Both
// sources are renewed before it plays, so that no old result is taken for a new signal.
Task<> DailySpinPopup::AnimChange() {
    const ui::ScreenMultiLock lock;
    onChangeWheelTask = {};
    onChangeCompleteTask = {};
    animator->Play("changeWheel");
    co_await onChangeWheelTask.Completion();
    prevPopupView->UnInit();
    currentPopupView->Init();
    RefreshButton();
    // The index belongs to the wheel that left. Slot 1 means 300 coins there but another prize on
    // the coin wheel, which must not be left out of the draw.
    prevGotRewardIndex = None;
    co_await onChangeCompleteTask.Completion();
}

void DailySpinPopup::OnChangeWheel() {
    onChangeWheelTask.SetResult(true);
    resources::QJSoundHelper::Play("reward_open");
}

// -- for testers

void DailySpinPopup::OnClickCheatReset() {
    // The stored day must be reset first, because StartOver builds the queue from its count.
    DailySpinManager::Instance().Data().Reset();
    StartOver();
}

void DailySpinPopup::OnClickCheatPickReward(const std::string& name) {
    if (HasDayChanged()) return StartOver();
    if (isEnd) return;
    for (const DailySpinManager::Pick& pick : DailySpinManager::Instance().CurrentTableOrderByProb()) {
        // The jackpot answers to its own name only. Its first reward is coins and it is the rarest
        // slot, so it would otherwise be found first when coins are asked for. A name that the
        // wheel lacks starts nothing.
        if (name != (pick.slot.IsJackpot() ? "jackpot" : pick.slot.rewardInfos.at(0).itemId)) continue;
        StartRoutine(Spin(pick));
        return;
    }
}

// The scene has to call the three operations that complete tasks. If one is missing, its coroutine
// waits on and the screen stays locked.
void DailySpinPopup::Describe(Fields& fields) {
    BasePopupHandler::Describe(fields);
    fields.Add("glintWheel", glintWheel)
        .Add("coinWheel", coinWheel)
        .Add("goWheels", goWheels)
        .Add("goEnd", goEnd)
        .Add("animator", animator)
        .Add("buttonText", buttonText)
        .Add("goCheat", goCheat)
        .Operation("OnClickButton", [this] { OnClickButton(); })
        .Operation("OnChangeWheel", [this] { OnChangeWheel(); })
        .Operation("OnCompleteChangeWheel", [this] { onChangeCompleteTask.SetResult(true); })
        .Operation("OnCompleteHideTitle", [this] { onCompleteHideTitle.SetResult(true); })
        .Operation("OnClickCheatReset", [this] { OnClickCheatReset(); })
        .Operation("OnClickCheatPickHeart", [this] { OnClickCheatPickReward(ItemId::InfiniteHeart); })
        .Operation("OnClickCheatPickCoin", [this] { OnClickCheatPickReward(ItemId::Coin); })
        .Operation("OnClickCheatPickJackpot", [this] { OnClickCheatPickReward("jackpot"); });
}

}  // namespace game
