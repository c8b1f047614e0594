/*
 * Makes the ordered list of offer ids and answers the table view's questions about count, size and
 * cells from it. Initialize registers those answers. After that a click on the button for more, a
 * change of an offer's status or a timed offer that opens or ends leads to UpdateStoreItemTable,
 * which lists the ids anew and only then lets the table refresh. Cell indexes are positions in
 * that list, so the two must not drift apart. A purchase also runs through here, from a cell's
 * button to the store system.
 */
#include "game/meta/shop/views/shop_table_handler.h"

#include "engine/core/frame_loop.h"
#include "engine/scene/drawing/clip_area.h"
#include "engine/scene/fields.h"
#include "engine/scene/scene.h"
#include "engine/scene/scene_object.h"
#include "foundation/diagnostics/guard.h"
#include "game/board/setup/tillward_where.h"
#include "game/meta/economy/analytics/log_helper.h"
#include "game/meta/economy/store/shop_item.h"
#include "game/meta/economy/store/store_constants.h"
#include "game/meta/shop/offers/bundle_item_manager.h"
#include "game/meta/shop/store/store_data.h"
#include "game/meta/shop/views/store_item.h"
#include "game/meta/sync/data_sync_helper.h"
#include "resources/pool/pool.h"
#include "ui/lists/table_view.h"

#include <algorithm>

namespace game {
namespace {

using OfferKeys = std::vector<std::string>;

// Of bundles, and of coin packs.
constexpr size_t shortListCount = 2;

OfferKeys KeysOnOffer(const StoreData::Entries& entries) {
    OfferKeys keys;
    for (const auto& info : entries) {
        if (StoreData::IsOnSale(info->itemId) && info->IsAvailable()) keys.push_back(info->itemId);
    }
    return keys;
}

// The smaller size is taken because resize would fill up a short list with empty ids: one key with
// a count of 2 stays one key.
OfferKeys FirstKeys(OfferKeys keys, size_t count) {
    keys.resize(std::min(keys.size(), count));
    return keys;
}

OfferKeys TimedKeysOpenNow() {
    OfferKeys keys;
    for (const auto& info : StoreData::SpecialBundleItems()) {
        const auto timer = info->hasTimer ? BundleItemManager::GetTimer(info->itemId) : nullptr;
        // A timer that starts at this very moment counts as open. Sale status is not asked here,
        // as the result serves to notice a change and not to fill the list.
        if (timer && timer->StartTime() <= timer->Now() && !timer->IsDone()) keys.push_back(info->itemId);
    }
    return keys;
}

bool IsCoinPack(const std::string& key) {
    return dynamic_cast<const StoreCoinInfo*>(StoreData::FindInfo(key));
}

}  // namespace

void ShopTableHandler::Initialize() {
    // Must be filled before the first update, as UpdateStoreItemTable returns at once while this
    // is empty.
    tableAnswers = {
        tableView->OnGetTotalCellItemCount([this] { return UpdateItemCountOnRefresh(); }),
        tableView->OnGetCellItemSize([this](int index) { return UpdateItemRectSizeOnRefresh(index); }),
        tableView->OnGetCellItem([this](int index) { return IndexingItemOnSetTable(index); }),
        tableView->OnReleaseCellItem([this](engine::SceneObject& cell) { ReleaseCellItem(cell); }),
        tableView->OnScrolling([this](engine::Vec2 position) { ToggleMask(position); }),
    };
    UpdateStoreItemTable();
}

void ShopTableHandler::UnInitialize() {
    StopCheckBundles();
    // The cells go while the release answer is still registered, so that ReleaseCellItem can hand
    // them back.
    tableView->ClearAllCells();
    tableAnswers.clear();
}

void ShopTableHandler::OnWillLoad() {
    // Ends the check of an earlier load first, so that two loads in a row do not leave two of them
    // running.
    StopCheckBundles();
    willShowFullOffers = false;
    UpdateStoreItemTable();
    StartRoutine(CheckBundlesPerSecond());
}

void ShopTableHandler::OnDidUnload() {
    willShowFullOffers = false;
    tableView->StopMovement();
    tableView->SetPosition({});
    UpdateStoreItemTable();
    rectMask->SetEnabled(false);
    // Comes after the update, since filling a cell starts its timer again.
    StopCheckBundles();
}

void ShopTableHandler::WhenEnabled() {
    grants = StoreSystem::OnShopItemStatusChanged().Add(
        [this](const std::string& shopItemId) { OnShopItemStatusChanged(shopItemId); });
}

// -- what it lists

void ShopTableHandler::UpdateStoreItemTable() {
    if (tableAnswers.empty()) return;
    // A copy, for ListUpStoreKey overwrites the list in place. A refresh that yields the same ids
    // in the same order does not settle the touches.
    const OfferKeys formerKeys = listOfKeys;
    ListUpStoreKey();
    tableView->RefreshAll();
    // Another price may lie under the finger.
    if (listOfKeys != formerKeys) GetScene().Touches().StartSettling();
}

// Specials take at most two places, even in the full list. With one special, three regular bundles
// and four coin packs, the short list holds one special, one regular bundle and two packs.
void ShopTableHandler::ListUpStoreKey() {
    listOfKeys = FirstKeys(KeysOnOffer(StoreData::SpecialBundleItems()), shortListCount);
    openTimedKeys = TimedKeysOpenNow();
    // The list holds only the specials at this point, two at most, so the subtraction from
    // shortListCount cannot wrap below zero.
    const OfferKeys bundleKeys = RegularBundleKeys(listOfKeys.size());
    OfferKeys coinKeys = KeysOnOffer(StoreData::AvailableCoinItems());
    if (!willShowFullOffers) coinKeys = FirstKeys(coinKeys, shortListCount);
    listOfKeys.insert(listOfKeys.end(), bundleKeys.begin(), bundleKeys.end());
    listOfKeys.insert(listOfKeys.end(), coinKeys.begin(), coinKeys.end());
}

// Only who has paid sees the smallest bundle, and he sees the dearer ones first.
OfferKeys ShopTableHandler::RegularBundleKeys(size_t specialCount) const {
    const bool rich = StoreData::IsRich();
    OfferKeys keys = KeysOnOffer(StoreData::DefaultBundleItems());
    if (!rich) std::erase(keys, "glintbundle");
    // The cut comes before the reversal. For a rich player with bundles A, B, C and one special,
    // the short list goes A, B, then B, A, then B; reversing first would show C. The full list
    // gives C, B, A.
    if (!willShowFullOffers) keys = FirstKeys(keys, shortListCount);
    if (rich) std::ranges::reverse(keys);
    return willShowFullOffers ? keys : FirstKeys(keys, shortListCount - specialCount);
}

void ShopTableHandler::OnClickMoreOffer() {
    willShowFullOffers = true;
    UpdateStoreItemTable();
}

void ShopTableHandler::OnShopItemStatusChanged(const std::string& shopItemId) {
    if (std::ranges::count(listOfKeys, shopItemId) > 0) UpdateStoreItemTable();
}

engine::Task<> ShopTableHandler::CheckBundlesPerSecond() {
    while (true) {
        co_await engine::Delay(1);
        // The update stores the new set, so an offer that opens or ends causes one rebuild and not
        // one each second.
        if (TimedKeysOpenNow() != openTimedKeys) UpdateStoreItemTable();
    }
}

void ShopTableHandler::StopCheckBundles() {
    StopRoutines();
    for (const auto& [index, view] : activatedStoreItems) {
        if (view) view->StopTimer();
    }
}

engine::Task<> ShopTableHandler::Buy(const ShopItem* shopItem) {
    // The wait can outlast this table, so the handle is tested after it and no purchase begins for
    // a table that is gone.
    const engine::Handle<ShopTableHandler> table = this;
    if (!co_await StoreSystem::AwaitOwnGame() || !table) co_return;
    const char* const zone = TillwardWhere::Shop;
    LogHelper::ChanceClassification(zone, LogHelper::Classification::IAP, shopItem->id);
    const auto beforeGrant = [&](bool isBought) {
        if (!isBought) return;
        LogHelper::EndChanceProcessIfExist(zone, store::Constants::SUCCESS);
        BundleItemManager::OnPurchaseSuccess(shopItem->id);
        const auto& specials = StoreData::SpecialBundleItems();
        if (std::ranges::count(specials, shopItem->id, &StoreItemInfo::itemId) > 0) UpdateStoreItemTable();
    };
    if (co_await StoreSystem::BuyItem(shopItem, zone, beforeGrant, GainAnimation::Yes, SuccessPopup::Yes))
        co_await DataSyncHelper::ShowPopupAfterPurchase();
}

// -- the table's questions

int ShopTableHandler::UpdateItemCountOnRefresh() const {
    // The button is one cell more: four offers give five cells, and index 4 is the button.
    return static_cast<int>(listOfKeys.size()) + (willShowFullOffers ? 0 : 1);
}

engine::Vec2 ShopTableHandler::UpdateItemRectSizeOnRefresh(int index) const {
    // Tested first, for the button's index lies just past the list and at() would throw.
    if (IsMoreOffer(index)) return {MORE_OFFER_WIDTH, MORE_OFFER_HEIGHT};
    if (IsCoinPack(listOfKeys.at(index))) return {COIN_ITEM_WIDTH, COIN_ITEM_HEIGHT};
    return {BUNDLE_ITEM_WIDTH, BUNDLE_ITEM_HEIGHT};
}

engine::SceneObject* ShopTableHandler::IndexingItemOnSetTable(int index) {
    if (IsMoreOffer(index)) {
        moreOfferBase->SetParent(*trContent);
        moreOfferBase->SetActive(true);
        return moreOfferBase;
    }
    const std::string& key = listOfKeys.at(index);
    StoreItemInfo& info = *StoreData::FindInfo(key);
    engine::SceneObject& cell =
        resources::Pool::GetItem(IsCoinPack(key) ? "StoreItemCoin" : info.templateName, trContent);
    cell.SetName(key);
    cell.SetLocalScale(1);

    StoreItem& view = *cell.Get<StoreItem>();
    // Entered before the view is filled, so that it can be found and stopped even if InitStoreItem
    // throws.
    activatedStoreItems[index] = view;
    SortAllItemViewsByIndex();
    foundation::Guard("StoreItem.InitStoreItem", [&] {
        // Must come before StartTimer, which asks the entry set here whether there is a timer.
        view.InitStoreItem(*StoreData::FindShopItem(key), info, this);
        view.StartTimer(key, [&view] { view.EndSale(); });
    });
    return &cell;
}

void ShopTableHandler::ReleaseCellItem(engine::SceneObject& cell) {
    // The button is a single object of this table and not of the pool, so it is switched off and
    // kept for the next time.
    if (&cell == moreOfferBase) {
        cell.SetActive(false);
        cell.SetParent(Object());
        return;
    }
    StoreItem* const view = cell.Get<StoreItem>();
    view->StopTimer();
    // Looked up by view and not by index, because the index may already belong to a newer view
    // whose entry must stay.
    std::erase_if(activatedStoreItems, [view](const auto& shown) { return shown.second.Get() == view; });
    resources::Pool::AbandonImmediate(cell);
}

// A badge reaches over the edge of the cell above.
void ShopTableHandler::SortAllItemViewsByIndex() {
    // The map is sorted by index, so views at 3, 4 and 5 get the places 0, 1 and 2.
    int place = 0;
    for (const auto& [index, view] : activatedStoreItems) {
        if (view) view->Object().SetSiblingIndex(place++);
    }
}

void ShopTableHandler::ToggleMask(engine::Vec2 contentPosition) {
    rectMask->SetEnabled(contentPosition.y >= 0.01f);
}

void ShopTableHandler::Describe(engine::Fields& fields) {
    fields.Add("tableView", tableView)
        .Add("trContent", trContent)
        .Add("moreOfferBase", moreOfferBase)
        .Add("rectMask", rectMask)
        .Operation("OnClickMoreOffer", [this] { OnClickMoreOffer(); });
}

}  // namespace game
