#pragma once

#include "engine/core/listeners.h"
#include "game/meta/shop/offers/bundle_data_model_beginner.h"
#include "game/meta/shop/offers/bundle_data_model_dgu.h"
#include "game/meta/shop/offers/bundle_data_model_hard_level.h"
#include "game/meta/shop/offers/bundle_data_model_lucky.h"

#include <string>
#include <typeindex>

namespace game {

// The offers that come at their moments, by bundle id. For an id that a question doesn't concern the answer
// is no. Asking after the beginner's or the lucky bundle may open, renew or remove the lucky window.
class BundleItemManager {
public:
    static BundleDataModel_Beginner& Beginner();
    static BundleDataModel_DGU& DontGiveUp();
    static BundleDataModel_HardLevel& HardLevel();
    static BundleDataModel_SuperHardLevel& SuperHardLevel();
    static BundleDataModel_Lucky& Lucky();

    // In the shop's list, and as an icon at home.
    static bool IsAvailableOf(const std::string& bundleId);
    static bool IsPopupShowtime(const std::string& bundleId);
    static bool CanShowPopupBottomBanner(const std::string& bundleId);
    static BundleDataModel_DGU::Type GetDontGiveUpBundleType() { return DontGiveUp().GetBundleType(); }
    // Or none.
    static ServerTimers::TimerPtr GetTimer(const std::string& bundleId);

    // When its popup has closed. These two save and upload.
    static void SetAsEverShown(const std::string& bundleId, bool isPurchase);
    static void OnPurchaseSuccess(const std::string& bundleId);

    // In the logs "luckybundle" is "lucky", and its zone "iap_lucky".
    static std::string GetLogName(std::string itemId);
    static std::string GetChanceLoggerKey(const std::string& itemId) { return "iap_" + GetLogName(itemId); }
    static std::string GetShowTimeKey(const std::string& itemId) { return "BUNDLE_SHOW_DATETIME_" + itemId; }
    static void SetDidShowNow(const std::string& itemId);
    static bool GetDidShowToday(const std::string& itemId);
    static bool GetDidShowWithinTime(const std::string& itemId, engine::TimeSpan span);
    static bool GetDidBuyWithinTime(const std::string& itemId, engine::TimeSpan span);

    // With the type of the view that is out of date.
    static engine::Listeners<std::type_index>& OnBundleBuy();
    static void NotifyToUpdateViews(const std::string& shopItemId);

    // For offers that run out without a timer, of which there is none.
    static bool IsExpired(const std::string&) { return false; }
    static engine::TimeSpan RemainTime(const std::string&) { return {}; }
    static std::string GetTimeText(const std::string& bundleId) { return GetTimeText(RemainTime(bundleId)); }
    // "2 Days", "1 Day", "05:07:09".
    static std::string GetTimeText(engine::TimeSpan span);

    static void CheatToResetBeginnerFlag();

    static void UploadData(UserBundleData& data);
    static void SaveData(const UserBundleData& data);
    static void ClearDataBeforeSaveToClient();
};

}  // namespace game
