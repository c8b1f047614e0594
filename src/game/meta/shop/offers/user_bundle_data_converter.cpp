#include "game/meta/shop/offers/user_bundle_data_converter.h"

#include "game/board/progress/player_info.h"
#include "game/meta/shop/offers/bundle_item_manager.h"
#include "game/meta/shop/store/store_data.h"
#include "game/meta/sync/records/player_records.h"
#include "game/startup/splash_handler.h"
#include "game/startup/start_road.h"

namespace game {

// Which levels are hard is in the level data. Only the player's road may sync before that is loaded.
bool UserBundleDataConverter::IsReadyToSync() const {
    return SplashHandler::IsAssetBundleLoadComplete() || CurrentStartRoad() != StartRoad::Player;
}

void UserBundleDataConverter::ClearDataBeforeSaveToClient(const DataObjects& restored) {
    BundleItemManager::ClearDataBeforeSaveToClient();
    // The marks belong to the restored level, and the progress may be written after them.
    for (const auto& [key, record] : restored) {
        if (const auto* const progress = dynamic_cast<const UserPlayData*>(record.get()))
            PlayerInfo::SetHighestClearedLevelIndex(progress->highestClearedLevelIndex);
    }
}

void UserBundleDataConverter::Read(UserBundleData& record) const {
    record.isRich = StoreData::IsRich();
    BundleItemManager::UploadData(record);
}

void UserBundleDataConverter::Write(const UserBundleData& record) {
    StoreData::SetIsRich(record.isRich);
    BundleItemManager::SaveData(record);
}

}  // namespace game
