#pragma once

#include "platform/backend_config/config.h"
#include "platform/core/handlers.h"

namespace platform {

// The settings of the back end's clients. A client keeps its section in a ModuleConfig. Main thread only.
class ConfigManager {
public:
    // Loaded on first use and kept. None while it can't be loaded; each call then tries again.
    static const platform::Config* Config();
    // In place of the shipped one, for tests and tools, before any section is read.
    static void SetConfig(platform::Config config);

    // The document's, until another is set; Staging without a document.
    static Environment TargetEnvironment();
    static void SetTargetEnvironment(Environment environment);
    static Handlers<void(Environment)>& OnChangeTargetEnvironment();
    // The names of the target environment's sections.
    static std::optional<std::vector<std::string>> TargetServices();

    template <typename T>
    static std::optional<T> GetConfig(const std::string& key) {
        return GetConfig<T>(TargetEnvironment(), key);
    }
    template <typename T>
    static std::optional<T> GetConfig(Environment environment, const std::string& key) {
        const platform::Config* const config = ConfigToRead(key);
        return config ? config->GetConfig<T>(environment, key) : std::nullopt;
    }

private:
    static const platform::Config* ConfigToRead(const std::string& key);
};

}  // namespace platform
