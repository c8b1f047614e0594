#include "platform/remote_config/internal_server.h"

#include "engine/core/clock.h"
#include "foundation/diagnostics/singleton.h"
#include "platform/account/ostrane_helper.h"
#include "platform/profile/profile.h"
#include "platform/remote_config/internal_log.h"
#include "platform/remote_config/remote_config_settings.h"
#include "platform/rest/rest_call.h"

#include <stdexcept>

#include <fmt/format.h>

namespace platform::remote_config {
namespace {

using engine::Clock;
using engine::TimeSpan;

struct ServerSettings : foundation::Singleton<ServerSettings> {
    std::string FetchURL() const { return ServerUrl + "/getConfig"; }

    const float TimeoutSec = static_cast<float>(RemoteConfigSettings::FetchTimeoutInMilliseconds()) / 1000;
    const std::chrono::milliseconds MinimumFetchInterval{
        RemoteConfigSettings::MinimumFetchIntervalInMilliseconds()};
    const std::string ServerUrl = RemoteConfigSettings::Url();
};

struct FetchRequest {
    void Fields(engine::JsonFields& fields) { fields("platform", platform); }

    std::string platform;
};

struct FetchData {
    void Fields(engine::JsonFields& fields) {
        fields.Required("name", name);
        fields("value", value);
    }

    std::string name;
    std::optional<std::string> value;
};

struct FetchResponse : RestResponse {
    void Fields(engine::JsonFields& fields) {
        RestResponse::Fields(fields);
        fields("data", data);
    }

    std::optional<std::vector<FetchData>> data;
};

engine::Task<std::optional<FetchResponse>> CallRestApi(std::string apiUrl, FetchRequest request,
                                                       std::string apiKey) {
    const std::string json = engine::ToJsonText(request);
    const std::string call = "CallRestApi :: apiUrl:" + apiUrl;
    InternalLog::Verbose(call + ", request:" + json);
    const RestReply<FetchResponse> reply =
        co_await PostForJson<FetchResponse>({apiUrl,
                                             json,
                                             ServerSettings::Instance().TimeoutSec,
                                             {{"Content-Type", "application/json"}, {"apikey", apiKey}}});
    InternalLog::Verbose(call + ", response:" + reply.text);
    switch (reply.failure) {
        case RestFailure::None:
            InternalLog::Verbose(call + ", deserialize success");
            break;
        case RestFailure::Transport:
            InternalLog::Error(call + ", error:" + reply.problem);
            break;
        case RestFailure::EmptyReply:
            InternalLog::Error(call + ", resultString is empty");
            break;
        case RestFailure::NoJson:
            break;
        case RestFailure::Unreadable:
            InternalLog::Error(call + ", deserialize fail:" + reply.problem);
            break;
    }
    co_return reply.record;
}

ConfigTexts TextsOf(const FetchResponse& response) {
    if (!response.data) throw std::runtime_error("data: it is missing");
    ConfigTexts texts;
    for (const auto& [name, value] : *response.data) {
        if (texts.contains(name)) throw std::runtime_error("data: it names " + name + " twice");
        texts[name] = value;
    }
    return texts;
}

engine::Task<std::optional<ConfigTexts>> FetchTexts(std::string platform) {
    try {
        const std::optional<std::string> userId = OstraneHelper::UserId();
        const std::optional<FetchResponse> response = co_await CallRestApi(
            ServerSettings::Instance().FetchURL(), {platform}, userId ? *userId : Profile::VID());
        if (response && response->IsSuccess()) co_return TextsOf(*response);
        InternalLog::Error("GetFetchAsync::Fetch Failed with server response:" +
                           (response ? response->reason.value_or("") : ""));
    } catch (const std::exception& error) {
        InternalLog::Error(std::string("GetFetchAsync::Fetch Failed with Exception:") + error.what());
    }
    co_return std::nullopt;
}

void UpdateConfigInfo(ConfigInfo& info, std::optional<ConfigTexts> data, FetchFailureReason reason) {
    info.Data = std::move(data);
    info.FetchTime = Clock::UtcNow();
    info.LastFetchFailureReason = reason;
    info.LastFetchStatus = info.Data ? LastFetchStatus::Success : LastFetchStatus::Failure;
    if (info.Data) info.ThrottledEndTime = info.FetchTime + ServerSettings::Instance().MinimumFetchInterval;
}

// Why no request is needed or possible. Unlike a throttled fetch, this is no attempt.
std::optional<std::string> ReasonNotToFetch(const ConfigInfo& info, TimeSpan cacheExpiration) {
    if (ServerSettings::Instance().ServerUrl.empty()) return "empty ServerUrl";
    if (info.LastFetchStatus == LastFetchStatus::Pending) return "pending, already requested";
    const TimeSpan remaining = cacheExpiration - (Clock::UtcNow() - info.FetchTime);
    if (info.LastFetchStatus != LastFetchStatus::Success || remaining <= TimeSpan()) return std::nullopt;
    return fmt::format("cacheTime, cache time not expired, remaining:{}s",
                       remaining / std::chrono::seconds(1));
}

}  // namespace

engine::Task<bool> InternalServer::GetFetchAsync(ConfigInfo* info, TimeSpan cacheExpiration,
                                                 std::string platform) {
    if (const auto reason = ReasonNotToFetch(*info, cacheExpiration)) {
        InternalLog::Verbose("GetFetchAsync::Fetch Failed with " + *reason);
        co_return false;
    }
    if (const TimeSpan remaining = info->ThrottledEndTime - Clock::UtcNow(); remaining > TimeSpan()) {
        InternalLog::Verbose(fmt::format(
            "GetFetchAsync::Fetch Failed with throttledTime, throttled time not expired, remaining:{}s",
            remaining / std::chrono::seconds(1)));
        UpdateConfigInfo(*info, std::nullopt, FetchFailureReason::Throttled);
        co_return false;
    }
    info->LastFetchStatus = LastFetchStatus::Pending;
    const std::optional<ConfigTexts> data = co_await FetchTexts(std::move(platform));
    if (data) InternalLog::Verbose("GetFetchAsync::Fetch Success");
    UpdateConfigInfo(*info, data, data ? FetchFailureReason::Invalid : FetchFailureReason::Error);
    co_return data.has_value();
}

}  // namespace platform::remote_config
