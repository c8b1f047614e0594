#pragma once

#include "engine/device/desktop/stand_in.h"
#include "engine/device/sdk_remote_config.h"

namespace engine {

// Fetches from the back end's service "sdkconfig". An answer of 429 throttles it for an hour.
class DesktopSdkRemoteConfig final : public SdkRemoteConfig, public StandIn {
public:
    Task<> SetDefaults(std::map<std::string, std::string> values) override;
    Task<> Fetch() override;
    SdkFetchInfo Info() override { return info; }
    Task<> Activate() override;
    std::string GetString(const std::string& key) override;

private:
    SdkFetchInfo info;
    std::map<std::string, std::string> defaults, fetched, active;
};

}  // namespace engine
