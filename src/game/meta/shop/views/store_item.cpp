/*
 * Fills the view of a shop offer and passes its click on. InitStoreItem comes first, as it stores
 * the item, the entry and the listener that the other calls rely on; the bundle and coin views
 * call the base version before they add their own parts. StartTimer then keeps a countdown that
 * runs while the view is active, until StopTimer drops it. A click goes to the listener, which
 * does the buying.
 */
#include "game/meta/shop/views/store_item.h"

#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "foundation/diagnostics/application_scope.h"
#include "game/meta/economy/store/shop_item.h"
#include "game/meta/shop/offers/bundle_item_manager.h"
#include "game/meta/shop/store/store_data.h"
#include "game/meta/shop/store/store_system.h"
#include "game/meta/shop/views/bonus_badge.h"
#include "game/meta/shop/views/store_item_count.h"
#include "game/ui/widgets/timers/base_timer_holder.h"

#include <algorithm>
#include <stdexcept>

#include <fmt/format.h>

namespace game {

// Gives a reference that callers need not test, since another kind of entry throws with its id in
// the message.
template <typename Kind>
static Kind& InfoOfKind(StoreItemInfo& info) {
    if (auto* const wanted = dynamic_cast<Kind*>(&info)) return *wanted;
    throw std::invalid_argument("StoreItemInfo Type Error!! (info: " + info.itemId + ")");
}

void StoreItem::InitStoreItem(const ShopItem& item, StoreItemInfo& itemInfo, IStoreItemListener* listener) {
    // Only pointers are kept, so the item and the entry must outlive their use by this view.
    shopItem = &item;
    info = &itemInfo;
    storeItemListener = listener;
    priceText->SetText(item.GetPriceString());
    // EndSale may have greyed the button for the offer shown before.
    buyButton->SetInteractable(true);
}

void StoreItem::OnClickBuy() {
    // Runs in the application's scope, as this view can go back to the pool while the purchase is
    // under way.
    if (storeItemListener) foundation::ApplicationScope().Run(storeItemListener->Buy(shopItem));
}

void StoreItem::StartTimer(const std::string& bundleId, std::function<void()> onTimerEnd) {
    const auto timer = UseTimer() ? BundleItemManager::GetTimer(bundleId) : nullptr;
    if (!timer) return;
    // Stored before the test for activity, because WhenEnabled finds it here later.
    countdown = {timer->End(), std::move(onTimerEnd)};
    if (IsActive()) RunCountdown();
}

void StoreItem::RunCountdown() {
    if (countdown) timerHolder->StartTimer(countdown->end, countdown->onTimerEnd);
}

void StoreItem::StopTimer() {
    // Cleared first, so that switching the view on again cannot restart the old countdown or its
    // callback.
    countdown.reset();
    if (UseTimer()) timerHolder->StopTimer();
}

void StoreItem::EndSale() {
    buyButton->SetInteractable(false);
}

void StoreItem::Describe(engine::Fields& fields) {
    fields.Add("buyButton", buyButton)
        .Add("priceText", priceText)
        .Add("timerHolder", timerHolder)
        .Operation("OnClickBuy", [this] { OnClickBuy(); });
}

// -- a bundle

void StoreItemBundle::InitStoreItem(const ShopItem& item, StoreItemInfo& itemInfo,
                                    IStoreItemListener* listener) {
    StoreItem::InitStoreItem(item, itemInfo, listener);
    const auto& bundleInfo = InfoOfKind<StoreBundleInfo>(itemInfo);
    if (bonusBadge) bonusBadge->UpdateBadge(bundleInfo);
    if (bundleTitleText) bundleTitleText->SetText(item.name);
    if (onlyOneChance) onlyOneChance->SetActive(bundleInfo.isOnlyOneChance);
    UpdateRewards(bundleInfo.coinSprite);
}

void StoreItemBundle::UpdateRewards(CoinSprite coinSprite) {
    // Each count cell hides itself if the item has no such reward, so one template can serve
    // different bundles.
    for (StoreItemCount* itemCount : Object().AllBelow<StoreItemCount>())
        itemCount->Show(*shopItem, coinSprite);
}

void StoreItemBundle::Describe(engine::Fields& fields) {
    StoreItem::Describe(fields);
    fields.Add("bundleTitleText", bundleTitleText)
        .Add("bonusBadge", bonusBadge)
        .Add("onlyOneChance", onlyOneChance);
}

// -- a pack of coins

void StoreItemCoin::InitStoreItem(const ShopItem& item, StoreItemInfo& itemInfo,
                                  IStoreItemListener* listener) {
    StoreItem::InitStoreItem(item, itemInfo, listener);
    auto& coinInfo = InfoOfKind<StoreCoinInfo>(itemInfo);
    // The first reward is taken as the coins, and at() throws if there is none. The count is also
    // written back to the shared entry.
    coinInfo.coin = item.rewards.at(0).count;
    coinCountText->SetText(std::to_string(coinInfo.coin));

    // The heaps grow with the packs.
    const StoreData::Entries& packs = StoreData::AvailableCoinItems();
    const auto pack = std::ranges::find(packs, coinInfo.itemId, &StoreItemInfo::itemId);
    // The place in the list picks the picture: the first pack gets bundle1, the third bundle3. A
    // pack that is not found keeps the picture it has.
    if (pack != packs.end()) coinImage->SetSprite(fmt::format("bundle{}", pack - packs.begin() + 1));
    coinImage->UseSpriteSize();
}

void StoreItemCoin::Describe(engine::Fields& fields) {
    StoreItem::Describe(fields);
    fields.Add("coinImage", coinImage).Add("coinCountText", coinCountText);
}

}  // namespace game
