/*
 * Ties a home icon to its bundle: the item id decides whether the icon shows, which chance logger
 * a tap creates and which timer is drawn.
 */
#include "game/meta/shop/home/bundle_icons.h"

#include "engine/scene/fields.h"
#include "game/meta/economy/analytics/log_helper.h"
#include "game/meta/shop/offers/bundle_item_manager.h"
#include "game/meta/shop/popups/bundle_popup.h"
#include "game/meta/shop/store/store_data.h"
#include "game/ui/widgets/timers/base_timer_holder.h"

namespace game {

std::string BundleButton::PopupName() const {
    return BundlePopup::Name;
}

bool BundleButton::CanShow() const {
    // Both must hold: the store sells the item, and the bundle's own rules make it available now.
    return StoreData::IsOnSale(ItemID()) && BundleItemManager::IsAvailableOf(ItemID());
}

engine::Task<ui::AnyValue> BundleButton::ShowPopup() {
    // Before the popup, which would log that it came by itself.
    LogHelper::CreateChanceLoggerIfNotExist(BundleItemManager::GetChanceLoggerKey(ItemID()),
                                            LogHelper::How::ICON_TOUCH);
    // Named with its class, so that the base's version runs and not this override again.
    return BaseIcon::ShowPopup();
}

void LuckyBundleIcon::Redraw() {
    timerHolder->SetTimerText(BundleItemManager::GetTimer(ItemID()).get());
}

void LuckyBundleIcon::Describe(engine::Fields& fields) {
    fields.Add("timerHolder", timerHolder);
}

}  // namespace game
