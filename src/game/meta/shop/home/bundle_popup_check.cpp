/*
 * Checks whether a bundle's popup is due and, once it closes, records that it was shown and
 * whether it led to a purchase.
 */
#include "game/meta/shop/home/bundle_popup_check.h"

#include "game/meta/shop/offers/bundle_item_manager.h"
#include "game/meta/shop/popups/bundle_popup.h"
#include "game/meta/shop/store/store_data.h"

namespace game {

std::string BundlePopupCheck::PopupName() const {
    return BundlePopup::Name;
}

bool BundlePopupCheck::CanShow() const {
    return StoreData::IsOnSale(bundleId) && BundleItemManager::IsPopupShowtime(bundleId);
}

engine::Task<ResultsOfFlow> BundlePopupCheck::ProcessAfterClosePopup(ui::AnyValue closeParam) {
    // Reads the purchase out of closeParam first, as the next line moves it away.
    BundleItemManager::SetAsEverShown(bundleId, BundlePopup::IsPurchase(closeParam));
    return BaseCheckablePopup::ProcessAfterClosePopup(std::move(closeParam));
}

}  // namespace game
