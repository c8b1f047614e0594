#include "engine/device/desktop/services/desktop_sdk_remote_config.h"

#include "engine/core/clock.h"
#include "engine/core/json/json_record.h"
#include "engine/net/web_request.h"

namespace engine {

Task<> DesktopSdkRemoteConfig::SetDefaults(std::map<std::string, std::string> values) {
    co_await AcceptLater("SetDefaults");
    defaults = std::move(values);
}

Task<> DesktopSdkRemoteConfig::Fetch() {
    constexpr int tooManyRequests = 429;
    using Status = SdkFetchInfo::Status;
    using Reason = SdkFetchInfo::FailureReason;
    info = {};
    HttpResponse response;
    try {
        co_await AcceptLater("Fetch");
        response = co_await SendHttp({.url = "https://sdkconfig.backend.test/values"});
        if (!response.IsOk()) throw std::runtime_error(response.error);
        fetched = FromJsonText<decltype(fetched)>(response.body);
        info = {Status::Success};
    } catch (const std::runtime_error&) {
        info = {Status::Failure, Reason::Error};
        if (response.status == tooManyRequests)
            info = {Status::Failure, Reason::Throttled, Clock::UtcNow() + std::chrono::hours(1)};
        throw;
    }
}

Task<> DesktopSdkRemoteConfig::Activate() {
    co_await AcceptLater("Activate");
    active = fetched;
}

std::string DesktopSdkRemoteConfig::GetString(const std::string& key) {
    Accept("GetString " + key);
    return active.contains(key) ? active.at(key) : defaults[key];
}

}  // namespace engine
