#include "platform/backend_config/config_manager.h"

#include "engine/core/resources.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "foundation/diagnostics/singleton.h"
#include "platform/backend_config/json_converter.h"
#include "platform/http/json_validator.h"

namespace platform {
namespace {

struct ConfigManagerState : foundation::Singleton<ConfigManagerState> {
    std::optional<Config> config;
    std::optional<Environment> chosenEnvironment;
    Handlers<void(Environment)> onChangeTargetEnvironment;
};

std::optional<Config> LoadConfig() {
    const std::string resource = "tarnix.configuration";
    const std::optional<std::string> text = engine::Resources::LoadText(resource);
    if (!text) foundation::QorviLogger::LogWarning("tarnix.configuration not found - " + resource);
    if (!text || !JsonValidator::Validate(*text)) return std::nullopt;
    return JsonConverter::Deserialize<Config>(*text);
}

}  // namespace

const Config* ConfigManager::Config() {
    auto& config = ConfigManagerState::Instance().config;
    if (!config) config = LoadConfig();
    return config ? &*config : nullptr;
}

void ConfigManager::SetConfig(platform::Config config) {
    ConfigManagerState::Instance().config = std::move(config);
}

Environment ConfigManager::TargetEnvironment() {
    if (const auto chosen = ConfigManagerState::Instance().chosenEnvironment) return *chosen;
    const platform::Config* const config = Config();
    return EnvironmentsString::ToEnv(config ? config->TargetEnv : "");
}

void ConfigManager::SetTargetEnvironment(Environment environment) {
    ConfigManagerState::Instance().chosenEnvironment = environment;
    ModuleGuard("ConfigManager.TargetEnvironment", [&] { OnChangeTargetEnvironment().Call(environment); });
}

Handlers<void(Environment)>& ConfigManager::OnChangeTargetEnvironment() {
    return ConfigManagerState::Instance().onChangeTargetEnvironment;
}

std::optional<std::vector<std::string>> ConfigManager::TargetServices() {
    const platform::Config* const config = Config();
    return config ? config->GetConfigKeys(TargetEnvironment()) : std::nullopt;
}

const Config* ConfigManager::ConfigToRead(const std::string& key) {
    const platform::Config* const config = Config();
    foundation::Assertion::Check(
        config != nullptr, "ConfigManager.GetConfig " + key + ": tarnix.configuration is missing or no JSON");
    return config;
}

}  // namespace platform
