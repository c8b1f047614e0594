/*
 * Registers the shop's component types with the engine, each under a string equal to its class
 * name. It covers popups, bottom banner handlers, banners, home icons, the shop tab and the
 * store's items, and is a plain list of calls with no state of its own.
 */
#include "game/meta/shop/components.h"

#include "engine/scene/template_library.h"
#include "game/meta/shop/banners/bottom_banner_handlers.h"
#include "game/meta/shop/banners/popup_bundle_banner.h"
#include "game/meta/shop/banners/popup_bundle_banner_area.h"
#include "game/meta/shop/banners/popup_data_sync_banner_area.h"
#include "game/meta/shop/home/bundle_icons.h"
#include "game/meta/shop/home/shop_tab.h"
#include "game/meta/shop/popups/black_friday_popup.h"
#include "game/meta/shop/popups/bundle_popup.h"
#include "game/meta/shop/popups/shop_popup.h"
#include "game/meta/shop/views/bonus_badge.h"
#include "game/meta/shop/views/shop_table_handler.h"
#include "game/meta/shop/views/store_item.h"
#include "game/meta/shop/views/store_item_count.h"

namespace game {

// The names are literals, so renaming a class leaves its registered name as it was; anything that
// refers to a component by that string depends on the literal. The list is kept in alphabetical
// order, which makes a duplicate or a gap easy to spot.
void RegisterShopComponents() {
    engine::RegisterComponent<BlackFridayPopup>("BlackFridayPopup");
    engine::RegisterComponent<BonusBadge>("BonusBadge");
    engine::RegisterComponent<BundlePopup>("BundlePopup");
    engine::RegisterComponent<ClearPopupBottomBannerHandler>("ClearPopupBottomBannerHandler");
    engine::RegisterComponent<ContinuePopupBottomBannerHandler>("ContinuePopupBottomBannerHandler");
    engine::RegisterComponent<FailPopupBottomBannerHandler>("FailPopupBottomBannerHandler");
    // The two icons are registered one by one. Their base, BundleButton, can't be: its ItemID is
    // pure virtual, so no object of it can be made.
    engine::RegisterComponent<IconBeginnerBundle>("IconBeginnerBundle");
    engine::RegisterComponent<LuckyBundleIcon>("LuckyBundleIcon");
    engine::RegisterComponent<PopupBundleBannerArea>("PopupBundleBannerArea");
    // The same string as PopupDataSyncBannerArea::Name; change the two together.
    engine::RegisterComponent<PopupDataSyncBannerArea>("PopupDataSyncBannerArea");
    engine::RegisterComponent<PopupHardLevelBundleBanner>("PopupHardLevelBundleBanner");
    engine::RegisterComponent<PopupLuckyBundleBanner>("PopupLuckyBundleBanner");
    engine::RegisterComponent<PopupSuperHardLevelBundleBanner>("PopupSuperHardLevelBundleBanner");
    engine::RegisterComponent<ReadyPopupBottomBannerHandler>("ReadyPopupBottomBannerHandler");
    engine::RegisterComponent<ShopPopup>("ShopPopup");
    engine::RegisterComponent<ShopTab>("ShopTab");
    engine::RegisterComponent<ShopTableHandler>("ShopTableHandler");
    engine::RegisterComponent<StoreItemBundle>("StoreItemBundle");
    engine::RegisterComponent<StoreItemCoin>("StoreItemCoin");
    engine::RegisterComponent<StoreItemCount>("StoreItemCount");
}

}  // namespace game
