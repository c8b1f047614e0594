/*
 * Fills a bundle offer from the store's tables and leads its buy button to the strip above. The
 * concrete banners supply the bundle's id, the test whether it can show and what to record on a
 * purchase. Those with a countdown also swap the button's look and listener when time runs out,
 * and need Release to stop the timer.
 */
#include "game/meta/shop/banners/popup_bundle_banner.h"

#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "engine/scene/layout_rect.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "game/board/setup/tillward_where.h"
#include "game/meta/shop/banners/base_popup_bottom_banner_handler.h"
#include "game/meta/shop/offers/bundle_item_manager.h"
#include "game/meta/shop/store/store_data.h"
#include "game/meta/shop/views/store_item.h"
#include "game/meta/sync/data_sync_helper.h"
#include "game/play/continues/continue_helper.h"
#include "game/play/continues/move_badges.h"
#include "ui/toast/toast_message_system.h"

#include <fmt/format.h>

namespace game {

std::string PopupBundleBanner::Where() const {
    // The chance log is opened and closed under this string, so it must stay the same in between.
    return fmt::format(TillwardWhere::BannerFormat, BundleItemManager::GetLogName(BundleId()));
}

void PopupBundleBanner::SetDefaultButton() {
    // The tap carries this object's name, by which the area finds the banner again.
    BasePopupBottomBannerHandler::RouteTaps(*buyButton, Object());
}

void PopupBundleBanner::Setup() {
    // Both tables must hold the bundle; the area calls Setup only for those that pass IsOnSale.
    storeItemBundle->InitStoreItem(*StoreData::ShopItems().at(BundleId()),
                                   *StoreData::ShopItemInfos().at(BundleId()), nullptr);
    if (continueMoveBadge && GiveContinueMove())
        continueMoveBadge->SetBadgeText(ContinueHelper::CurrentAddMove());
}

void PopupBundleBanner::Describe(engine::Fields& fields) {
    fields.Add("buyButton", buyButton)
        .Add("storeItemBundle", storeItemBundle)
        .Add("continueMoveBadge", continueMoveBadge);
}

// -- around hard levels

std::string PopupHardLevelBundleBanner::BundleId() const {
    return game::BundleId::HardLevel;
}

BundleDataModel_HardLevel& PopupHardLevelBundleBanner::Manager() const {
    return BundleItemManager::HardLevel();
}

bool PopupHardLevelBundleBanner::CanShow() const {
    return Manager().CanShowBanner();
}

void PopupHardLevelBundleBanner::OnPurchaseSuccess() {
    // The model records the purchase first, so that the upload comes after the change.
    Manager().OnPurchaseSuccess();
    DataSyncHelper::UploadBundleData();
}

std::string PopupSuperHardLevelBundleBanner::BundleId() const {
    return game::BundleId::SuperHardLevel;
}

// The inherited CanShow and OnPurchaseSuccess go through this, so they work on the other model
// without being overridden.
BundleDataModel_HardLevel& PopupSuperHardLevelBundleBanner::Manager() const {
    return BundleItemManager::SuperHardLevel();
}

// -- with a countdown

void PopupTimerBundleBanner::Setup() {
    PopupBundleBanner::Setup();
    // A banner that went grey earlier is made live again here, before the timer starts.
    SetButton(Offer::Live);
    storeItemBundle->StartTimer(BundleId(), [this] { SetButton(Offer::Finished); });
}

void PopupTimerBundleBanner::Release() {
    storeItemBundle->StopTimer();
}

void PopupTimerBundleBanner::SetButton(Offer offer) {
    const bool isFinish = offer == Offer::Finished;
    buyButtonBg->SetSprite(isFinish ? "button_grey_s" : "button_green_s");
    buyButtonText->SetFontMaterial(isFinish ? "Display SDF - Outline-393939"
                                            : "Display SDF - Outline-006400");
    // WhenCreated and each earlier Setup have left a listener. Without this a tap would be routed
    // more than once, and a finished offer could still be bought.
    buyButton->RemoveAllListeners();
    if (!isFinish) return SetDefaultButton();
    buyButton->AddListener([this] { ShowExpiredNotice(); });
}

void PopupTimerBundleBanner::ShowExpiredNotice() const {
    // A banner at height 200 that is 150 high puts the notice at 335, just under its top if the
    // pivot is at the bottom.
    const float endPosY = Object().WorldPosition().y + rectTransform->Size().y - 15;
    ui::ToastMessageSystem::Instance().ShowMessage(ui::MessageType::Expired, endPosY, "",
                                                   ui::MessagePos::Center, 0.8f);
}

void PopupTimerBundleBanner::Describe(engine::Fields& fields) {
    PopupBundleBanner::Describe(fields);
    fields.Add("buyButtonBg", buyButtonBg)
        .Add("buyButtonText", buyButtonText)
        .Add("rectTransform", rectTransform);
}

std::string PopupLuckyBundleBanner::BundleId() const {
    return game::BundleId::Lucky;
}

bool PopupLuckyBundleBanner::CanShow() const {
    return BundleItemManager::CanShowPopupBottomBanner(BundleId());
}

void PopupLuckyBundleBanner::OnPurchaseSuccess() {
    BundleItemManager::OnPurchaseSuccess(BundleId());
}

}  // namespace game
