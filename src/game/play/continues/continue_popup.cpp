/*
 * Runs the offer popup from its opening to the single ContinueResult it closes with. OnWillEnter
 * opens the offer in ContinueHelper before the views read it, and OnDidLeave closes it there.
 * Coins, videos and giving up all end in ClosePopup, but a shop, the reward popup or a bundle may
 * come first, while this popup steps aside. The two coroutines hold it by a Handle, and hide
 * StatusOverlay while the other popup is up.
 */
#include "game/play/continues/continue_popup.h"

#include "engine/scene/fields.h"
#include "engine/scene/scene.h"
#include "engine/scene/touch_events.h"
#include "foundation/diagnostics/application_scope.h"
#include "game/meta/economy/wallet/wallet.h"
#include "game/meta/shop/banners/base_popup_bottom_banner_handler.h"
#include "game/meta/shop/offers/bundle_item_manager.h"
#include "game/meta/shop/popups/bundle_popup.h"
#include "game/meta/shop/popups/shop_popup.h"
#include "game/meta/shop/store/store_data.h"
#include "game/meta/shop/video/continue_video_guide.h"
#include "game/play/continues/continue_popup_views.h"
#include "game/ui/status/status_overlay.h"
#include "ui/effects/click_sound.h"
#include "ui/popup/popup_manager.h"

namespace game {

void ContinuePopup::OnWillEnter(const ui::AnyValue& param) {
    ThemedPopup::OnWillEnter(param);
    isDecidedToUseContinue = false;
    // Must come before the views are set up: price and rewards belong to the row that it picks,
    // and reading them without a row throws.
    ContinueHelper::OnEnterContinuePopup();
    const Theme& theme = ThemeOfRunningLevel();
    ApplyTheme(theme);
    popupBottomBannerHandler->InitBannersWithChanceInfo(LogHelper::How::EVENT_EXPOSURE);
    missionsHolder->UpdatePlayingMissions(MissionStateMark::Count, theme);
    // SetLayoutByMissionCount throws when there are no goals to lay out.
    if (missionsHolder->MissionCount() > 0) missionsHolder->SetLayoutByMissionCount();
    depthHandler->Init();
    buttonHandler->SetView();
    const auto showUpAgain = [this] { OnPopupShowUpAgain(); };
    StatusOverlay::ShowUpOnPopup(CoinStatusParam(true, showUpAgain),
                                 HeartStatusParam(true, true, true, showUpAgain));
}

void ContinuePopup::OnWillLeave() {
    ThemedPopup::OnWillLeave();
    StatusOverlay::ShowDownUnderPopup();
}

void ContinuePopup::OnDidLeave() {
    popupBottomBannerHandler->UnInit();
    depthHandler->UnInit();
    missionsHolder->DestroyMissions();
    ContinueHelper::OnLeaveContinuePopup();
}

void ContinuePopup::OnPopupShowUpAgain() {
    depthHandler->ShowCurrentViewAgain();
}

void ContinuePopup::ClosePopup(ContinueResult result) {
    // Set before the close begins, because IsPlayPopupOutSFX reads it: the closing sound is meant
    // for a player who goes on.
    isDecidedToUseContinue = result != ContinueResult::NotUse;
    ui::PopupManager::CloseByName(GetName(), result);
}

void ContinuePopup::OnClickPlayOn() {
    UseContinue();
}

// With too few coins the shop opens and the offer stays, so he can press again afterwards. With
// enough, only the answer is given; the coins are not taken here.
void ContinuePopup::UseContinue() {
    if (Wallet::GetItemCount(ItemId::Coin) < ContinueHelper::CurrentContinueCost())
        return ShopPopup::Show(this, [this] { OnPopupShowUpAgain(); });
    ContinueVideoGuide::OnContinueWithCoin();
    ClosePopup(ContinueResult::UseWithCoin);
}

void ContinuePopup::OnClickWatchAd() {
    foundation::ApplicationScope().Run(WatchAd(this));
}

engine::Task<> ContinuePopup::WatchAd(engine::Handle<ContinuePopup> popup) {
    const bool isWatched = co_await ContinueHelper::ShowAd();
    // A popup that comes or goes would have the next step refused.
    co_await ui::PopupManager::WaitWhileChanging();
    // The popup may have gone during the waits, so the handle is tested before it is used.
    if (!popup) co_return;
    // Whether there is a video may have changed, so view and buttons are both set again, and the
    // player chooses anew.
    if (!isWatched) {
        popup->depthHandler->RefreshCurrentView();
        popup->buttonHandler->SetView();
        co_return;
    }
    // Switched off, not closed: the offer stays open until the reward popup is done, for further
    // videos watched there still add to its moves.
    popup->Object().SetActive(false);
    StatusOverlay::HideDirectly();
    co_await ui::PopupManager::ShowAsync("ContinueAdRewardPopup");
    StatusOverlay::ShowDirectly();
    co_await ui::PopupManager::WaitWhileChanging();
    if (!popup) co_return;
    ContinueVideoGuide::OnContinueWithVideo();
    popup->ClosePopup(ContinueResult::UseWithAd);
}

// The back key is as quick as a finger on the cross.
void ContinuePopup::OnEscape() {
    if (GetScene().Touches().IsHasty()) return;
    ui::PlayClick();
    OnClickQuit();
}

// Each press leads one view further, and only after the last one is he really giving up. Then a
// bundle is offered if there is a type for him and it is on sale; otherwise the popup closes with
// NotUse.
void ContinuePopup::OnClickQuit() {
    if (depthHandler->TrySetNextView()) return;
    using enum BundleDataModel_DGU::Type;
    const auto type = BundleItemManager::GetDontGiveUpBundleType();
    const char* const bundleId = type == DGU2 ? BundleId::DontGiveUp2 : BundleId::DontGiveUp1;
    if (type == NONE || !StoreData::IsOnSale(bundleId)) return ClosePopup(ContinueResult::NotUse);
    foundation::ApplicationScope().Run(OfferBundle(this, bundleId));
}

engine::Task<> ContinuePopup::OfferBundle(engine::Handle<ContinuePopup> popup, std::string bundleId) {
    StatusOverlay::HideDirectly();
    co_await PopupUtility::HideSpuriously(popup.Get());
    const bool isTaken =
        BundlePopup::IsPurchase(co_await ui::PopupManager::ShowAsync(BundlePopup::Name, bundleId));
    BundleItemManager::SetAsEverShown(bundleId, isTaken);
    StatusOverlay::ShowDirectly();
    // A purchase doesn't answer the offer: the popup comes back with its current view, and he
    // still has to choose. Without a purchase, the refusal begun in OnClickQuit is carried out.
    if (isTaken) {
        co_await PopupUtility::ShowSpuriously(popup.Get(), [popup] { popup->OnPopupShowUpAgain(); });
    } else if (popup) {
        popup->ClosePopup(ContinueResult::NotUse);
    }
}

void ContinuePopup::Describe(engine::Fields& fields) {
    ThemedPopup::Describe(fields);
    fields.Add("depthHandler", depthHandler)
        .Add("buttonHandler", buttonHandler)
        .Add("missionsHolder", missionsHolder)
        .Add("addMoreMovesTextAnimPos", addMoreMovesTextAnimPos)
        .Operation("OnClickPlayOn", [this] { OnClickPlayOn(); })
        .Operation("OnClickWatchAd", [this] { OnClickWatchAd(); })
        .Operation("OnClickQuit", [this] { OnClickQuit(); });
}

}  // namespace game
