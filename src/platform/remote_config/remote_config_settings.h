#pragma once

#include "platform/backend_config/module_config.h"

namespace platform::remote_config {

// The defaults stand in for a missing section, not for a key that it lacks.
struct RemoteConfigSettings : ModuleConfig<RemoteConfigSettings> {
    static constexpr const char* key = ConfigKey::RemoteConfig;
    static constexpr uint64_t DefaultFetchTimeoutInMilliseconds = 8000;
    static constexpr uint64_t DefaultMinimumFetchIntervalInMilliseconds = 3000;

    static std::string Url() { return ConfigOrDefault().url; }
    static uint64_t FetchTimeoutInMilliseconds() {
        const auto& section = Config();
        return section ? section->fetchTimeoutInMilliseconds : DefaultFetchTimeoutInMilliseconds;
    }
    static uint64_t MinimumFetchIntervalInMilliseconds() {
        const auto& section = Config();
        return section ? section->minimumFetchIntervalInMilliseconds
                       : DefaultMinimumFetchIntervalInMilliseconds;
    }

    void Fields(engine::JsonFields& fields) {
        fields("url", url);
        fields("fetchTimeoutInMilliseconds", fetchTimeoutInMilliseconds);
        fields("minimumFetchIntervalInMilliseconds", minimumFetchIntervalInMilliseconds);
    }

    std::string url;
    uint64_t fetchTimeoutInMilliseconds = 0;
    uint64_t minimumFetchIntervalInMilliseconds = 0;
};

}  // namespace platform::remote_config
