/*
 * Keeps the beginner offer's purchase count and popup mark in the preferences, decides when it may
 * show, and copies both values to and from the cloud's record.
 */
#include "game/meta/shop/offers/bundle_data_model_beginner.h"

#include "game/board/progress/player_info.h"
#include "game/meta/shop/offers/bundle_item_manager.h"
#include "game/meta/shop/store/store_data.h"
#include "game/meta/sync/records/economy_records.h"
#include "platform/utilities/prefs_util.h"

namespace game {

int BundleDataModel_Beginner::BuyCount() const {
    return platform::PrefsUtil::GetCount(buyCount.Key());
}

bool BundleDataModel_Beginner::IsPopupLevel() {
    // From a highest cleared index of 9 on.
    return PlayerInfo::HighestClearedLevelIndex() > 8;
}

bool BundleDataModel_Beginner::CanShow() const {
    // The lucky bundle is asked last, because the question can change its window. A player who has
    // bought this offer or is rich never gets that far.
    return IsPurchasable() && !StoreData::IsRich() && !BundleItemManager::Lucky().CanShow();
}

void BundleDataModel_Beginner::UploadData(UserBundleData& data) const {
    data.beginnerBuyCount = BuyCount();
    data.beginnerHasShownPopup = HasEverShownPopup();
}

void BundleDataModel_Beginner::SaveData(const UserBundleData& data) {
    SetBuyCount(data.beginnerBuyCount);
    SetHasEverShownPopup(data.beginnerHasShownPopup);
}

}  // namespace game
