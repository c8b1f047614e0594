/*
 * Shows the sale's price and contents, counts down once a second, and closes the popup when the
 * sale can no longer be bought. Closing and buying run in the application's scope, because the
 * popup's own routines end with it and would be cut off halfway.
 */
#include "game/meta/shop/popups/black_friday_popup.h"

#include "engine/core/frame_loop.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "engine/scene/scene_object.h"
#include "foundation/diagnostics/application_scope.h"
#include "game/meta/shop/offers/black_friday_bundle.h"
#include "game/meta/shop/offers/bundle_item_manager.h"
#include "game/meta/shop/popups/close_when_settled.h"
#include "game/meta/shop/store/store_system.h"
#include "game/meta/shop/views/store_item_count.h"

namespace game {

void BlackFridayPopup::OnWillEnter(const ui::AnyValue& param) {
    BasePopupHandler::OnWillEnter(param);
    priceText->SetText(BlackFridayBundle::GetPriceString());
    // Without an item the price text is still set, but there are no counts to fill in.
    if (!BlackFridayBundle::Item()) return;
    for (StoreItemCount* itemCount : Object().AllBelow<StoreItemCount>())
        itemCount->Show(*BlackFridayBundle::Item(), CoinSprite::BUNDLE4);
}

engine::Task<> BlackFridayPopup::CountDown() {
    UpdateTimerText();
    // It is switched on before it is among the open popups.
    co_await engine::NextFrame();
    // The sale is asked again after each second, so the popup also closes when it ends for a
    // reason other than the clock.
    while (BlackFridayBundle::Instance().CanBuy()) {
        co_await engine::Delay(1);
        UpdateTimerText();
    }
    CloseItself();
}

void BlackFridayPopup::UpdateTimerText() {
    const engine::TimeSpan left = BlackFridayBundle::Instance().GetRemainTime();
    if (left <= engine::TimeSpan::zero()) return timerText->SetText("Finished");
    // 30 hours read "1 Day Left", while five hours show the bare clock without the word.
    timerText->SetText(BundleItemManager::GetTimeText(left) + (left >= std::chrono::days(1) ? " Left" : ""));
}

void BlackFridayPopup::CloseItself() {
    foundation::ApplicationScope().Run(CloseWhenSettled(this));
}

void BlackFridayPopup::OnClickBuy() {
    foundation::ApplicationScope().Run(Buy());
}

engine::Task<> BlackFridayPopup::Buy() {
    // The popup may be gone after the wait. The handle tells, and is tested before anything of the
    // popup is used.
    const engine::Handle<BlackFridayPopup> popup = this;
    // The sale may have ended since the last tick.
    if (!co_await StoreSystem::AwaitOwnGame() || !popup || !BlackFridayBundle::Instance().CanBuy()) co_return;
    const auto beforeGrant = [this](bool isBought) {
        // An unsuccessful purchase leaves the popup open for another try.
        if (isBought) CloseItself();
    };
    co_await StoreSystem::BuyItem(BlackFridayBundle::Item(), Name, beforeGrant, GainAnimation::Yes,
                                  SuccessPopup::Yes);
}

void BlackFridayPopup::Describe(engine::Fields& fields) {
    BasePopupHandler::Describe(fields);
    fields.Add("timerText", timerText).Add("priceText", priceText).Operation("OnClickBuy", [this] {
        OnClickBuy();
    });
}

}  // namespace game
