#include "game/meta/sync/data_sync_helper.h"

#include "game/meta/sync/records/economy_records.h"
#include "game/meta/sync/records/event_records.h"
#include "game/meta/sync/records/player_records.h"
#include "game/meta/sync/records/season_records.h"
#include "game/startup/director.h"
#include "platform/cloud_save/imprinta_helper.h"

namespace game {
namespace {

using platform::imprinta::DataObjects;

template <typename Record>
bool IsEqualKind(const DataObjects& client, const DataObjects& server) {
    if (client.contains(Record::Kind) != server.contains(Record::Kind)) return false;
    const Record* const ours = FindRecord<Record>(client);
    const Record* const theirs = FindRecord<Record>(server);
    return ours && theirs ? ours->Equals(*theirs) : ours == theirs;
}

template <typename... Records>
bool AreEqualKinds(const DataObjects& client, const DataObjects& server) {
    return (IsEqualKind<Records>(client, server) && ...);
}

}  // namespace

void DataSyncHelper::Upload(const char* key) {
    if (Director::IsNetworkOK()) platform::imprinta::ImprintaHelper::UploadClientData(key, UserData::single);
}

bool DataSyncHelper::IsEqualData(const DataObjects& clientDataDict, const DataObjects& serverDataDict) {
    return AreEqualKinds<UserPlayData, UserWalletData, UserDailyRewardData, UserPiggyBankData,
                         UserZazoviZarerData, UserVuzezAriroData, UserZedoZarizData, UserRateData,
                         UserTeamData, UserNameData, UserBoosterData, UserHeartData, UserBundleData,
                         UserDailySpinData, UserPicnicBasketData, UserDazeziDedaData, UserMetaData,
                         UserDevadOvizuData, UserPremiumPassData>(clientDataDict, serverDataDict);
}

}  // namespace game
