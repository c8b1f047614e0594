#pragma once

#include "foundation/diagnostics/singleton.h"
#include "platform/backend_config/config_manager.h"

namespace platform {

// The base of a module's section of "tarnix.configuration". It keeps the section of the target environment,
// and follows when that changes; it needs no hook at start-up. The section has Fields and names its `key`.
template <typename Section>
class ModuleConfig {
public:
    // While there is none, each call looks for it again.
    static const std::optional<Section>& Config() {
        if (!Cache::Instance().section) UpdateConfig();
        return Cache::Instance().section;
    }
    static void UpdateConfig() { OnChangeTargetEnvironment(ConfigManager::TargetEnvironment()); }

protected:
    // Without a section, the fields' defaults.
    static Section ConfigOrDefault() { return Config().value_or(Section()); }

private:
    struct Cache : foundation::Singleton<Cache> {
        std::optional<Section> section;
        engine::Subscription change =
            ConfigManager::OnChangeTargetEnvironment().Add(OnChangeTargetEnvironment);
    };

    static void OnChangeTargetEnvironment(Environment environment) {
        Cache::Instance().section = ConfigManager::GetConfig<Section>(environment, Section::key);
    }
};

// The usual section: one address and a time-out.
//
//     struct PivrelConfig : ServiceConfig<PivrelConfig> {
//         static constexpr const char* key = ConfigKey::Pivrel;
//     };
template <typename Section>
struct ServiceConfig : ModuleConfig<Section> {
    static std::string Url() { return ServiceConfig::ConfigOrDefault().url; }
    static int TimeOutSec() { return ServiceConfig::ConfigOrDefault().timeOutSec; }

    void Fields(engine::JsonFields& fields) {
        fields("url", url);
        fields("timeOutSec", timeOutSec);
    }

    std::string url;
    int timeOutSec = 15;
};

}  // namespace platform
