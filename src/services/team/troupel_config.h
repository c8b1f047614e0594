#pragma once

#include "platform/backend_config/module_config.h"

#include <string>
#include <vector>

namespace services::team {

// Where the team service and the chat server are. Without the section both addresses are empty.
struct TroupelConfig : platform::ModuleConfig<TroupelConfig> {
    static constexpr const char* key = platform::ConfigKey::Troupel;

    static std::string TroupelUrl() { return ConfigOrDefault().troupelUrl; }
    static std::string ChatUrl() { return ConfigOrDefault().chatUrl; }
    // What the team's screens need.
    static std::vector<std::string> Services() { return {TroupelUrl(), ChatUrl()}; }
    static int TimeOutSecond() { return ConfigOrDefault().timeOutSec; }

    void Fields(engine::JsonFields& fields) {
        fields("troupelUrl", troupelUrl);
        fields("chatUrl", chatUrl);
        fields("timeOutSec", timeOutSec);
    }

    std::string troupelUrl;
    std::string chatUrl;
    int timeOutSec = 3;
};

}  // namespace services::team
