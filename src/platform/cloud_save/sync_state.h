#pragma once

#include "foundation/diagnostics/singleton.h"
#include "platform/cloud_save/client_data.h"
#include "platform/cloud_save/imprinta_helper.h"

// What the files of ImprintaHelper share. Nobody outside this folder includes it.

namespace platform::imprinta {

struct ServerCopy {
    std::string lastUpdatedAt;
    DataObjects data;
};

struct SyncState : foundation::Singleton<SyncState> {
    // An empty one, from a reply that lacks it, is not stored.
    static void SetLastUpdatedAt(const std::string& time);

    // The service has a copy that differs, and this device may be the registered one: an upload would
    // overwrite what the player hasn't given up, and hide the difference from the next sync. It is stored,
    // since the next run's sync may fail.
    static bool IsUnsettled();
    static void SetUnsettled();
    // The two copies are one again. Sends what has changed since.
    void Settle();

    // Has whatever the cloud lacks sent, in one request, once this frame's work is done. While it can't go
    // out it waits: for the network or another try by itself, for a sync until that calls this again.
    void SendChanges();

    engine::Task<std::optional<LoadDataIfNotEqualResult>> LoadDataIfNotEqual(
        const std::string& userId, const engine::Secret& accessToken) const;
    engine::Task<bool> WaitUntilReadyToResolveConflict() const;
    // Error when the resolver fails or is closed.
    engine::Task<ResolveDataConflictResult> AskPlayer(DataObjects clientData, ServerCopy server) const;
    // With its time and, for another account's, the login record; or not at all.
    bool TakeServerCopy(const ServerCopy& server, CopyOf owner = CopyOf::SameAccount);

    ClientData device;
    std::shared_ptr<IDataConflictResolver> dataConflictResolver;
    TargetKeys target;
    bool isSyncInitialized = false;
    bool areChangesDue = false, isSendingChanges = false;
    int serverCopiesTaken = 0;

    ResolveDuplicateLoginResult tempResolveDuplicateLoginResult = ResolveDuplicateLoginResult::Error;
    std::optional<ServerCopy> tempServerDataObjects;

    Handlers<void()> onSuccessDataSync;
    Handlers<void(UploadFailReason)> onFailUploadData;
    Handlers<void(SyncResult, ResolveDataConflictResult)> onCompleteDataSync;
    Handlers<void(const JsonDatas&)> onUploadClientData;
    engine::Subscription duplicateLogins;
};

engine::Task<bool> WaitUntilReadyToSync();
// Logs why not.
bool IsDeviceRegistered(const UpdateDeviceIdResult& response);
// Likewise.
bool IsAllowedOrLogged();
// Raises OnSuccessDataSync, if it is one, and OnCompleteDataSync.
void AnnounceSync(SyncResult result, ResolveDataConflictResult choice);

}  // namespace platform::imprinta
