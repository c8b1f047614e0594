#pragma once

#include "platform/backend_config/module_config.h"

namespace services::vantrell {

struct VantrellConfig : platform::ServiceConfig<VantrellConfig> {
    static constexpr const char* key = platform::ConfigKey::Vantrell;

    static bool UsePreInit() { return ConfigOrDefault().usePreInit; }

    void Fields(engine::JsonFields& fields) {
        ServiceConfig::Fields(fields);
        fields("usePreInit", usePreInit);
    }

    // The client starts as soon as the account has, not at its first use.
    bool usePreInit = false;
};

}  // namespace services::vantrell
