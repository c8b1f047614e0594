/*
 * Offers the pass from banners that lie under two popups. A tap starts Buy, which finds the popup
 * on top, hides it, runs the pass's purchase and waits for the answer. Without a purchase the
 * popup comes back. With one it closes, and at home the heart store's banner closes all popups and
 * may go on to show what the purchase brought.
 */
#include "game/meta/pass/offers/premium_pass_banners.h"

#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "engine/ui/button.h"
#include "foundation/diagnostics/application_scope.h"
#include "game/meta/home/flow/home_flow_controller.h"
#include "game/meta/home/main_page.h"
#include "game/meta/pass/offers/premium_pass_store_item.h"
#include "game/meta/pass/popups/activation_popups.h"
#include "game/meta/pass/premium_pass_helper.h"
#include "game/meta/popups/stores/heart_store_popup.h"
#include "game/meta/shop/popups/close_when_settled.h"
#include "game/play/continues/continue_helper.h"
#include "game/play/continues/continue_popup.h"
#include "game/ui/widgets/popups/popup_utility.h"
#include "ui/page/page_manager.h"
#include "ui/popup/popup_manager.h"

namespace game {

using namespace engine;
using ui::PopupManager;

std::string PremiumPassPopupBanner::BundleId() const {
    return PremiumPassController::BundleId;
}

void PremiumPassPopupBanner::SetDefaultButton() {
    buyButton->AddListener([this] { OnClickBuy(); });
}

void PremiumPassPopupBanner::OnClickBuy() const {
    // Neither Buy touches a member of its banner, and ProcessAfterBuy is static, so the task can
    // go on when the banner is gone. A new step in them has to keep to that.
    foundation::ApplicationScope().Run(Buy());
}

// -- out of moves

bool PremiumPassContinuePopupBanner::CanShow() const {
    return PremiumPassHelper::CanShowContinueBanner();
}

Task<> PremiumPassContinuePopupBanner::Buy() const {
    const Handle<ContinuePopup> popup = PopupManager::CurrentPopup<ContinuePopup>();
    if (!popup) co_return;
    co_await PopupUtility::HideSpuriously(popup.Get());
    const auto closeParam =
        co_await PremiumPassHelper::ProcessTryPurchase(PremiumPassBuyPlaceType::ContinueBanner);
    if (closeParam.IsPurchase()) {
        // The popup closes with a ContinueResult of its own, and the pass's answer goes no
        // further.
        co_await CloseWhenSettled(popup.Get(), ContinueResult::UseWithIap);
    } else {
        // The handle is captured by value, so the callback holds its own copy.
        co_await PopupUtility::ShowSpuriously(popup.Get(), [popup] { popup->OnPopupShowUpAgain(); });
    }
}

// -- out of lives

bool PremiumPassHeartStorePopupBanner::CanShow() const {
    return PremiumPassHelper::CanShowHeartStoreBanner();
}

void PremiumPassHeartStorePopupBanner::Setup() {
    PremiumPassPopupBanner::Setup();
    picture->Init();
    heartDescription->SetText(PremiumPassMaxHeartPicture::Description());
}

Task<> PremiumPassHeartStorePopupBanner::Buy() const {
    // Kept as a handle to the base class, since ProcessAfterBuy needs only what every popup has.
    const Handle<ui::BasePopupHandler> popup = PopupManager::CurrentPopup<HeartStorePopup>();
    if (!popup) co_return;
    co_await PopupUtility::HideSpuriously(popup.Get());
    const auto closeParam =
        co_await PremiumPassHelper::ProcessTryPurchase(PremiumPassBuyPlaceType::HeartStoreBanner);
    co_await ProcessAfterBuy(closeParam, popup);
}

Task<> PremiumPassHeartStorePopupBanner::ProcessAfterBuy(PremiumPassPopupCloseParam closeParam,
                                                         Handle<ui::BasePopupHandler> heartStore) {
    if (!closeParam.IsPurchase()) co_return co_await PopupUtility::ShowSpuriously(heartStore.Get());
    // Away from the main page, only the heart store closes, and what lies beneath it stays.
    if (!ui::PageManager::CurrentPage<MainPage>()) co_return co_await CloseWhenSettled(heartStore);

    // The popups go first, so that the swipe to the home tab and the rewards are not covered by
    // them.
    PopupManager::CloseAllImmediate(closeParam);
    // The home's flow shows the rest, but perhaps only at the next arrival.
    if (!HomeFlowController::IsInFlow()) co_await ProcessAfterPassPurchaseAtHome();
}

void PremiumPassHeartStorePopupBanner::Describe(Fields& fields) {
    PremiumPassPopupBanner::Describe(fields);
    fields.Add("heartDescription", heartDescription).Add("picture", picture);
}

}  // namespace game
