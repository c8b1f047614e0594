/*
 * Builds the view of one bundle, sells it and answers whether it was bought. OnWillEnter has the
 * initializer check the sale, create the view from its template and fill it; if that fails, the
 * popup closes again. A purchase ends the log's chance process, tells BundleItemManager and hides
 * the popup before the grant, and the real closing follows once the purchase is over.
 */
#include "game/meta/shop/popups/bundle_popup.h"

#include "engine/scene/fields.h"
#include "engine/scene/scene.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/template_library.h"
#include "foundation/diagnostics/application_scope.h"
#include "game/meta/economy/analytics/log_helper.h"
#include "game/meta/economy/rewards/reward_param.h"
#include "game/meta/economy/store/shop_item.h"
#include "game/meta/economy/store/store_constants.h"
#include "game/meta/shop/offers/bundle_item_manager.h"
#include "game/meta/shop/popups/close_when_settled.h"
#include "game/meta/shop/store/store_data.h"
#include "game/meta/shop/views/store_item.h"

#include <map>

namespace game {

bool BundleItemInitializer::Initialize(const std::string& itemId, IStoreItemListener& listener) {
    // The former view goes before the checks, so a failed opening doesn't leave the last bundle on
    // display.
    for (engine::SceneObject* former : bundleRoot->Children())
        former->Destroy();
    // The sale is checked first because the two lookups below throw for an id that the store
    // lacks.
    StoreItemBundle* const view = StoreData::IsOnSale(itemId) ? SelectBundle(itemId) : nullptr;
    if (!view) return false;
    view->InitStoreItem(GetShopItem(itemId), GetStoreItemInfo(itemId), &listener);
    view->StartTimer(itemId, [view] { view->EndSale(); });
    return true;
}

const ShopItem& BundleItemInitializer::GetShopItem(const std::string& shopId) {
    return *StoreData::ShopItems().at(shopId);
}

StoreItemInfo& BundleItemInitializer::GetStoreItemInfo(const std::string& shopId) {
    return *StoreData::ShopItemInfos().at(shopId);
}

StoreItemBundle* BundleItemInitializer::SelectBundle(const std::string& itemId) {
    static const std::map<std::string, const char*> views{
        {BundleId::Beginner, "BeginnerOffer"},
        {BundleId::DontGiveUp1, "DontGiveUpOffer"},
        {BundleId::DontGiveUp2, "SecondDontGiveUpOffer"},
        {BundleId::HardLevel, "HardLevelOffer"},
        {BundleId::SuperHardLevel, "SuperHardLevelOffer"},
        {BundleId::Lucky, "LuckyOffer"},
    };
    const auto view = views.find(itemId);
    // A bundle can be on sale and still have no view here. The null makes Initialize return false,
    // and the popup closes.
    if (view == views.end()) return nullptr;
    const engine::SceneObject* const made =
        bundleRoot->GetScene().Assets().templates.Create(view->second, *bundleRoot);
    return made ? made->Get<StoreItemBundle>() : nullptr;
}

void BundleItemInitializer::Describe(engine::Fields& fields) {
    fields.Add("bundleRoot", bundleRoot);
}

bool BundlePopup::IsPurchase(const ui::AnyValue& answer) {
    // A popup closed without a purchase answers with an empty value, which gives null here and so
    // counts as no.
    const auto* const reward = answer.As<RewardParam>();
    return reward && reward->IsIap();
}

void BundlePopup::OnWillEnter(const ui::AnyValue& param) {
    // A purchase from an earlier opening must not count for this one.
    purchased = false;
    BasePopupHandler::OnWillEnter(param);
    itemId = param.Or<std::string>();
    // Returning here keeps a bundle that couldn't be offered from being marked as shown today or
    // entered in the log.
    if (!initializer.Initialize(itemId, *this))
        return foundation::ApplicationScope().Run(CloseWhenSettled(this));
    shopItem = &initializer.GetShopItem(itemId);
    BundleItemManager::SetDidShowNow(itemId);
    LogHelper::CreateChanceLoggerIfNotExist(BundleItemManager::GetChanceLoggerKey(itemId),
                                            LogHelper::How::EVENT_EXPOSURE);
}

void BundlePopup::OnDidLeave() {
    BasePopupHandler::OnDidLeave();
    LogHelper::RemoveChanceProcessIfExist(BundleItemManager::GetChanceLoggerKey(itemId));
}

bool BundlePopup::IsPlayPopupOutSFX() const {
    // Silent only when a give-up offer is turned down; once bought, it closes with the sound like
    // the others.
    return purchased || (itemId != BundleId::DontGiveUp1 && itemId != BundleId::DontGiveUp2);
}

void BundlePopup::OnClickBuy() {
    foundation::ApplicationScope().Run(Buy(shopItem));
}

engine::Task<> BundlePopup::Buy(const ShopItem* item) {
    const engine::Handle<ui::BasePopupHandler> popup = this;
    if (!co_await StoreSystem::AwaitOwnGame() || !popup) co_return;
    const std::string zone = BundleItemManager::GetChanceLoggerKey(itemId);
    LogHelper::ChanceClassification(zone, LogHelper::Classification::IAP, itemId);
    // The captures by reference hold because this coroutine waits for BuyItem, and its locals live
    // as long as it does.
    const auto beforeGrant = [&](bool isBought) {
        if (!isBought) return;
        // The process has to end as a success here, before OnDidLeave removes whatever is left of
        // it.
        LogHelper::EndChanceProcessIfExist(zone, store::Constants::SUCCESS);
        purchased = true;
        BundleItemManager::OnPurchaseSuccess(itemId);
        // This only hides the popup. It stays among the open ones until the closing below, which
        // also delivers the answer.
        Object().SetActive(false);
    };
    const bool isBought =
        co_await StoreSystem::BuyItem(item, zone, beforeGrant, GainAnimation::Yes, SuccessPopup::Yes);
    // A failed or cancelled purchase closes the popup too, but with an empty answer.
    co_await CloseWhenSettled(popup, isBought ? RewardParam(RewardParam::Type::Iap) : ui::AnyValue());
}

void BundlePopup::Describe(engine::Fields& fields) {
    BasePopupHandler::Describe(fields);
    initializer.Describe(fields);
    fields.Operation("OnClickBuy", [this] { OnClickBuy(); });
}

}  // namespace game
