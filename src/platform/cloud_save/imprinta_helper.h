#pragma once

#include "engine/core/secret.h"
#include "platform/account/duplicate_login.h"
#include "platform/account/login_bridge.h"
#include "platform/account/login_result.h"
#include "platform/cloud_save/data_conflict_resolver.h"
#include "platform/cloud_save/player_storage.h"
#include "platform/cloud_save/records.h"
#include "platform/cloud_save/target_keys.h"
#include "platform/cloud_save/upload.h"
#include "platform/core/handlers.h"

namespace platform::imprinta {

// Cloud save: keeps the player's records equal on the device and on the service. Main thread only. Syncs and
// uploads run in the application's scope, and so go on to their end when their caller doesn't.
//
// Neither copy is overwritten until a difference between them is settled. A restore is whole or doesn't
// happen, and while the question is open, in later runs too, nothing is uploaded. docs/platform.md tells the
// flow that settles it.
class ImprintaHelper {
public:
    static void Init();
    static void AddDataConverter(std::shared_ptr<DataConverterBase> dataConverter);
    static void SetDataConflictResolver(std::shared_ptr<IDataConflictResolver> resolver);
    // Without one, what no record carries outlasts a change of account.
    static void SetPlayerStorage(std::shared_ptr<IPlayerStorage> storage);
    // Without any, the device's copy wins every difference unasked.
    static void SetTargetKey(TargetKeys target);

    static bool IsAllowedDataSync();
    static bool IsReadyToSync();
    // A sync has ended in this run, well or not.
    static bool IsSyncInitialized();
    // Set by the first sync that succeeds: a sign-out doesn't end the syncing.
    static bool UseAlwaysSync();
    static void SetUseAlwaysSync(bool use);
    static std::string DeviceId();
    // Before any backup has brought the game to another phone. Earlier builds have asked for prizes under it
    // without a note of that.
    static std::string FirstDeviceId();
    // As the service last confirmed it to this device; until then "NONE".
    static std::string LastUpdatedAt();
    static SyncStage Stage();
    // The player has changed something here since device and cloud were last the same.
    static bool HasPlayedOn();
    // Once a run, as soon as the records can be read and before the player earns or does anything.
    static void ReadAnewAfterUpdate();

    static engine::Task<SyncOutcome> SyncWithInitLoginResult(LoginResult result, LoginBridge::TYPE type);
    static engine::Task<SyncOutcome> SyncWithSocialLoginResult(LoginResult result, LoginBridge::TYPE type);
    // Between two accounts, at the account's start or in a sign-in. A sync that follows one that fails is of
    // the kept account alone, and tells nothing of it; whoever tells the player takes it.
    static std::optional<SyncOutcome> TakeFailedChoiceOfAccount();

    // For whoever has changed a record, after the change. They don't wait. What the cloud lacks goes out once
    // this frame's work is done, that record among it; what can't go out yet follows as soon as it can, if
    // need be in a later run.
    static void UploadClientData(const std::string& dataConverterKey, int index);
    static void UploadClientData(const UploadClientDataParam& param);
    static void UploadClientDatas(const std::vector<UploadClientDataParam>& params);

    static Handlers<void()>& OnSuccessDataSync();
    static Handlers<void(UploadFailReason)>& OnFailUploadData();
    static Handlers<void(SyncResult, ResolveDataConflictResult)>& OnCompleteDataSync();

    // The rest serves DuplicateLoginResolver and ImprintaExtern.

    // The account isn't ready while two of them are being chosen between.
    enum class ReadyToSync { Await, Ignore };

    // Makes this the one device whose uploads the account's copy takes.
    static engine::Task<std::optional<UpdateDeviceIdResult>> UpdateDeviceId();
    // What the phone doesn't know yet stays as the cloud has it.
    static engine::Task<bool> ReplaceDataIfNotEqual(ReadyToSync readiness, DataObjects cloud = {});
    static std::optional<JsonDatas> SerializeAllClientData();

    static bool IsReadyToResolveDuplicateLogin();
    // Changes nothing on the device.
    static engine::Task<ResolveDuplicateLoginResult> ResolveDuplicateLogin(std::string clientUserId,
                                                                           engine::Secret clientAccessToken,
                                                                           std::string serverUserId,
                                                                           engine::Secret serverAccessToken);
    // After SelectServer: sends what he has done in this account's game, then writes the other's, its time
    // and its account's login record in one write. False: nothing has changed.
    static engine::Task<bool> ChangeAccount();
    static bool SaveExternalDataToClient(const std::optional<JsonDatas>& jsonDatas);
};

}  // namespace platform::imprinta
