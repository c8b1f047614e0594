/*
 * Runs the shop table, the inventory, the status overlay and the entry logs along with the tab's
 * life. Loading prepares the table and the inventory before the base tab; unloading goes the other
 * way round, with the base first and the table last.
 */
#include "game/meta/shop/home/shop_tab.h"

#include "engine/scene/fields.h"
#include "engine/scene/scene_object.h"
#include "game/board/setup/tillward_where.h"
#include "game/meta/economy/analytics/connection_step_log_helper.h"
#include "game/meta/economy/analytics/log_helper.h"
#include "game/meta/home/main_page_tab_type.h"
#include "game/meta/shop/views/shop_table_handler.h"
#include "game/ui/status/status_overlay.h"

namespace game {

ui::TabType ShopTab::TabType() const {
    return MainPageTabType::Shop;
}

void ShopTab::Initialize(ui::TabSwiper& swiper) {
    Tab::Initialize(swiper);
    shopTable->Initialize();
}

void ShopTab::UnInitialize() {
    shopTable->UnInitialize();
}

void ShopTab::OnWillLoad() {
    shopTable->OnWillLoad();
    inventory->SetActive(true);
    Tab::OnWillLoad();
}

engine::Task<bool> ShopTab::OnDidLoad() {
    StatusOverlay::ShopOnShopTab(true);
    // OnDidUnload removes the logger under this same key. If the two keys differed, the logger
    // would outlive the visit.
    LogHelper::CreateChanceLoggerIfNotExist(TillwardWhere::Shop, LogHelper::How::ICON_TOUCH);
    ConnectionStepLogHelper::SendEnterShop();
    return Tab::OnDidLoad();
}

void ShopTab::OnDidUnload() {
    Tab::OnDidUnload();
    LogHelper::RemoveChanceProcessIfExist(TillwardWhere::Shop);
    StatusOverlay::ShopOnShopTab(false);
    // Undoes the SetActive(true) of OnWillLoad, so the inventory is active only around a visit.
    inventory->SetActive(false);
    shopTable->OnDidUnload();
}

void ShopTab::Describe(engine::Fields& fields) {
    fields.Add("shopTable", shopTable).Add("inventory", inventory);
}

}  // namespace game
