#pragma once

#include "engine/core/json/json_record.h"
#include "engine/core/tasks/task.h"
#include "platform/core/module_guard.h"

#include <optional>
#include <string>

namespace platform::remote_config {

// A remote value that is a whole record.
class CommonConfig {
public:
    virtual ~CommonConfig() = default;
    virtual bool IsUpdateNeeded(const std::string& clientValue) const = 0;
};

class CommonConfigHelper {
public:
    // Waits for a fetch that is under way, at most for its time-out. Nothing unless the last fetch succeeded,
    // even where there is a default; nor for a value that is empty or, which is logged, no such record.
    template <typename T>
    static engine::Task<std::optional<T>> GetConfigAsync(std::string key) {
        const std::string text = co_await GetFetchedText(key);
        if (text.empty()) co_return std::nullopt;
        co_return ModuleGuard(("CommonConfigHelper.GetConfigAsync " + key).c_str(),
                              [&] { return engine::FromJsonText<std::optional<T>>(text); });
    }

private:
    static engine::Task<std::string> GetFetchedText(std::string key);
};

}  // namespace platform::remote_config
