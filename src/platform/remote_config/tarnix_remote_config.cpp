#include "platform/remote_config/tarnix_remote_config.h"

#include "engine/core/enum_names.h"
#include "engine/core/tasks/waits.h"
#include "platform/core/module_guard.h"
#include "platform/core/platform_context.h"
#include "platform/remote_config/internal_log.h"
#include "platform/remote_config/internal_server.h"

#include <fmt/format.h>

namespace platform::remote_config {

std::string TarnixRemoteConfig::GetPlatformString() {
    switch (PlatformContext::StoreType()) {
        case StoreType::GoogleStore:
            return "android";
        case StoreType::AppleStore:
            return "ios";
        case StoreType::AmazonStore:
            return "amazon";
        case StoreType::WindowsStore:
            return "uwp";
        default:
            return "default";
    }
}

engine::Task<bool> TarnixRemoteConfig::FetchAndActivateAsync(engine::TimeSpan cacheExpiration) {
    if (cacheExpiration == engine::TimeSpan()) cacheExpiration = DefaultCacheExpiration;
    return engine::WithCancellation(FetchThenActivate(cacheExpiration), {}, fetches);
}

void TarnixRemoteConfig::SetDefaults(const ConfigTexts& defaults) {
    for (const auto& [key, value] : defaults)
        SetValue(key, value, ValueSource::DefaultValue);
}

ConfigValue TarnixRemoteConfig::GetValue(const std::string& key) const {
    const auto found = allValues.find(key);
    return found != allValues.end() ? found->second : ConfigValue("", ValueSource::StaticValue);
}

std::vector<std::string> TarnixRemoteConfig::Keys() const {
    std::vector<std::string> keys;
    for (const auto& [key, value] : allValues)
        keys.push_back(key);
    return keys;
}

engine::Task<bool> TarnixRemoteConfig::FetchThenActivate(engine::TimeSpan cacheExpiration) {
    if (!co_await FetchAsync(cacheExpiration)) co_return false;
    co_return co_await ActivateAsync();
}

engine::Task<bool> TarnixRemoteConfig::FetchAsync(engine::TimeSpan cacheExpiration) {
    const std::string platform = customPlatform.empty() ? GetPlatformString() : customPlatform;
    return InternalServer::GetFetchAsync(&info, cacheExpiration, platform);
}

engine::Task<bool> TarnixRemoteConfig::ActivateAsync() {
    co_await engine::WaitUntil([this] { return info.LastFetchStatus != LastFetchStatus::Pending; });
    if (info.LastFetchStatus != LastFetchStatus::Success) {
        InternalLog::Error("ActivateAsync :: LastFetchStatus:" + engine::EnumName(info.LastFetchStatus));
        co_return false;
    }
    ConfigUpdateEventArgs update;
    for (const auto& [key, value] : *info.Data) {
        InternalLog::Verbose(fmt::format("ActivateAsync key:{} value:{}", key, value.value_or("")));
        SetValue(key, value, ValueSource::RemoteValue);
        update.UpdatedKeys.push_back(key);
    }
    ModuleGuard("TarnixRemoteConfig.OnConfigUpdateListener", [&] { onConfigUpdate.Call(update); });
    co_return true;
}

void TarnixRemoteConfig::SetValue(const std::string& key, const std::optional<std::string>& value,
                                  ValueSource source) {
    InternalLog::Verbose(
        fmt::format("SetValue key:{} value:{} source:{}", key, value.value_or(""), engine::EnumName(source)));
    if (!value) return;
    const ValueSource held = GetValue(key).Source();
    if (source == ValueSource::RemoteValue || held == ValueSource::StaticValue)
        allValues.insert_or_assign(key, ConfigValue(*value, source));
    else if (held == ValueSource::RemoteValue)
        InternalLog::Verbose("SetValue key:" + key + " is already exist");
}

}  // namespace platform::remote_config
