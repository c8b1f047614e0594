#include "platform/backend_config/config.h"

#include "foundation/diagnostics/assertion.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "platform/http/json_validator.h"

#include <fmt/format.h>

namespace platform {
namespace {

using engine::JsonValue;
using foundation::Assertion;
using foundation::QorviLogger;

constexpr const char* noGroup = "------- envConfig is null ";

std::optional<JsonValue> DocumentIn(const JsonValue& entry) {
    const std::string text = entry.IsText() ? entry.AsText() : entry.ToText();
    if (!JsonValidator::Validate(text)) return std::nullopt;
    return JsonValue::Parse(text);
}

}  // namespace

std::optional<std::vector<std::string>> Config::GetConfigKeys(Environment environment) const {
    const std::string name = EnvironmentsString::From(environment);
    try {
        if (const auto group = GetEnvironmentConfig(environment)) {
            std::vector<std::string> keys;
            for (const auto& [key, section] : *group)
                keys.push_back(key);
            return keys;
        }
        QorviLogger::LogWarning(noGroup + name);
    } catch (const engine::JsonError& error) {
        QorviLogger::LogWarning(
            fmt::format("fail load config // env : {} \n Error Explain : {}", name, error.what()));
    }
    return std::nullopt;
}

void Config::Fields(engine::JsonFields& fields) {
    fields("TargetEnv", TargetEnv);
    fields("configs", configs);
}

std::optional<engine::JsonObject> Config::GetEnvironmentConfig(Environment environment) const {
    const std::string name = EnvironmentsString::From(environment);
    const auto entry = configs.find(name);
    if (entry == configs.end()) {
        QorviLogger::LogWarning("------- not contains env key : " + name);
        return std::nullopt;
    }
    const std::optional<JsonValue> group = DocumentIn(entry->second);
    return group ? std::optional(group->Members()) : std::nullopt;
}

void Config::ReadSection(Environment environment, const std::string& key,
                         const std::function<void(const JsonValue&)>& read) const {
    const std::string name = EnvironmentsString::From(environment);
    try {
        const auto group = GetEnvironmentConfig(environment);
        if (!Assertion::Check(group.has_value(), noGroup + name)) return;
        const auto entry = group->find(key);
        if (entry == group->end()) return QorviLogger::Log("------- not contains config key : " + key);
        if (const auto section = DocumentIn(entry->second)) read(*section);
    } catch (const engine::JsonError& error) {
        Assertion::Check(false,
                         fmt::format("fail load config // env : {}, key : {}\n{}", name, key, error.what()));
    }
}

}  // namespace platform
