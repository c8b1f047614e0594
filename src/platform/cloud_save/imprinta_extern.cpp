#include "platform/cloud_save/imprinta_extern.h"

#include "engine/core/clock.h"
#include "engine/core/tasks/waits.h"
#include "foundation/diagnostics/application_scope.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "foundation/extensions/date_text.h"
#include "platform/account/ostrane_helper.h"
#include "platform/cloud_save/backend.h"
#include "platform/cloud_save/sync_state.h"

namespace platform::imprinta {
namespace {

using engine::CancellationToken;
using engine::Task;
using foundation::QorviLogger;

template <typename Record>
Backend::Call<Record> AwaitAndLog(std::string name, Backend::Call<Record> call, CancellationToken token) {
    const std::optional<Record> response =
        co_await engine::WithCancellation(std::move(call), token, foundation::ApplicationScope());
    QorviLogger::Log("ImprintaExtension." + name + "(" + (response ? response->ToString() : "") + ")");
    co_return response;
}

}  // namespace

Handlers<void(const JsonDatas&)>& ImprintaExtern::OnUploadClientData() {
    return SyncState::Instance().onUploadClientData;
}

std::string ImprintaExtern::DeviceId() {
    return ImprintaHelper::DeviceId();
}

bool ImprintaExtern::IsReadyToUpload() {
    return ImprintaHelper::IsReadyToSync();
}

bool ImprintaExtern::IsReadyToRequest() {
    return OstraneHelper::IsReady();
}

std::string ImprintaExtern::DateTimeNow() {
    return foundation::ToGeneralText(engine::Clock::Now());
}

Task<bool> ImprintaExtern::SendMyDeviceIdToServerAsync(CancellationToken token) {
    if (token.IsCancelled() || !IsReadyToRequest()) co_return false;
    const auto response =
        co_await AwaitAndLog("SendMyDeviceIdToServerAsync_response", ImprintaHelper::UpdateDeviceId(), token);
    co_return response && response->IsSuccess();
}

Task<bool> ImprintaExtern::ReplaceDataIfNotEqualAsync(JsonDatas data, CancellationToken token) {
    if (token.IsCancelled() || !IsReadyToUpload()) co_return false;
    const auto response = co_await AwaitAndLog(
        "UploadMyClientGameDataToServerAsync_response",
        Backend::ReplaceDataIfNotEqual(OstraneHelper::AccessToken(), {DeviceId(), DateTimeNow(), data}),
        token);
    co_return response && response->IsDone();
}

Task<bool> ImprintaExtern::UpdateDataAsync(JsonDatas data, CancellationToken token) {
    if (token.IsCancelled() || !IsReadyToUpload()) co_return false;
    const auto response =
        co_await AwaitAndLog("UpdateDataAsync_response",
                             Backend::UpdateData(OstraneHelper::AccessToken(), {DeviceId(), data}), token);
    co_return response && response->IsSuccess();
}

Task<std::optional<JsonDatas>> ImprintaExtern::DownloadServerGameDataAsync(engine::Secret accessToken,
                                                                           CancellationToken token) {
    if (token.IsCancelled() || !IsReadyToRequest()) co_return std::nullopt;
    const auto response =
        co_await AwaitAndLog("DownloadServerGameDataAsyn::response",
                             Backend::LoadData(accessToken, {DeviceId(), DateTimeNow()}), token);
    co_return response && response->IsSuccess() ? response->serverData : std::nullopt;
}

std::optional<JsonDatas> ImprintaExtern::GetAllClientGameData() {
    return ImprintaHelper::SerializeAllClientData();
}

bool ImprintaExtern::ReplaceCurrentGameDataWithRequestedData(const std::optional<JsonDatas>& data) {
    if (!data) return false;
    if (!IsReadyToUpload()) {
        QorviLogger::Log(
            "ImprintaExtension.ReplaceCurrentGameDataWithRequestedData::Failed/Not Ready to Sync");
        return false;
    }
    if (!ImprintaHelper::SaveExternalDataToClient(data)) return false;
    AnnounceSync(SyncResult::Success, ResolveDataConflictResult::SelectServer);
    return true;
}

}  // namespace platform::imprinta
