#include "game/meta/shop/offers/user_bundle_data_converter.h"

#include "game/meta/shop/offers/bundle_item_manager.h"
#include "game/meta/shop/store/store_data.h"

namespace game {

void UserBundleDataConverter::ClearDataBeforeSaveToClient(const DataObjects&) {
    BundleItemManager::ClearDataBeforeSaveToClient();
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
