/*
 * Decides what follows a tap: the ready popup syncs or buys and comes back, while the continue
 * popup closes with UseWithIap once something was bought.
 */
#include "game/meta/shop/banners/bottom_banner_handlers.h"

#include "engine/scene/scene_object.h"
#include "game/meta/shop/banners/popup_data_sync_banner_area.h"
#include "game/meta/shop/popups/close_when_settled.h"
#include "game/play/continues/continue_helper.h"

namespace game {

engine::Task<> ReadyPopupBottomBannerHandler::ButtonAction(std::string buttonName) {
    if (buttonName == PopupDataSyncBannerArea::Name) return SyncIfTapped(buttonName);
    return BuyAndComeBack(std::move(buttonName), GainAnimation::Yes);
}

engine::Task<> ContinuePopupBottomBannerHandler::ButtonAction(std::string buttonName) {
    // Taken before the purchase, so that nothing of this component is needed after the wait.
    const engine::Handle<ui::BasePopupHandler> popup = Object().Get<ui::BasePopupHandler>();
    if (co_await BuyIfTapped(std::move(buttonName), GainAnimation::No))
        co_await CloseWhenSettled(popup, ContinueResult::UseWithIap);
}

}  // namespace game
