/*
 * Runs the piggy bank's popup from entry to purchase. OnWillEnter settles whether this is the
 * introduction and draws the view, and OnDidEnter lets the gauge catch up once the popup is in.
 * The buttons start routines, of which Buy closes the popup with the coins as its answer if the
 * purchase succeeds. The chance log that entry may create is ended by a purchase attempt or
 * removed on leaving.
 */
#include "game/meta/events/coin_pot/piggy_bank_popup.h"

#include "engine/core/tasks/waits.h"
#include "engine/scene/fields.h"
#include "game/meta/economy/analytics/log_helper.h"
#include "game/meta/economy/piggy_bank/piggy_bank_manager.h"
#include "game/meta/economy/rewards/owed_rewards.h"
#include "game/meta/economy/rewards/reward_param.h"
#include "game/meta/events/coin_pot/piggy_bank_popup_view.h"
#include "game/meta/shop/store/store_system.h"
#include "game/ui/widgets/popups/popup_utility.h"
#include "resources/sound/qj_sound_helper.h"
#include "ui/effects/click_sound.h"
#include "ui/popup/popup_manager.h"
#include "ui/toast/toast_message_system.h"

namespace game {

using ui::PopupManager;

void PiggyBankPopup::OnWillEnter(const ui::AnyValue& param) {
    BasePopupHandler::OnWillEnter(param);
    PiggyBankManager& bank = PiggyBankManager::Instance();
    // Taken once on entry and kept, so that closing and the redraw after the info popup agree with
    // what was first shown.
    isUnlockPopup = bank.IsUnlockPopup();
    piggyBankPopupView->Init(isUnlockPopup);

    const auto* const how = param.As<LogHelper::How>();
    // Opened without a How, the popup is still drawn, but nothing is logged and no full bank is
    // noted as shown.
    if (!how) return;
    if (bank.CanBuy()) LogHelper::CreateChanceLoggerIfNotExist(PiggyBankManager::Where, *how);
    if (bank.CanExposeFullPopup() && *how == LogHelper::How::EVENT_EXPOSURE) bank.OnExposeFullPopup();
}

void PiggyBankPopup::OnDidEnter(const ui::AnyValue& param) {
    BasePopupHandler::OnDidEnter(param);
    if (PiggyBankManager::Instance().CanAnimPopupGauge()) StartRoutine(piggyBankPopupView->AnimGauge());
}

void PiggyBankPopup::OnDidLeave() {
    BasePopupHandler::OnDidLeave();
    LogHelper::RemoveChanceProcessIfExist(PiggyBankManager::Where);
}

void PiggyBankPopup::OnClickCurtain() {
    ui::PlayClick();
    OnClickClose();
}

void PiggyBankPopup::OnClickClose() {
    // Closing the introduction answers a play button result of false, while the ordinary popup
    // closes with no answer.
    isUnlockPopup ? piggyBankPopupView->ClosePopupWithPlayButtonResult(false) : PopupManager::Close();
}

void PiggyBankPopup::OnClickBuy() {
    // It could not close with its answer now.
    if (PopupManager::IsChanging()) return;
    StartRoutine(Buy());
}

engine::Task<> PiggyBankPopup::Buy() {
    if (!co_await StoreSystem::AwaitOwnGame()) co_return;
    const std::string zone = PiggyBankManager::Where;
    PiggyBankManager& bank = PiggyBankManager::Instance();
    // The amount is fixed before the purchase because settle resets the bank; the reward passed on
    // closing still needs it.
    const RewardInfo coins = RewardInfo::Coin(bank.GetCoinCount(ProgressType::Total));
    LogHelper::ChanceClassification(zone, LogHelper::Classification::IAP, PiggyBankManager::ShopId);
    // The lambda refers to Buy's own locals, so it may run just while Buy is waiting for BuyItem.
    const auto settle = [&](bool isBought) {
        LogHelper::EndChanceProcessIfExist(zone, isBought ? "success" : "");
        if (!isBought) return;
        // The coins are recorded as owed before the bank is emptied, so at no point are they in
        // neither place.
        OwedRewards::Add(zone, {coins});
        bank.Reset();
    };
    const bool isBought =
        co_await StoreSystem::BuyItem(bank.ShopItem(), zone, settle, GainAnimation::No, SuccessPopup::No);
    isBought ? PopupManager::Close(RewardParam(coins, zone, RewardParam::Type::Iap)) : PopupManager::Close();
}

void PiggyBankPopup::OnClickNoBuy() {
    ui::ToastMessageSystem::Instance().ShowMessage(ui::MessageType::PiggyBank, 0.f);
}

void PiggyBankPopup::OnClickInfo() {
    StartRoutine(ShowInfoPopup());
}

engine::Task<> PiggyBankPopup::ShowInfoPopup() {
    // Unlike OnClickBuy, which drops the click during a popup change, this waits for the change to
    // end.
    co_await PopupManager::WaitWhileChanging();
    co_await PopupUtility::ShowSpuriously(PiggyBankInfoPopup::Name, this, [this] {
        resources::QJSoundHelper::Play(PopupInSFX());
        piggyBankPopupView->Init(isUnlockPopup);
    });
}

void PiggyBankPopup::Describe(engine::Fields& fields) {
    BasePopupHandler::Describe(fields);
    fields.Add("piggyBankPopupView", piggyBankPopupView)
        .Operation("OnClickBuy", [this] { OnClickBuy(); })
        .Operation("OnClickNoBuy", [] { OnClickNoBuy(); })
        .Operation("OnClickInfo", [this] { OnClickInfo(); });
}

}  // namespace game
