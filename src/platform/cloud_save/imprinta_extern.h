#pragma once

#include "engine/core/secret.h"
#include "platform/cloud_save/records.h"
#include "platform/core/handlers.h"

namespace platform::imprinta {

// For tools outside the game's own flows, which read and replace either copy. The awaited calls give false or
// nothing when they aren't ready or the token is cancelled already; cancelled later, only the wait ends.
class ImprintaExtern {
public:
    // For each upload that the game asks for, whether it goes out or not.
    static Handlers<void(const JsonDatas&)>& OnUploadClientData();

    static std::string DeviceId();
    static bool IsReadyToUpload();
    static bool IsReadyToRequest();
    // The phone's own: "12/20/2026 13:05:09".
    static std::string DateTimeNow();

    static engine::Task<bool> SendMyDeviceIdToServerAsync(engine::CancellationToken token);
    static engine::Task<bool> ReplaceDataIfNotEqualAsync(JsonDatas data, engine::CancellationToken token);
    static engine::Task<bool> UpdateDataAsync(JsonDatas data, engine::CancellationToken token);
    static engine::Task<std::optional<JsonDatas>> DownloadServerGameDataAsync(
        engine::Secret accessToken, engine::CancellationToken token);

    static std::optional<JsonDatas> GetAllClientGameData();
    // The game hears of it as of a sync that took the server's copy.
    static bool ReplaceCurrentGameDataWithRequestedData(const std::optional<JsonDatas>& data);
};

}  // namespace platform::imprinta
