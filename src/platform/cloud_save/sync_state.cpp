#include "platform/cloud_save/sync_state.h"

#include "foundation/diagnostics/application_scope.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "platform/account/ostrane_helper.h"
#include "platform/cloud_save/backend.h"
#include "platform/cloud_save/shared_copy.h"
#include "platform/core/async_utility.h"
#include "platform/utilities/prefs_util.h"

#include <fmt/format.h>

namespace platform::imprinta {
namespace {

using engine::Task;
using foundation::Assertion;
using foundation::QorviLogger;

constexpr const char* lastUpdatedAtKey = "IMPRINTA_LAST_UPDATED_AT";
constexpr const char* unsettledKey = "IMPRINTA_UNSETTLED";

}  // namespace

std::string ImprintaHelper::LastUpdatedAt() {
    return engine::Preferences::Current().GetString(lastUpdatedAtKey, "NONE");
}

void SyncState::SetLastUpdatedAt(const std::string& time) {
    if (!Assertion::Check(!time.empty(), "Imprinta :: the reply's lastUpdatedAt is missing")) return;
    QorviLogger::Log("--------- Imprinta :: set LastUpdatedAt : " + time);
    PrefsUtil::SetAndSave(lastUpdatedAtKey, time);
}

bool SyncState::IsUnsettled() {
    return PrefsUtil::GetBool(unsettledKey);
}

void SyncState::SetUnsettled() {
    PrefsUtil::SetAndSave(unsettledKey, 1);
}

void SyncState::Settle() {
    engine::Preferences::Current().DeleteKey(unsettledKey);
    engine::Preferences::Current().Save();
    SendChanges();
}

Task<std::optional<LoadDataIfNotEqualResult>> SyncState::LoadDataIfNotEqual(
    const std::string& userId, const engine::Secret& accessToken) const {
    const LoadDataIfNotEqualParam param{{ImprintaHelper::DeviceId(), ImprintaHelper::LastUpdatedAt()},
                                        device.GetAllDataKeyCounts()};
    Assertion::Check(!accessToken.IsEmpty(), "ImprintaHelper.LoadDataIfNotEqual sessionKey is null or empty");
    Assertion::Check(!param.lastUpdatedAt.empty(),
                     "ImprintaHelper.LoadDataIfNotEqual lastUpdatedAt is null or empty");
    QorviLogger::Log(fmt::format(
        "------ Imprinta :: LoadDataIfNotEqualParam : deviceId : {} / lastUpdatedAt : {} / keyCounts : {}",
        param.deviceId, param.lastUpdatedAt, param.keyCounts));
    return Backend::LoadDataIfNotEqual(userId, accessToken, param);
}

Task<bool> SyncState::WaitUntilReadyToResolveConflict() const {
    const std::string name = "Imprinta :: WaitUntilReadyToResolveConflict";
    QorviLogger::Log(name);
    if (!Assertion::Check(dataConflictResolver != nullptr,
                          "ImprintaHelper.WaitUntilReadyToResolveConflict dataConflictResolver is null"))
        co_return false;
    co_return co_await AsyncUtility::PollUntilReady(name, "Imprinta :: WaitUnitlReadyToResolve",
                                                    ImprintaHelper::IsReadyToResolveDuplicateLogin);
}

bool ImprintaHelper::HasPlayedOn() {
    const std::optional<TextCopy> copy = SyncState::Instance().device.Copy(ClientData::Records::All);
    return !copy || SharedCopy::HasPlayedOn(*copy);
}

Task<ResolveDataConflictResult> SyncState::AskPlayer(DataObjects clientData, ServerCopy server) const {
    const std::shared_ptr<IDataConflictResolver> resolver = dataConflictResolver;
    const std::string lastChangedAt = SharedCopy::LastChangedAt(TextCopy(clientData));
    try {
        co_return co_await resolver->Execute(lastChangedAt, clientData, server.lastUpdatedAt, server.data);
    } catch (const engine::TaskCancelled&) {
        foundation::ApplicationScope().Token().ThrowIfCancelled();
    } catch (...) {
        QorviLogger::LogError(std::current_exception(), "IDataConflictResolver.Execute");
    }
    co_return ResolveDataConflictResult::Error;
}

bool SyncState::TakeServerCopy(const ServerCopy& server, CopyOf owner) {
    const bool isTaken = device.SaveToClient(server.data, owner, [&] {
        SetLastUpdatedAt(server.lastUpdatedAt);
        TextCopy shared(server.data);
        // As it reads here: a restore leaves out what this build doesn't know.
        if (const std::optional<TextCopy> restored = device.Copy(ClientData::Records::All))
            shared.played = restored->played;
        SharedCopy::Note(shared);
        Settle();
        if (owner == CopyOf::OtherAccount) OstraneHelper::StoreServerAccount();
    });
    if (isTaken) ++serverCopiesTaken;
    return isTaken;
}

Task<bool> WaitUntilReadyToSync() {
    const std::string name = "Imprinta :: WaitUntilReadyToSync";
    QorviLogger::Log(name);
    return AsyncUtility::PollUntilReady(name, "Imprinta :: WaitUnitlReadyToSync",
                                        ImprintaHelper::IsReadyToSync);
}

bool IsDeviceRegistered(const UpdateDeviceIdResult& response) {
    if (response.IsSuccess()) return true;
    QorviLogger::Log(fmt::format("Imprinta :: UpdateDeviceId fail !! : result : {} / reason : {}",
                                 response.Result(), response.Reason()));
    return false;
}

bool IsAllowedOrLogged() {
    if (ImprintaHelper::IsAllowedDataSync()) return true;
    QorviLogger::Log("ImprintaHelper :: if you want sync, you'll need a social login");
    return false;
}

void AnnounceSync(SyncResult result, ResolveDataConflictResult choice) {
    const SyncState& state = SyncState::Instance();
    if (result == SyncResult::Success)
        ModuleGuard("ImprintaHelper.OnSuccessDataSync", [&] { state.onSuccessDataSync.Call(); });
    ModuleGuard("ImprintaHelper.OnCompleteDataSync", [&] { state.onCompleteDataSync.Call(result, choice); });
}

}  // namespace platform::imprinta
