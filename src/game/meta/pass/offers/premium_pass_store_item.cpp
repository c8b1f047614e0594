/*
 * Puts the pass into the shop's list and sells it from there. A tap runs Buy in the application's
 * scope, and after a purchase ProcessAfterPassPurchaseAtHome takes the player to the home tab. The
 * heart store's banner ends its own purchase through that same function.
 */
#include "game/meta/pass/offers/premium_pass_store_item.h"

#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "foundation/diagnostics/application_scope.h"
#include "game/meta/home/main_page.h"
#include "game/meta/home/main_page_tab_type.h"
#include "game/meta/home/tabs/tab_swiper_main_page.h"
#include "game/meta/pass/premium_pass_helper.h"
#include "game/meta/shop/popups/shop_popup.h"
#include "ui/page/page_manager.h"
#include "ui/popup/popup_manager.h"

namespace game {

bool PremiumPassStoreBundleInfo::IsAvailable() const {
    return PremiumPassHelper::CanShowStoreItem();
}

void PremiumPassStoreItemBundle::InitStoreItem(const ShopItem& item, StoreItemInfo& itemInfo,
                                               IStoreItemListener* listener) {
    StoreItem::InitStoreItem(item, itemInfo, listener);
    titleText->SetText(PremiumPassHelper::CurrentPlayingSeasonalUIData().title);
}

void PremiumPassStoreItemBundle::OnClickBuy() {
    foundation::ApplicationScope().Run(Buy());
}

engine::Task<> PremiumPassStoreItemBundle::Buy() {
    using Place = PremiumPassBuyPlaceType;
    // Settled before the offer runs, which may change the popup on top. The answer is passed on as
    // the place of the purchase.
    const Place place = ui::PopupManager::CurrentPopup<ShopPopup>() ? Place::ShopPopup : Place::Shop;
    const auto answer = co_await PremiumPassHelper::ProcessTryPurchase(place);
    if (answer.IsPurchase()) co_await ProcessAfterPassPurchaseAtHome();
}

void PremiumPassStoreItemBundle::Describe(engine::Fields& fields) {
    StoreItem::Describe(fields);
    fields.Add("titleText", titleText);
}

engine::Task<> ProcessAfterPassPurchaseAtHome() {
    const MainPage* const page = ui::PageManager::CurrentPage<MainPage>();
    if (!page) co_return;
    // The swipe is awaited, so that what follows starts only once the home tab has been reached.
    co_await page->MainTab().GoToTab(MainPageTabType::Home);
    co_await PremiumPassHelper::ProcessAfterPurchase();
}

}  // namespace game
