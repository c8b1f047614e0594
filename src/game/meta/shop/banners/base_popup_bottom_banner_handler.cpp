/*
 * Chooses one banner area for a popup, moves the popup's body to make room for it, and turns taps
 * into purchases or a data sync. Refresh is the centre: it picks the area, sets it up, arranges
 * the body and starts the entrance, and it runs again when the store reports a changed item. A tap
 * travels from the button to OnButton and on to the subclass's ButtonAction, which uses the
 * protected helpers here. InitBanners and UnInit bracket the time in which store changes are
 * followed.
 */
#include "game/meta/shop/banners/base_popup_bottom_banner_handler.h"

#include "engine/scene/fields.h"
#include "engine/scene/layout_rect.h"
#include "engine/scene/scene.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/button.h"
#include "foundation/diagnostics/application_scope.h"
#include "foundation/diagnostics/debugger.h"
#include "game/meta/economy/store/store_constants.h"
#include "game/meta/shop/banners/popup_bundle_banner.h"
#include "game/meta/shop/banners/popup_bundle_banner_area.h"
#include "game/meta/shop/banners/popup_data_sync_banner_area.h"
#include "game/meta/shop/store/store_data.h"
#include "game/ui/widgets/popups/popup_utility.h"
#include "ui/popup/base_popup_handler.h"

#include <algorithm>

namespace game {

using engine::Task;

void BasePopupBottomBannerHandler::WhenCreated() {
    // Arrange starts from this position each time, so the shifts of repeated refreshes don't add
    // up.
    bodyRestPosition = popupBody->AnchoredPosition();
    bannerAreaList = Object().AllBelow<PopupBannerArea>();
    // The smallest priority comes first, and equal ones keep their order, so ChooseArea can take
    // the first that can show.
    std::ranges::stable_sort(bannerAreaList, {}, &PopupBannerArea::Priority);
    bundleBannerArea = Object().GetBelow<PopupBundleBannerArea>();
}

// -- what it shows

void BasePopupBottomBannerHandler::InitBanners() {
    Refresh();
    // The shop may be opened from the popup, and sell what a banner offers.
    grants = StoreSystem::OnShopItemStatusChanged().Add([this](const std::string&) {
        if (!isGranting) Refresh();
    });
}

void BasePopupBottomBannerHandler::InitBannersWithChanceInfo(LogHelper::How how) {
    InitBanners();
    // InitBanners must have run, as it sets currentArea. If another area won, no chance logs are
    // opened.
    if (bundleBannerArea && currentArea == bundleBannerArea) bundleBannerArea->SetChanceInfo(how);
}

void BasePopupBottomBannerHandler::UnInit() {
    grants.Cancel();
    if (currentArea) currentArea->UnInit();
    for (PopupBannerArea* area : bannerAreaList)
        area->Object().SetActive(false);
}

void BasePopupBottomBannerHandler::Refresh() {
    // An area that is chosen again is not released first, so its chance logs stay open through a
    // refresh.
    PopupBannerArea* const former = std::exchange(currentArea, ChooseArea());
    if (former && former != currentArea) former->UnInit();
    for (PopupBannerArea* area : bannerAreaList) {
        if (area != currentArea) area->Object().SetActive(false);
    }
    // Init comes before Arrange, because the setup decides the height for which the body makes
    // room.
    if (currentArea) currentArea->Init();
    Arrange();
    if (currentArea && currentArea->IsActive()) currentArea->StartRoutine(currentArea->AnimEnter());
}

PopupBannerArea* BasePopupBottomBannerHandler::ChooseArea() const {
    const auto best = std::ranges::find_if(bannerAreaList, &PopupBannerArea::CanShow);
    return best == bannerAreaList.end() ? nullptr : *best;
}

void BasePopupBottomBannerHandler::Arrange() {
    popupBody->SetAnchoredPosition(bodyRestPosition);
    if (!currentArea) return;
    if (currentArea->PosType() == PopupBannerArea::Type::BottomOfPopup) return MakeRoomBelowBody();
    if (GetScene().Screen().AspectRatio() > 0.5f)
        popupBody->SetAnchoredPosition(bodyRestPosition + engine::Vec2{0, 35});
}

// Body and area stand in the middle together, as far as the status bars allow. What still doesn't fit
// shrinks.
void BasePopupBottomBannerHandler::MakeRoomBelowBody() {
    constexpr float statusBars = 100, topping = 120, margin = 6;
    // With a canvas 1920 high, a body of 1000 at rest height 0 and an area of 800, beside is 460
    // and headroom 240. Half the area would be 400, so the lift is 240; room is then 694 and the
    // area shrinks to about 0.87. It never goes below half size, even if that doesn't fit.
    const float beside = (canvasArea->Size().y - popupBody->Size().y) / 2;
    const float headroom = std::max(0.0f, beside - bodyRestPosition.y - statusBars - topping);
    const float lift = std::min(currentArea->Height() / 2, headroom);
    popupBody->SetAnchoredPosition(bodyRestPosition + engine::Vec2{0, lift});
    const float room = beside + bodyRestPosition.y + lift - margin;
    currentArea->Object().SetLocalScale(std::clamp(room / currentArea->Height(), 0.5f, 1.0f));
}

// -- taps

void BasePopupBottomBannerHandler::RouteTaps(engine::Button& button, engine::SceneObject& goButton) {
    button.AddListener([&goButton] {
        // The strip is looked up at the tap, by way of goButton, which must live as long as this
        // listener.
        auto* const strip = goButton.GetAbove<BasePopupBottomBannerHandler>();
        foundation::Debugger::Assert(strip, "please assign popupBottomBannerHandler");
        if (strip) strip->OnButton(goButton);
    });
}

void BasePopupBottomBannerHandler::OnButton(const engine::SceneObject& goButton) {
    foundation::ApplicationScope().Run(ButtonAction(goButton.Name()));
}

Task<> BasePopupBottomBannerHandler::SyncIfTapped(const std::string& buttonName) {
    return buttonName == PopupDataSyncBannerArea::Name ? PopupDataSyncBannerArea::OnClickSync() : Task<>();
}

Task<bool> BasePopupBottomBannerHandler::BuyIfTapped(std::string buttonName,
                                                     GainAnimation showGainAnimation) {
    const engine::Handle<BasePopupBottomBannerHandler> self = this;
    // The wait may outlast this strip, hence the handle. The banner is looked up again afterwards
    // rather than kept across the wait.
    if (!bundleBannerArea || !bundleBannerArea->GetClickedBundleBanner(buttonName) ||
        !co_await StoreSystem::AwaitOwnGame() || !self)
        co_return false;
    PopupBundleBanner* const banner =
        bundleBannerArea ? bundleBannerArea->GetClickedBundleBanner(buttonName) : nullptr;
    if (!banner) co_return false;
    const std::string where = banner->Where();
    LogHelper::ChanceClassification(where, LogHelper::Classification::IAP, banner->BundleId());

    // It is declared out here because beforeGrant starts the hiding, while the wait for it comes
    // after BuyItem has handed back its task.
    Task<> hiding;
    const auto beforeGrant = [&](bool isBought) {
        LogHelper::EndChanceProcessIfExist(where, isBought ? store::Constants::SUCCESS : "");
        if (!isBought) return;
        banner->OnPurchaseSuccess();
        hiding = PopupUtility::HideSpuriously(Object().Get<ui::BasePopupHandler>());
    };
    // While this is set, the listener from InitBanners leaves the banners alone, so a change
    // reported during the call doesn't rearrange them.
    isGranting = true;
    Task<bool> buying = StoreSystem::BuyItem(StoreData::FindShopItem(banner->BundleId()), where, beforeGrant,
                                             showGainAnimation, SuccessPopup::Yes);
    isGranting = false;
    co_await hiding;
    co_return co_await buying;
}

Task<> BasePopupBottomBannerHandler::BuyAndComeBack(std::string buttonName, GainAnimation showGainAnimation) {
    const engine::Handle<ui::BasePopupHandler> popup = Object().Get<ui::BasePopupHandler>();
    if (co_await BuyIfTapped(std::move(buttonName), showGainAnimation))
        co_await PopupUtility::ShowSpuriously(popup.Get(), [this] { Refresh(); });
}

void BasePopupBottomBannerHandler::Describe(engine::Fields& fields) {
    fields.Add("canvasArea", canvasArea).Add("popupBody", popupBody);
}

}  // namespace game
