/*
 * Holds the account service's two addresses and its time-out, and reads them through static
 * getters that ask for the configuration at each call.
 */
#pragma once

#include "platform/backend_config/module_config.h"

namespace platform::ostrane {

struct OstraneConfig : ModuleConfig<OstraneConfig> {
    static constexpr const char* key = ConfigKey::Ostrane;

    static std::string LoginUrl() { return ConfigOrDefault().loginUrl; }
    static std::string SocialUrl() { return ConfigOrDefault().socialUrl; }
    static int TimeOutSec() { return ConfigOrDefault().timeOutSec; }

    void Fields(engine::JsonFields& fields) {
        fields("loginUrl", loginUrl);
        fields("socialUrl", socialUrl);
        fields("timeOutSec", timeOutSec);
    }

    std::string loginUrl, socialUrl;
    // In seconds. A record nobody has filled has this value and empty addresses.
    int timeOutSec = 15;
};

}  // namespace platform::ostrane
