#pragma once

#include "engine/core/tasks/task.h"
#include "platform/remote_config/config_info.h"

namespace platform::remote_config {

// The way to the remote configuration service. It keeps the settings that it finds at its first use.
class InternalServer {
public:
    // Whether new values came. Nothing is sent while a fetch is under way, within the cache span of a
    // successful one, or too soon after it. The task must run to its end, or `info` stays pending.
    static engine::Task<bool> GetFetchAsync(ConfigInfo* info, engine::TimeSpan cacheExpiration,
                                            std::string platform);
};

}  // namespace platform::remote_config
