/*
 * Chooses which of the two offers to make, if any, from the level reached, the time since the last
 * popup closed, whether that one was bought and the coins in hand. OnClose writes the time and the
 * purchase that the next choice reads.
 */
#include "game/meta/shop/offers/bundle_data_model_dgu.h"

#include "engine/core/preferences.h"
#include "game/board/progress/player_info.h"
#include "game/meta/shop/store/store_system.h"
#include "game/meta/sync/records/economy_records.h"
#include "platform/time/date_prefs_helper.h"
#include "platform/time/server_time_manager.h"

namespace game {

using platform::DatePrefsHelper;
using platform::ServerTimeManager;

BundleDataModel_DGU::Type BundleDataModel_DGU::GetBundleType() const {
    if (PlayerInfo::HighestClearedLevelIndex() < AvailableLevel) return Type::NONE;
    if (!HasEverSeenPopup()) return Type::DGU1;

    engine::TimeSpan elapsed = ServerTimeManager::GetUtcCurrentServerTime() - LastDGUShowTime();
    constexpr std::chrono::hours longAgo(3);
    // A wrong clock has set a time that is still to come.
    if (elapsed < -longAgo) elapsed = engine::TimeSpan::max();
    if (elapsed <= std::chrono::minutes(15)) return Type::NONE;
    if (!IsPurchasedLastDgu()) return Type::DGU1;
    constexpr int coinsForAContinue = 900;
    // After a purchase: 20 minutes later, 500 coins give DGU2, while 900 coins give NONE until
    // more than three hours have passed.
    const bool isDue = elapsed > longAgo || StoreSystem::Coin() < coinsForAContinue;
    return isDue ? Type::DGU2 : Type::NONE;
}

void BundleDataModel_DGU::OnClose(bool isPurchased) {
    SetIsPurchasedLastDgu(isPurchased);
    // Also creates the key that HasEverSeenPopup looks for, so the first close ends the
    // unconditional first offer.
    SetLastDGUShowTime(ServerTimeManager::GetUtcCurrentServerTime());
}

bool BundleDataModel_DGU::HasEverSeenPopup() const {
    return engine::Preferences::Current().HasKey(LastDGUShowTimeKey);
}

engine::Moment BundleDataModel_DGU::LastDGUShowTime() const {
    return engine::Moment::FromUtc(DatePrefsHelper::GetSavedDateTime(LastDGUShowTimeKey));
}

void BundleDataModel_DGU::SetLastDGUShowTime(engine::Moment time) {
    DatePrefsHelper::SetDateTime(LastDGUShowTimeKey, time.ToUtc());
}

void BundleDataModel_DGU::UploadData(UserBundleData& data) const {
    data.dguLastPopupShownTimeStamp = LastDGUShowTime().ToUtc();
    data.dguHasPurchased = IsPurchasedLastDgu();
}

void BundleDataModel_DGU::SaveData(const UserBundleData& data) {
    // Without a stamp the key is not written, as its mere presence would count as a popup seen.
    // The purchase flag is overwritten either way.
    if (data.dguLastPopupShownTimeStamp)
        SetLastDGUShowTime(engine::Moment::FromUtc(data.dguLastPopupShownTimeStamp.Time()));
    SetIsPurchasedLastDgu(data.dguHasPurchased);
}

}  // namespace game
