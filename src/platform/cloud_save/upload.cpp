#include "platform/cloud_save/upload.h"

#include "foundation/diagnostics/application_scope.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "foundation/extensions/format.h"
#include "platform/account/ostrane_helper.h"
#include "platform/cloud_save/backend.h"
#include "platform/cloud_save/sync_state.h"
#include "platform/core/module_guard.h"

#include <algorithm>

namespace platform::imprinta {
namespace {

using foundation::Assertion;
using foundation::QorviLogger;
using UploadParams = std::vector<UploadClientDataParam>;

constexpr std::string_view uploadOfOne = "UploadClientDataInternal";
constexpr std::string_view uploadOfSeveral = "UploadClientDatasInternal";

void AddRecord(const UploadClientDataParam& param, JsonDatas& maps) {
    const DataConverterBase* const converter = SyncState::Instance().device.Find(param.dataConverterKey);
    if (!converter) throw std::runtime_error("no converter has the key " + param.dataConverterKey);
    const auto data = converter->LoadFromClientWithSetAdditionalInfo(param.index);
    const std::string json = data->ToJsonStr();
    if (json.empty()) throw std::runtime_error(data->Key() + " has no text");
    if (maps.contains(data->Key())) throw std::runtime_error(data->Key() + " occurs twice");
    maps[data->Key()] = json;
}

void InvokeUploadClientData(const UploadParams& params) {
    const SyncState& state = SyncState::Instance();
    const auto listeners = state.onUploadClientData.Current();
    if (std::ranges::all_of(listeners, [](const auto& listener) { return listener.expired(); })) return;
    JsonDatas maps;
    for (const UploadClientDataParam& param : params) {
        if (state.device.Find(param.dataConverterKey))
            ModuleGuard("ImprintaHelper.InvokeUploadClientData", [&] { AddRecord(param, maps); });
    }
    ModuleGuard("ImprintaExtern.OnUploadClientData", [&] { state.onUploadClientData.Call(maps); });
}

void HoldUploads(const UploadParams& params) {
    UploadParams& held = SyncState::Instance().heldUploads;
    for (const UploadClientDataParam& param : params) {
        if (std::ranges::count(held, param) == 0) held.push_back(param);
    }
}

bool MayUpload(const UploadParams& params, std::string_view caller) {
    const SyncState& state = SyncState::Instance();
    if (state.device.IsRestoring()) return false;
    const bool isReady = ImprintaHelper::IsReadyToSync();
    if (!state.isSyncInitialized || !isReady) {
        QorviLogger::Log(foundation::Format("ImprintaHelper :: {0} : not ready : {1} / {2}", caller,
                                            state.isSyncInitialized, isReady));
        // The player plays on while the first sync runs, and a slow one may take a while.
        if (!state.isSyncInitialized) HoldUploads(params);
        return false;
    }
    if (!IsAllowedOrLogged()) return false;
    if (!SyncState::IsUnsettled()) return true;
    QorviLogger::Log(
        foundation::Format("ImprintaHelper :: {0} : held until the conflict is settled", caller));
    HoldUploads(params);
    return false;
}

void HandleUpdateDataResponse(const std::optional<UpdateDataResult>& response, std::string_view caller) {
    if (!response) return QorviLogger::LogWarning("ImprintaHelper.UploadClientDataInternal result is null");
    QorviLogger::Log(foundation::Format("ImprintaHelper :: {0} : UpdateData response : {1} / {2}", caller,
                                        response->Result(), response->Reason()));
    if (response->IsSuccess()) {
        SyncState::SetLastUpdatedAt(response->lastUpdatedAt);
    } else if (response->result == UpdateDataResult::failure) {
        ImprintaHelper::OnFailUploadData().Call(Constants::ReasonStrToUploadFailReason(response->Reason()));
    }
}

engine::Task<> SendRecords(UploadParams params, std::string_view caller) {
    QorviLogger::Log(foundation::Format("ImprintaHelper :: {0}", caller));
    if (!MayUpload(params, caller)) co_return;
    UpdateDataParam request{ImprintaHelper::DeviceId(), {}};
    for (const UploadClientDataParam& param : params) {
        QorviLogger::Log(foundation::Format("ImprintaHelper :: converter_key : {0} / idx : {1}",
                                            param.dataConverterKey, param.index));
        AddRecord(param, request.maps);
    }
    if (caller == uploadOfOne)
        QorviLogger::Log("ImprintaHelper :: data json str ? : " + request.maps.begin()->second);
    const SyncState& state = SyncState::Instance();
    const int serverCopiesTaken = state.serverCopiesTaken;
    const auto response = co_await Backend::UpdateData(OstraneHelper::AccessToken(), request);
    // Otherwise it speaks of a copy that the device has given up, perhaps of another account.
    if (state.serverCopiesTaken == serverCopiesTaken) HandleUpdateDataResponse(response, caller);
}

engine::Task<> SendRecordsOrWarn(UploadParams params, std::string_view caller) {
    try {
        co_await SendRecords(std::move(params), caller);
    } catch (const engine::TaskCancelled&) {
        throw;
    } catch (const std::exception& error) {
        QorviLogger::LogWarning(foundation::Format("ImprintaHelper.{0} failed: {1}", caller, error.what()));
    }
}

void StartUpload(const UploadParams& params, std::string_view caller) {
    foundation::ApplicationScope().Run(SendRecordsOrWarn(params, caller));
    InvokeUploadClientData(params);
}

}  // namespace

UploadFailReason Constants::ReasonStrToUploadFailReason(std::string_view reason) {
    if (reason == "Unauthorized device") return UploadFailReason::SessionExpired;
    // The service's own spelling, and its blank at the end.
    if (reason == "Error occured in update server data ") return UploadFailReason::ServerUpdateFail;
    if (reason == "Invalid input") return UploadFailReason::NeedUpdateClient;
    if (reason == "Error occured in update data") return UploadFailReason::NeedHelpContact;
    return UploadFailReason::Unknown;
}

void ImprintaHelper::UploadClientData(const std::string& dataConverterKey, int index) {
    UploadClientData({dataConverterKey, index});
}

void ImprintaHelper::UploadClientData(const UploadClientDataParam& param) {
    Assertion::Check(!param.dataConverterKey.empty(),
                     "ImprintaHelper.UploadClientData dataConverterKey is null or empty");
    StartUpload({param}, uploadOfOne);
}

void ImprintaHelper::UploadClientDatas(const std::vector<UploadClientDataParam>& params) {
    StartUpload(params, uploadOfSeveral);
}

}  // namespace platform::imprinta
