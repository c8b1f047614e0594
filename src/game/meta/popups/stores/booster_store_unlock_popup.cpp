/*
 * Shows one booster either as a free gift or for coins, and closes with whether it was bought.
 * Entering checks the parameter, copies it into boosterInfo and sets up one of the two views; the
 * clicks work from that copy. A purchase takes the coins, adds the boosters, saves, logs and then
 * closes a frame later. The coin bar and the shop_booster log process are opened on entering and
 * cleared on leaving.
 */
#include "game/meta/popups/stores/booster_store_unlock_popup.h"

#include "engine/core/frame_loop.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "foundation/diagnostics/debugger.h"
#include "foundation/diagnostics/guard.h"
#include "game/meta/economy/analytics/log_helper.h"
#include "game/meta/economy/boosters/booster_data.h"
#include "game/meta/economy/boosters/booster_unlock_manager.h"
#include "game/meta/economy/store/inventory_item.h"
#include "game/meta/economy/store/item_id.h"
#include "game/meta/economy/store/store_constants.h"
#include "game/meta/economy/wallet/wallet.h"
#include "game/meta/shop/popups/shop_popup.h"
#include "game/ui/status/status_overlay.h"
#include "game/ui/title_holder.h"
#include "game/ui/widgets/constants.h"
#include "game/ui/widgets/sfx_sound_interval_helper.h"
#include "ui/popup/popup_manager.h"

#include <fmt/format.h>

namespace game {
namespace {

constexpr const char* boosterZone = "shop_booster";

}  // namespace

void BoosterStoreUnlockPopup::OnWillEnter(const ui::AnyValue& param) {
    BasePopupHandler::OnWillEnter(param);
    const auto* const info = param.As<BoosterItemInfo>();
    const bool isUsable = info && info->boosterItem;
    foundation::Debugger::Assert(isUsable, "Error : Wrong Type of enter param");
    // Leaves before the bar is raised, so hasBarAbove stays false and OnWillLeave does not lower a
    // bar that was never shown.
    if (!isUsable) return;
    foundation::Guard("BoosterStoreUnlockPopup.SetView", [&] { SetView(*info); });
    LogHelper::CreateChanceLoggerIfNotExist(boosterZone, LogHelper::How::ICON_TOUCH);
    // Coins matter just for a sale. The flag remembers whether this popup raised the bar.
    hasBarAbove = !info->isFree;
    if (hasBarAbove) StatusOverlay::ShowUpOnPopup(CoinStatusParam(true), SelectStatus::CoinStatus);
}

void BoosterStoreUnlockPopup::OnWillLeave() {
    BasePopupHandler::OnWillLeave();
    LogHelper::RemoveChanceProcessIfExist(boosterZone);
    // The exchange clears the flag as it reads it, so a second leave cannot lower the bar twice.
    if (std::exchange(hasBarAbove, false)) StatusOverlay::ShowDownUnderPopup();
}

void BoosterStoreUnlockPopup::SetView(const BoosterItemInfo& info) {
    boosterInfo = info;
    // Undoes the disabled, half-transparent state that GainBooster leaves, in case the same popup
    // object is shown again.
    buyButton->SetInteractable(true);
    buyButtonText->SetTint({1, 1, 1, 1});
    // The views below add their own listener. Without clearing first, a popup used again would run
    // the old action as well, such as a claim on quitting a sale.
    quitButton->RemoveAllListeners();
    goFree->SetActive(info.isFree);
    goBuy->SetActive(!info.isFree);
    info.isFree ? UpdateWhenFree() : UpdateWhenBuy();
}

void BoosterStoreUnlockPopup::UpdateWhenFree() {
    title->SetTitle("New Item!");
    // For a gift the quit button claims too, so closing with it does not leave the gift unmarked.
    quitButton->AddListener([this] { OnClickClaim(); });
    freeBoosterNameText->SetText(boosterInfo.boosterItem->name);
    ShowBooster(*freeBoosterSprite, *freeBoosterDescriptionText);
}

void BoosterStoreUnlockPopup::UpdateWhenBuy() {
    title->SetTitle(boosterInfo.boosterItem->name);
    quitButton->AddListener([this] { OnClickQuit(); });
    const std::optional<int> price = GetBoosterPrice(boosterInfo.boosterType);
    // Without a price the label stays empty, and TryToBuyBooster stops on the same missing value.
    buyButtonText->SetText(price ? std::to_string(*price) : "");
    ShowBooster(*buyBoosterSprite, *buyBoosterDescriptionText);
}

void BoosterStoreUnlockPopup::ShowBooster(engine::Image& picture, engine::TextLabel& description) const {
    picture.SetSprite(BoosterData::GetBoosterStoreUnlockSprite(boosterInfo.boosterType));
    description.SetText(BoosterData::GetBoosterDescription(boosterInfo.boosterType));
}

std::optional<int> BoosterStoreUnlockPopup::GetBoosterPrice(BoosterType type) {
    // Prices are looked up for these two kinds alone; any other type is reported and gives no
    // value.
    if (BoosterData::IsReadyBooster(type) || BoosterData::IsIngameBoosterType(type))
        return BoosterData::BoosterPrices(type);
    foundation::Debugger::Error(
        fmt::format("{} booster type doesn't exist or doesn't have a price", engine::EnumName(type)));
    return {};
}

void BoosterStoreUnlockPopup::OnClickBuyBooster() {
    // The one registered click serves both views, so it has to look at isFree again.
    boosterInfo.isFree ? OnClickClaim() : TryToBuyBooster();
}

void BoosterStoreUnlockPopup::OnClickClaim() {
    BoosterUnlockManager::SetReceivedFreeUnlockBooster(boosterInfo.boosterType);
    // Closes with false, because a claimed gift is not a purchase.
    StartRoutine(QuitPopup(false));
}

void BoosterStoreUnlockPopup::TryToBuyBooster() {
    const std::optional<int> price = GetBoosterPrice(boosterInfo.boosterType);
    if (!price) return;
    // Having exactly the price is enough: at a price of 100, 99 coins lead to the shop and 100 go
    // on to the purchase.
    if (Wallet::GetItemCount(ItemId::Coin) < *price) return ShopPopup::Show(this);

    const std::string itemId = boosterInfo.boosterItem->id;
    Wallet::Use(ItemId::Coin, *price, "BoosterStorePopup");
    GainBooster(itemId, GainAmount);
    LogHelper::ChanceClassification(boosterZone, LogHelper::Classification::USECOIN, itemId);
    // Closes the log process as a success before the popup leaves; OnWillLeave would otherwise
    // remove it without a result.
    LogHelper::EndChanceProcessIfExist(boosterZone, store::Constants::SUCCESS);
    LogHelper::SendBuyWithCoins(itemId, GainAmount, *price, boosterZone);
    SFXSoundIntervalHelper::Play("coin_use");
    StartRoutine(QuitPopup(true));
}

void BoosterStoreUnlockPopup::GainBooster(const std::string& itemId, int amount) {
    Wallet::Gain(itemId, amount);
    // The caller has already taken the coins, so this one save covers both the payment and the
    // boosters.
    Wallet::Save();
    // The popup stays for another frame, and a second tap in that time must not buy again.
    buyButton->SetInteractable(false);
    buyButtonText->SetTint(Constants::HalfTransparent);
}

void BoosterStoreUnlockPopup::OnClickQuit() {
    StartRoutine(QuitPopup(false));
}

engine::Task<> BoosterStoreUnlockPopup::QuitPopup(bool hasBought) {
    // Lets the click that started this finish before the popup is closed under it.
    co_await engine::NextFrame();
    ui::PopupManager::CloseByName(Name, hasBought);
}

void BoosterStoreUnlockPopup::Describe(engine::Fields& fields) {
    BasePopupHandler::Describe(fields);
    fields.Add("goFree", goFree)
        .Add("freeBoosterSprite", freeBoosterSprite)
        .Add("freeBoosterNameText", freeBoosterNameText)
        .Add("freeBoosterDescriptionText", freeBoosterDescriptionText)
        .Add("goBuy", goBuy)
        .Add("buyBoosterSprite", buyBoosterSprite)
        .Add("buyButton", buyButton)
        .Add("buyButtonText", buyButtonText)
        .Add("buyBoosterDescriptionText", buyBoosterDescriptionText)
        .Add("title", title)
        .Add("quitButton", quitButton)
        .Operation("OnClickBuyBooster", [this] { OnClickBuyBooster(); });
}

}  // namespace game
