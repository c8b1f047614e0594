/*
 * Passes the player's saves on to the key-value service and lets the outcome of the cloud save
 * decide which side's record is kept. Each save starts an update; when that fails, its keys are
 * marked as changed again and the request joins a list of unsent ones. After a sync, that list
 * tells whether the device still owes the service something before a download may replace the
 * record. Once the transfer has ended, CommonDBPrefs is told that it is ready.
 */
#include "platform/common_db/common_db_helper.h"

#include "foundation/diagnostics/application_scope.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "foundation/diagnostics/singleton.h"
#include "platform/account/ostrane_helper.h"
#include "platform/cloud_save/imprinta_helper.h"
#include "platform/common_db/backend.h"
#include "platform/common_db/common_db_prefs.h"

namespace platform::common_db {
namespace {

using engine::Task;
using foundation::ApplicationScope;

struct Synchronisation : foundation::Singleton<Synchronisation> {
    // The saves whose keys haven't reached the service; no later save has taken them along yet.
    std::vector<UpdateRequest> unsent;
    // Held here because they must outlast AfterAssembliesLoaded, which makes them.
    std::vector<engine::Subscription> subscriptions;
};

void LogStep(const std::string& step) {
    foundation::QorviLogger::Log("CommonDBHelper :: " + step);
}

// The reply; nothing, and a line in the log, unless it tells of success.
Task<std::optional<CommonResponse>> Transfer(
    std::string name, std::function<Task<std::optional<CommonResponse>>(const std::string& apiKey)> call) {
    // The session key is read only after this wait, when the account is ready to give one.
    if (!co_await OstraneHelper::WaitReady()) {
        LogStep(name + " fail. because Ostrane is not ready");
        co_return std::nullopt;
    }
    const std::optional<CommonResponse> response = co_await call(OstraneHelper::SessionKey().Reveal());
    if (response && response->IsSuccess()) co_return response;
    LogStep(name +
            " fail. result : " + (response && response->result ? *response->result : "response is null"));
    co_return std::nullopt;
}

// The request is a copy in the coroutine, since the lambda refers to it during the wait and a
// failure needs it afterwards. Marking its keys again makes the next save include them; the list
// lets a sync know that they are outstanding.
Task<bool> SendChanges(UpdateRequest request) {
    const auto response = co_await Transfer(
        "Update", [&](const std::string& apiKey) { return Backend::Update(apiKey, request); });
    if (response) co_return true;
    CommonDBPrefs::RestoreDirty(request);
    Synchronisation::Instance().unsent.push_back(request);
    co_return false;
}

void OnSaveCommonDBPrefs(const UpdateRequest& request) {
    // A failed request has marked its keys again, so this save already contains them. If a failed
    // and b is saved next, this request carries both a and b. Should it fail as well, SendChanges
    // puts it on the list.
    Synchronisation::Instance().unsent.clear();
    ApplicationScope().Run(SendChanges(request));
}

Task<> DownloadServerData() {
    const auto response = co_await Transfer("Read(DownloadServerData)", Backend::Read);
    if (!response) co_return;
    // Cleared only once a reply is there, as the record and its marks are about to be replaced
    // whole. After a failed read, both the record and the list stay as they were.
    Synchronisation::Instance().unsent.clear();
    CommonDBPrefs::ReplaceDataSet(response->common);
}

// Nobody has chosen to give up what was saved here and never arrived, and a download would drop it.
Task<> SendUnsentThenDownload() {
    // The list only answers whether something is outstanding; what is sent comes from the marks.
    // It is emptied first because SendChanges adds its request again on failure, and in that case
    // the download is left out, so the device's values survive.
    if (!std::exchange(Synchronisation::Instance().unsent, {}).empty()) {
        if (!co_await SendChanges(CommonDBPrefs::GetUpdateRequestFromDirty())) co_return;
    }
    co_await DownloadServerData();
}

Task<> UploadLocalData() {
    co_await Transfer("Replace(UploadLocalData)", [](const std::string& apiKey) {
        return Backend::Replace(apiKey, CommonDBPrefs::ToReplaceRequest());
    });
}

// No coroutine itself: it picks a transfer and hands its task to SetReadyAfter. After an
// unsuccessful sync the empty task stands for doing nothing, so neither side's record is touched.
Task<> FollowCloudSave(SyncResult result, ResolveDataConflictResult choice) {
    LogStep(DescribeSyncForFollowers(result, choice));
    if (result != SyncResult::Success) return {};
    if (choice == ResolveDataConflictResult::None) return SendUnsentThenDownload();
    if (choice == ResolveDataConflictResult::SelectServer) {
        // Given up, or another account's.
        Synchronisation::Instance().unsent.clear();
        return DownloadServerData();
    }
    if (choice == ResolveDataConflictResult::SelectClient) return UploadLocalData();
    return {};
}

// A failed transfer returns like a successful one, so the record becomes ready in both cases and
// the game isn't kept waiting by a lost connection.
Task<> SetReadyAfter(Task<> transfer) {
    co_await transfer;
    CommonDBPrefs::SetReady();
}

}  // namespace

void CommonDBHelper::AfterAssembliesLoaded() {
    using imprinta::ImprintaHelper;
    // Whether syncing is allowed is asked when the account's start ends, not when the handler is
    // added.
    const auto onCompleteInit = [](LoginResult, LoginBridge::TYPE) {
        OnCompleteInitOstrane(ImprintaHelper::IsAllowedDataSync() ? DataSync::Allowed : DataSync::NotAllowed);
    };
    Synchronisation::Instance().subscriptions = {
        CommonDBPrefs::OnSave().Add(OnSaveCommonDBPrefs), OstraneHelper::OnCompleteInit().Add(onCompleteInit),
        ImprintaHelper::OnCompleteDataSync().Add(OnCompleteDataSync)};
}

void CommonDBHelper::OnCompleteInitOstrane(DataSync sync) {
    if (CommonDBConfig::Url().empty()) return;
    CommonDBPrefs::Init(ConfigManager::TargetEnvironment());
    // Loading has dropped their marks.
    for (const UpdateRequest& request : Synchronisation::Instance().unsent)
        CommonDBPrefs::RestoreDirty(request);
    // The record isn't ready yet in this case; OnCompleteDataSync sees to that after the transfer
    // that the sync calls for.
    if (sync == DataSync::Allowed) return;
    LogStep("not allowed imprinta sync. upload local data");
    ApplicationScope().Run(SetReadyAfter(UploadLocalData()));
}

void CommonDBHelper::OnCompleteDataSync(SyncResult result, ResolveDataConflictResult choice) {
    if (!CommonDBConfig::Url().empty())
        ApplicationScope().Run(SetReadyAfter(FollowCloudSave(result, choice)));
}

}  // namespace platform::common_db
