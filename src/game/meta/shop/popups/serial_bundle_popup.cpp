/*
 * Keeps the items of a popup whose bundles are sold in turn, and runs the purchase of each. The
 * popup gathers its items once and passes refreshes on to them; an item finds its goods by id in
 * the catalogue and logs the sale under its popup's name. Init has to come before a purchase,
 * since both are taken from what it stores.
 */
#include "game/meta/shop/popups/serial_bundle_popup.h"

#include "engine/scene/fields.h"
#include "engine/scene/scene_object.h"
#include "foundation/diagnostics/application_scope.h"
#include "game/meta/shop/store/store_data.h"
#include "game/meta/shop/store/store_system.h"
#include "game/ui/status/coin_status.h"

namespace game {

void SerialBundlePopup::OnWillEnter(const ui::AnyValue& param) {
    BasePopupHandler::OnWillEnter(param);
    if (!popupItems) popupItems = popupItemsRoot->AllBelow<SerialBundlePopupItem>();
}

void SerialBundlePopup::RefreshBundles() {
    // Before the first opening nothing has been gathered, and a refresh does nothing.
    if (!popupItems) return;
    for (SerialBundlePopupItem* item : *popupItems)
        item->Refresh();
}

void SerialBundlePopup::Describe(engine::Fields& fields) {
    BasePopupHandler::Describe(fields);
    fields.Add("popupItemsRoot", popupItemsRoot);
}

void SerialBundlePopupItem::Init(SerialBundlePopup& owner, std::string soldItemId) {
    popup = &owner;
    itemId = std::move(soldItemId);
}

std::string SerialBundlePopupItem::PopupName() const {
    return popup->GetName();
}

const ShopItem* SerialBundlePopupItem::ShopItem() const {
    return StoreData::FindShopItem(itemId);
}

void SerialBundlePopupItem::Lock() {
    curtain->SetActive(true);
}

void SerialBundlePopupItem::UnLock() {
    curtain->SetActive(false);
}

void SerialBundlePopupItem::OnClickBuy() {
    // The purchase runs in the application's scope, so it goes on even if the item disappears
    // meanwhile.
    foundation::ApplicationScope().Run(Buy());
}

engine::Task<> SerialBundlePopupItem::Buy() {
    const engine::Handle<SerialBundlePopupItem> item = this;
    if (!co_await StoreSystem::AwaitOwnGame() || !item) co_return;
    const auto beforeGrant = [this](bool isBought) {
        if (!isBought) return;
        // The bar is frozen before the grant, so the new coins don't show until OnBuySuccess lets
        // them.
        CoinStatus::DisableAutoUpdate();
        StartRoutine(OnBuySuccess());
    };
    co_await StoreSystem::BuyItem(ShopItem(), PopupName(), beforeGrant, GainAnimation::No, SuccessPopup::Yes);
}

void SerialBundlePopupItem::Describe(engine::Fields& fields) {
    fields.Add("curtain", curtain).Operation("OnClickBuy", [this] { OnClickBuy(); });
}

}  // namespace game
