/*
 * Opens the shop over another popup and brings that one back afterwards. While it is open, the
 * popup refreshes its table on each change of a shop item, lifts the status bar above itself and
 * keeps a chance process in the log. Leaving undoes these in two steps, with the table emptied
 * last.
 */
#include "game/meta/shop/popups/shop_popup.h"

#include "engine/scene/fields.h"
#include "foundation/diagnostics/application_scope.h"
#include "game/board/setup/tillward_where.h"
#include "game/meta/economy/analytics/connection_step_log_helper.h"
#include "game/meta/economy/analytics/log_helper.h"
#include "game/meta/popups/stores/heart_store_popup.h"
#include "game/meta/shop/views/shop_table_handler.h"
#include "game/ui/status/status_overlay.h"
#include "ui/popup/popup_manager.h"

namespace game {

// The caller is held by a handle, as it may be destroyed during the waits.
static engine::Task<> ShowShopInPlaceOf(engine::Handle<ui::BasePopupHandler> caller,
                                        PopupUtility::Callback callback) {
    co_await PopupUtility::HideSpuriously(caller.Get());
    co_await ui::PopupManager::ShowAsync(ShopPopup::Name);
    // This is asked only after the shop, because a purchase there can make the lives unlimited.
    // The store of lives then has nothing left to sell, so it is closed and the callback is not
    // passed on.
    if (dynamic_cast<HeartStorePopup*>(caller.Get()) && HeartStorePopup::IsInfinityHeart()) {
        PopupUtility::CloseImmediately();
    } else {
        co_await PopupUtility::ShowSpuriously(caller.Get(), std::move(callback));
    }
}

void ShopPopup::Show(ui::BasePopupHandler* caller, PopupUtility::Callback callback) {
    foundation::ApplicationScope().Run(ShowShopInPlaceOf(caller, std::move(callback)));
}

void ShopPopup::OnWillEnter(const ui::AnyValue& param) {
    BasePopupHandler::OnWillEnter(param);
    // The listener uses this popup and its table, so OnWillLeave has to cancel it before
    // OnDidLeave empties the table.
    grants = StoreSystem::OnShopItemStatusChanged().Add(
        [this](const std::string&) { shopTable->OnStoreItemBuy(); });
    shopTable->Initialize();
    StatusOverlay::ShowUpOnPopup(HeartStatusParam(false, false));
    LogHelper::CreateChanceLoggerIfNotExist(TillwardWhere::Shop, LogHelper::How::ICON_TOUCH);
    ConnectionStepLogHelper::SendEnterShop();
}

void ShopPopup::OnWillLeave() {
    BasePopupHandler::OnWillLeave();
    StatusOverlay::ShowDownUnderPopup();
    grants.Cancel();
    // Does nothing if the process has already ended, for example after a purchase.
    LogHelper::RemoveChanceProcessIfExist(TillwardWhere::Shop);
}

// Not before, or it would slide away empty.
void ShopPopup::OnDidLeave() {
    shopTable->UnInitialize();
}

void ShopPopup::Describe(engine::Fields& fields) {
    BasePopupHandler::Describe(fields);
    fields.Add("shopTable", shopTable);
}

}  // namespace game
