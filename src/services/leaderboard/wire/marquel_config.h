#pragma once

#include "engine/core/secret.h"
#include "platform/backend_config/module_config.h"

namespace services::marquel {

struct MarquelConfig : platform::ServiceConfig<MarquelConfig> {
    static constexpr const char* key = platform::ConfigKey::Marquel;

    static engine::Secret EncryptionPassword() { return ConfigOrDefault().cachePassword; }

    void Fields(engine::JsonFields& fields) {
        ServiceConfig::Fields(fields);
        fields("cachePassword", cachePassword);
    }

    // Of the cache files. Without one there are none; those written under another are thrown away.
    engine::Secret cachePassword;
};

}  // namespace services::marquel
