#pragma once

#include "platform/account/backend_request_header.h"
#include "platform/backend_config/module_config.h"
#include "platform/cloud_save/records.h"

namespace platform::imprinta {

struct ImprintaConfig : ServiceConfig<ImprintaConfig> {
    static constexpr const char* key = ConfigKey::Imprinta;

    static bool UseAnonymousSync() { return ConfigOrDefault().useAnonymousSync; }
    void Fields(engine::JsonFields& fields);

    // Sync without a social sign-in.
    bool useAnonymousSync = false;
};

// Gzip: packed form text.
enum class ApiRequestType { Json, Gzip };

// The headers of one request.
class BackendHeaderHandler {
public:
    BackendHeaderHandler(ApiRequestType requestType, const engine::Secret& accessToken);

    engine::HttpHeaders Headers() const { return header.Headers(); }
    bool UseGzip() const { return requestType == ApiRequestType::Gzip; }
    bool HasUserId() const { return header.ContainsKey(BackendRequestHeader::USER_ID); }
    void SetUserId(const std::string& userId);

private:
    ApiRequestType requestType;
    BackendRequestHeader header;
};

// The client of the cloud-save service. It keeps the settings that it finds at its first use. Every failure
// gives nothing, and only the log tells which it was; a reply's `result` is the caller's to judge.
class Backend {
public:
    using Secret = engine::Secret;
    template <typename Record>
    using Call = engine::Task<std::optional<Record>>;

    // Also for an account that isn't this device's.
    static Call<LoadDataIfNotEqualResult> LoadDataIfNotEqual(const std::string& userId,
                                                             const Secret& accessToken,
                                                             const LoadDataIfNotEqualParam& param);
    static Call<LoadDataResult> LoadData(const Secret& accessToken, const LoadDataParam& param);
    static Call<ReplaceDataIfNotEqualResult> ReplaceDataIfNotEqual(const Secret& accessToken,
                                                                   const ReplaceDataIfNotEqualParam& param);
    static Call<UpdateDataResult> UpdateData(const Secret& accessToken, const UpdateDataParam& param);
    // Without a user id, for this device's account.
    static Call<UpdateDeviceIdResult> UpdateDeviceId(const Secret& accessToken,
                                                     const UpdateDeviceIdParam& param,
                                                     const std::string& userId = "");
};

}  // namespace platform::imprinta
