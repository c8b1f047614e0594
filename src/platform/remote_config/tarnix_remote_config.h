#pragma once

#include "engine/core/tasks/task_scope.h"
#include "foundation/diagnostics/singleton.h"
#include "platform/core/handlers.h"
#include "platform/remote_config/config_info.h"
#include "platform/remote_config/config_value.h"

#include <map>
#include <vector>

namespace platform::remote_config {

enum class RemoteConfigError { None };

struct ConfigUpdateEventArgs {
    RemoteConfigError Error = RemoteConfigError::None;
    std::vector<std::string> UpdatedKeys{};
};

// Values that the back end may change without a new version of the game, over the defaults that the game
// sets. They last for one run, in which none is removed. Main thread only.
class TarnixRemoteConfig : public foundation::Singleton<TarnixRemoteConfig> {
public:
    static constexpr std::chrono::hours DefaultCacheExpiration{12};

    static TarnixRemoteConfig& GetInstance() { return Instance(); }
    // Of the build's store.
    static std::string GetPlatformString();

    // Whether new values came. False is no failure: it is also the answer within the span of an earlier
    // fetch, for which zero means the default. The fetch goes on when the caller stops waiting.
    engine::Task<bool> FetchAndActivateAsync(engine::TimeSpan cacheExpiration = {});
    engine::Task<ConfigInfo> EnsureInitializedAsync() const { co_return info; }
    const ConfigInfo& Info() const { return info; }
    // After each activation.
    Handlers<void(const ConfigUpdateEventArgs&)>& OnConfigUpdateListener() { return onConfigUpdate; }

    // Only for keys that have no value yet.
    void SetDefaults(const ConfigTexts& defaults);
    ConfigValue GetValue(const std::string& key) const;
    const std::map<std::string, ConfigValue>& AllValues() const { return allValues; }
    std::vector<std::string> Keys() const;

    // Unless it is empty, it is sent in place of the store's.
    const std::string& CustomPlatformString() const { return customPlatform; }
    void SetCustomPlatformString(std::string platform) { customPlatform = std::move(platform); }

private:
    engine::Task<bool> FetchThenActivate(engine::TimeSpan cacheExpiration);
    engine::Task<bool> FetchAsync(engine::TimeSpan cacheExpiration);
    engine::Task<bool> ActivateAsync();
    void SetValue(const std::string& key, const std::optional<std::string>& value, ValueSource source);

    std::map<std::string, ConfigValue> allValues;
    ConfigInfo info;
    std::string customPlatform;
    Handlers<void(const ConfigUpdateEventArgs&)> onConfigUpdate;
    engine::TaskScope fetches{"the remote configuration"};
};

}  // namespace platform::remote_config
