/*
 * Routes each question, event and cloud record about a bundle id to the offer model it concerns.
 * The models live in one shared object, which also keeps the listeners of the views, so the static
 * methods hold no state of their own. What happens to an offer goes first to its model and then to
 * the preferences and the cloud in one step. For the sync, the whole list of models is walked, and
 * clearing has to come before restoring.
 */
#include "game/meta/shop/offers/bundle_item_manager.h"

#include "engine/core/preferences.h"
#include "foundation/diagnostics/singleton.h"
#include "foundation/extensions/replace_all.h"
#include "game/meta/pass/premium_pass_helper.h"
#include "game/meta/shop/home/bundle_icons.h"
#include "game/meta/shop/store/store_item_info.h"
#include "game/meta/shop/store/store_system.h"
#include "game/meta/sync/data_sync_helper.h"
#include "game/ui/widgets/timers/base_timer_holder.h"
#include "platform/time/date_prefs_helper.h"

#include <array>

#include <fmt/format.h>

namespace game {

using platform::DatePrefsHelper;

namespace {

// The list points at the members beside it, so this object must stay where it was built. A new
// offer needs both a member and a place in the list; one that is missing there would be neither
// uploaded nor restored.
struct BundleModels : foundation::Singleton<BundleModels> {
    BundleDataModel_Beginner beginner;
    BundleDataModel_DGU dontGiveUp;
    BundleDataModel_HardLevel hardLevel;
    BundleDataModel_SuperHardLevel superHardLevel;
    BundleDataModel_Lucky lucky;
    const std::array<IBundleItem*, 5> bundleList{&beginner, &dontGiveUp, &hardLevel, &superHardLevel, &lucky};
    engine::Listeners<std::type_index> onBundleBuy;
};

// The preferences are saved first, so the device already holds the new state when the upload
// starts.
void SaveAndUploadOffers() {
    engine::Preferences::Current().Save();
    DataSyncHelper::UploadBundleData();
}

}  // namespace

BundleDataModel_Beginner& BundleItemManager::Beginner() {
    return BundleModels::Instance().beginner;
}

BundleDataModel_DGU& BundleItemManager::DontGiveUp() {
    return BundleModels::Instance().dontGiveUp;
}

BundleDataModel_HardLevel& BundleItemManager::HardLevel() {
    return BundleModels::Instance().hardLevel;
}

BundleDataModel_SuperHardLevel& BundleItemManager::SuperHardLevel() {
    return BundleModels::Instance().superHardLevel;
}

BundleDataModel_Lucky& BundleItemManager::Lucky() {
    return BundleModels::Instance().lucky;
}

// -- questions

bool BundleItemManager::IsAvailableOf(const std::string& bundleId) {
    // The give-up and hard level offers get no for an answer here, as they have only their popups.
    // The lucky model is asked only for its own id, which matters because asking can change its
    // window.
    if (bundleId == BundleId::Beginner) return Beginner().CanShow();
    return bundleId == BundleId::Lucky && Lucky().CanShow();
}

bool BundleItemManager::IsPopupShowtime(const std::string& bundleId) {
    if (bundleId == BundleId::Beginner) return Beginner().IsPopupShowtime();
    if (bundleId == BundleId::HardLevel) return HardLevel().CanExposePopup();
    if (bundleId == BundleId::SuperHardLevel) return SuperHardLevel().CanExposePopup();
    return bundleId == BundleId::Lucky && Lucky().CanExposePopup();
}

bool BundleItemManager::CanShowPopupBottomBanner(const std::string& bundleId) {
    return bundleId == BundleId::Lucky && Lucky().CanExposeBanner();
}

ServerTimers::TimerPtr BundleItemManager::GetTimer(const std::string& bundleId) {
    // Reading the timer neither opens nor renews the window. Whoever needs a current one has to
    // ask IsAvailableOf for the lucky bundle first.
    if (bundleId == BundleId::Lucky) return Lucky().GetOpenTimer();
    if (bundleId == PremiumPassController::BundleId) return PremiumPassHelper::Timer();
    return nullptr;
}

// -- what happened

void BundleItemManager::SetAsEverShown(const std::string& bundleId, bool isPurchase) {
    // The beginner's and the lucky model just remember that they were shown and ignore isPurchase;
    // the other three are told how their popup ended. An unknown id changes no model, but still
    // saves and uploads.
    if (bundleId == BundleId::Beginner) {
        Beginner().SetHasEverShownPopup(true);
    } else if (bundleId == BundleId::DontGiveUp1 || bundleId == BundleId::DontGiveUp2) {
        DontGiveUp().OnClose(isPurchase);
    } else if (bundleId == BundleId::HardLevel) {
        HardLevel().OnClosePopup(isPurchase);
    } else if (bundleId == BundleId::SuperHardLevel) {
        SuperHardLevel().OnClosePopup(isPurchase);
    } else if (bundleId == BundleId::Lucky) {
        Lucky().SetHasEverShowPopup(true);
    }
    SaveAndUploadOffers();
}

// The give-up and hard level offers have no branch here, since they learn of a purchase from the
// flag in SetAsEverShown.
void BundleItemManager::OnPurchaseSuccess(const std::string& bundleId) {
    if (bundleId == BundleId::Beginner) {
        // The count goes up before the views are told, so a listener that reads it during the call
        // finds the new number.
        Beginner().SetBuyCount(Beginner().BuyCount() + 1);
        NotifyToUpdateViews(bundleId);
    } else if (bundleId == BundleId::Lucky) {
        Lucky().OnPurchaseSuccess();
    }
    SaveAndUploadOffers();
}

void BundleItemManager::CheatToResetBeginnerFlag() {
    Beginner().SetBuyCount(0);
    Beginner().SetHasEverShownPopup(false);
    // Both values are reset before this call, so that the icon doesn't redraw from the old ones.
    NotifyToUpdateViews(BundleId::Beginner);
    SaveAndUploadOffers();
}

engine::Listeners<std::type_index>& BundleItemManager::OnBundleBuy() {
    return BundleModels::Instance().onBundleBuy;
}

void BundleItemManager::NotifyToUpdateViews(const std::string& shopItemId) {
    // The icon at home is the one view that is told; for other ids the call does nothing.
    if (shopItemId == BundleId::Beginner) OnBundleBuy().Call(typeid(IconBeginnerBundle));
}

// -- names and times

std::string BundleItemManager::GetLogName(std::string itemId) {
    // Every occurrence goes, wherever it stands in the id. The id is a copy, so the caller's
    // string stays whole.
    foundation::ReplaceAll(itemId, "bundle", "");
    return itemId;
}

void BundleItemManager::SetDidShowNow(const std::string& itemId) {
    DatePrefsHelper::SetDidNow(GetShowTimeKey(itemId), true);
}

bool BundleItemManager::GetDidShowToday(const std::string& itemId) {
    return DatePrefsHelper::GetDidToday(GetShowTimeKey(itemId));
}

bool BundleItemManager::GetDidShowWithinTime(const std::string& itemId, engine::TimeSpan span) {
    return DatePrefsHelper::GetDidWithinTime(GetShowTimeKey(itemId), span);
}

bool BundleItemManager::GetDidBuyWithinTime(const std::string& itemId, engine::TimeSpan span) {
    // The time of a purchase stands under the store's key, not under the one that SetDidShowNow
    // writes.
    return DatePrefsHelper::GetDidWithinTime(StoreSystem::GetBuyTimeKey(itemId), span);
}

std::string BundleItemManager::GetTimeText(engine::TimeSpan span) {
    // The division drops the remainder: 47 hours give 1 and read "1 Day", 48 hours give 2 and read
    // "2 Days". Below 24 hours the result is 0 and the clock format is used. A negative span also
    // lands there and is shown without its sign.
    const auto days = span / std::chrono::days(1);
    if (days < 1) return BaseTimerHolder::GetDisplayByFormat(std::chrono::abs(span) % std::chrono::days(1));
    return days == 1 ? "1 Day" : fmt::format("{} Days", days);
}

// -- the cloud's record

void BundleItemManager::UploadData(UserBundleData& data) {
    for (const IBundleItem* bundle : BundleModels::Instance().bundleList)
        bundle->UploadData(data);
}

void BundleItemManager::SaveData(const UserBundleData& data) {
    for (IBundleItem* bundle : BundleModels::Instance().bundleList)
        bundle->SaveData(data);
}

void BundleItemManager::ClearDataBeforeSaveToClient() {
    // Run after SaveData instead, this could remove what was just restored.
    for (IBundleItem* bundle : BundleModels::Instance().bundleList)
        bundle->ClearDataBeforeSaveToClient();
}

}  // namespace game
