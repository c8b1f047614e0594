/*
 * Fills the piggy bank popup from the bank's state. Init redraws everything and can be called
 * again at any time, as it is after the info popup. The gauge starts from the count the popup last
 * showed, and AnimGauge moves it on. In the introduction, a play button takes the place of the buy
 * buttons and the description is a fixed text.
 */
#include "game/meta/events/coin_pot/piggy_bank_popup_view.h"

#include "engine/motion/animator.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "engine/scene/scene_object.h"
#include "game/meta/economy/piggy_bank/piggy_bank_manager.h"
#include "game/meta/economy/store/shop_item.h"
#include "game/play/popups/entry/play_buttons_holder.h"
#include "game/ui/widgets/animator_constant.h"
#include "game/ui/widgets/gauge.h"

#include <fmt/format.h>

namespace game {

namespace {

using BankStatus = PiggyBankManager::Status;

PiggyBankManager& Bank() {
    return PiggyBankManager::Instance();
}

std::string DescriptionOf(BankStatus status) {
    if (status == BankStatus::Full)
        return "The Piggy Bank is full! Buy it now\nto get all the coins you've collected!";
    if (status == BankStatus::CanBuy)
        return "Great! Buy the Piggy Bank now,\nor beat levels to collect more coins!";
    // What is left is CannotBuy, and the text names the least number of coins for buying.
    return fmt::format("Collect at least {} coins by beating\nlevels and buy the Piggy Bank!",
                       PiggyBankManager::CoinToStartBuy);
}

}  // namespace

void PiggyBankPopupView::Init(bool isUnlock) {
    // Must be set first: SetButtons and SetDescription read it.
    isUnlockPopup = isUnlock;
    SetPiggyView();
    SetCoinCount();
    SetButtons();
    SetDescription();
    SetGauge();
}

void PiggyBankPopupView::SetPiggyView() {
    const BankStatus status = Bank().TotalProgressStatus();
    goCannotBuyRoot->SetActive(status == BankStatus::CannotBuy);
    goCanBuyRoot->SetActive(status == BankStatus::CanBuy);
    goFullRoot->SetActive(status == BankStatus::Full);
    // The clip is looked up by the status's numeric value plus one, so a status of value 1 plays
    // entry 2. Reordering the Status enum would change which clip belongs to which state.
    piggyAnimator->Play(AnimatorConstant::NumDict.at(static_cast<int>(status) + 1));
}

void PiggyBankPopupView::SetCoinCount() {
    const bool isFull = Bank().TotalProgressStatus() == BankStatus::Full;
    // At the limit the word replaces the number.
    coinBoxText->SetText(isFull ? "Full" : std::to_string(Bank().GetCoinCount(ProgressType::Total)));
}

void PiggyBankPopupView::SetButtons() {
    playButtonHolder->Object().SetActive(isUnlockPopup);
    // Of the play button and the two buy buttons exactly one is active: play in the introduction,
    // otherwise the one that matches CanBuy.
    buttonNotAvailableToBuy->SetActive(!isUnlockPopup && !Bank().CanBuy());
    buttonAvailableToBuy->SetActive(!isUnlockPopup && Bank().CanBuy());
    SetPriceText(Bank().CanBuy() ? *textButtonAvailableToBuy : *textButtonNotAvailableToBuy);
}

void PiggyBankPopupView::SetPriceText(engine::TextLabel& label) {
    // Without a shop item the label keeps the text it had.
    if (const ShopItem* const item = Bank().ShopItem()) label.SetText(item->GetPriceString());
}

void PiggyBankPopupView::SetDescription() {
    descriptionText->SetText(
        isUnlockPopup ? "You got a Piggy Bank! Beat levels to\ncollect coins and buy it at a great price!"
                      : DescriptionOf(Bank().TotalProgressStatus()));
}

void PiggyBankPopupView::SetGauge() {
    // The list needs at least two labels, in the order of the marks; with fewer, at throws.
    coinGaugeTexts.at(0)->SetText(std::to_string(PiggyBankManager::CoinToStartBuy));
    coinGaugeTexts.at(1)->SetText(std::to_string(PiggyBankManager::FullCoin));
    coinGauge->UpdateGaugeInstantly(Bank().GetCoinCount(ProgressType::Popup), PiggyBankManager::FullCoin);
}

engine::Task<> PiggyBankPopupView::AnimGauge() {
    // The popup's count moves first because the next line reads it as the animation's target.
    // Should the animation be cut short, the count has already moved on.
    Bank().AddCoinInPopup();
    co_await coinGauge->AnimPopupGauge(Bank().GetCoinCount(ProgressType::Popup), PiggyBankManager::FullCoin);
}

void PiggyBankPopupView::ClosePopupWithPlayButtonResult(bool goToLevel) {
    playButtonHolder->ClosePopupWithPlayButtonResult(goToLevel);
}

void PiggyBankPopupView::Describe(engine::Fields& fields) {
    fields.Add("coinBoxText", coinBoxText)
        .Add("goCannotBuyRoot", goCannotBuyRoot)
        .Add("goCanBuyRoot", goCanBuyRoot)
        .Add("goFullRoot", goFullRoot)
        .Add("piggyAnimator", piggyAnimator)
        .Add("coinGauge", coinGauge)
        .Add("coinGaugeTexts", coinGaugeTexts)
        .Add("descriptionText", descriptionText)
        .Add("playButtonHolder", playButtonHolder)
        .Add("buttonNotAvailableToBuy", buttonNotAvailableToBuy)
        .Add("textButtonNotAvailableToBuy", textButtonNotAvailableToBuy)
        .Add("buttonAvailableToBuy", buttonAvailableToBuy)
        .Add("textButtonAvailableToBuy", textButtonAvailableToBuy);
}

}  // namespace game
