#include "game/meta/sync/data_sync_helper.h"

#include "game/meta/sync/records/base_user_data.h"
#include "platform/cloud_save/imprinta_helper.h"

#include <algorithm>

namespace game {

void DataSyncHelper::Upload(const char* key) {
    platform::imprinta::ImprintaHelper::UploadClientData(key, UserData::single);
}

bool DataSyncHelper::IsEqualData(const DataObjects& clientDataDict, const DataObjects& serverDataDict) {
    return clientDataDict.size() == serverDataDict.size() &&
           std::ranges::all_of(clientDataDict, [&](const auto& entry) {
               const auto theirs = serverDataDict.find(entry.first);
               if (theirs == serverDataDict.end()) return false;
               return dynamic_cast<const UserData&>(*entry.second)
                   .IsEqualTo(dynamic_cast<const UserData&>(*theirs->second));
           });
}

}  // namespace game
