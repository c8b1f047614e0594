#pragma once

#include "platform/backend_config/module_config.h"
#include "platform/common_db/records.h"

namespace platform::common_db {

struct CommonDBConfig : ServiceConfig<CommonDBConfig> {
    static constexpr const char* key = ConfigKey::CommonDB;
};

// The client of the key-value service. It keeps the settings that it finds at its first use. Every failure
// gives nothing, and only the log tells which it was; a reply's `result` is the caller's to judge.
class Backend {
public:
    static engine::Task<std::optional<CreateResponse>> Create(const std::string& apiKey);
    static engine::Task<std::optional<ReadResponse>> Read(const std::string& apiKey);
    // These two send the maps as they are at the call.
    static engine::Task<std::optional<UpdateResponse>> Update(const std::string& apiKey,
                                                              const UpdateRequest& request);
    static engine::Task<std::optional<ReplaceResponse>> Replace(const std::string& apiKey,
                                                                const ReplaceRequest& request);
};

}  // namespace platform::common_db
