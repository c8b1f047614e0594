#pragma once

#include "engine/core/listeners.h"
#include "engine/core/tasks/task.h"
#include "game/meta/sync/records/sync_keys.h"
#include "platform/account/login_bridge.h"
#include "platform/cloud_save/data_converter.h"
#include "platform/cloud_save/sync_result.h"

namespace ui {
class BasePopupHandler;
}

namespace game {

// The game's way to the cloud save: uploads, and signing in to a network with the sync that follows.
class DataSyncHelper : public SyncKeys {
public:
    using DataObjects = platform::imprinta::DataObjects;
    using TYPE = platform::LoginBridge::TYPE;

    // -- Uploads. Each comes after the change, and none waits. What can't go out now follows as soon as it
    // can, if need be in a later run.
    static void UploadPlayData() { Upload(PlayDataKey); }
    static void UploadWalletData() { Upload(WalletDataKey); }
    static void UploadDailyRewardData() { Upload(DailyRewardDataKey); }
    static void UploadPiggyBankData() { Upload(PiggyBankDataKey); }
    static void UploadZazoviZarerData() { Upload(ZazoviZarerKey); }
    static void UploadVuzezAriroData() { Upload(VuzezAriroDataKey); }
    static void UploadZedoZarizData() { Upload(ZedoZarizDataKey); }
    static void UploadRateData() { Upload(RateDataKey); }
    static void UploadTeamData() { Upload(TeamDataKey); }
    static void UploadNameData() { Upload(NameDataKey); }
    static void UploadBoosterData() { Upload(BoosterDataKey); }
    static void UploadHeartData() { Upload(HeartDataKey); }
    static void UploadBundleData() { Upload(BundleDataKey); }
    static void UploadDailySpinData() { Upload(DailySpinDataKey); }
    static void UploadPicnicBasketData() { Upload(PicnicBasketDataKey); }
    static void UploadDazeziDedaData() { Upload(DazeziDedaDataKey); }
    static void UploadMetaData() { Upload(MetaDataKey); }
    static void UploadDevadOvizuData() { Upload(DevadOvizuDataKey); }
    static void UploadPremiumPassData() { Upload(PremiumPassDataKey); }

    // In all records, each by its kind's own measure.
    static bool IsEqualData(const DataObjects& clientDataDict, const DataObjects& serverDataDict);

    // -- Signing in. A flow goes on to its end when its caller doesn't: it hides the popup that began it.
    static constexpr const char* HasShownSignInPopupAfterGetRewardKey =
        "HasShownSignInPopupAfterGetRewardKey";

    // Whether signing in is offered to the player.
    static bool CanShow();
    // Once an install, and once more when a start has signed him out.
    static engine::Task<> ShowPopupAfterGetReward();
    static void OfferAgain();
    static engine::Task<> ShowPopupAfterPurchase();
    // After a success that popup, if there is one, is closed.
    static engine::Task<> ProcessDataSync(ui::BasePopupHandler* popupFrom);
    static bool IsSigningIn();
    // He reads that his sign-in or his choice has gone well. What it has brought follows when he closes that.
    static bool IsTellingSuccess();
    // Whoever has offered him to sign in waits for the end.
    static bool IsOfferAwaited();
    // After a sync that nobody asked for; it tells the player only if he was asked in it.
    static engine::Task<> ProcessAfterOstraneInitSuccess(platform::SyncOutcome outcome);

    // -- After the server's copy was taken
    static void OnSelectServerData();
    // The features haven't followed yet.
    static bool IsSelectServerData();
    // Brings what no record carries into line with the records.
    static engine::Task<> RefreshContentsData();
    // When that is done.
    static engine::Listeners<>& OnServerSelectedCallback();

private:
    static void Upload(const char* key);
};

}  // namespace game
