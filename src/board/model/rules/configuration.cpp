#include "board/model/rules/configuration.h"

#include "board/model/rules/editor_logger.h"
#include "engine/core/resources.h"
#include "foundation/diagnostics/singleton.h"
#include "foundation/settings/simple_json_converter.h"

#include <stdexcept>

#include <fmt/format.h>
#include <nlohmann/json.hpp>

namespace board {

using Json = nlohmann::json;

static void from_json(const Json& json, CascadingOption& option) {
    option.remainMove = json.value("remainMove", 0);
    option.rate = json.value("rate", 0);
}

static void from_json(const Json& json, CascadingConfiguration& cascading) {
    cascading.options = json.value("options", std::vector<CascadingOption>());
}

namespace {

struct CurrentConfiguration : foundation::Singleton<CurrentConfiguration> {
    const Configuration value = ConfigurationUtility::Load("default");
};

// Keys are the numbers of difficulties. Leaves the map as it is when the configuration does not have it.
template <typename T>
void ReadByDifficulty(const Json& json, const char* name, std::map<DynamicDifficulty, T>& values) {
    const auto found = json.find(name);
    if (found == json.end()) return;
    values.clear();
    for (const auto& [key, value] : found->items()) {
        const std::optional<DynamicDifficulty> difficulty = DynamicDifficulty::Parse(key);
        if (!difficulty) throw std::invalid_argument(fmt::format("{}: \"{}\" is no difficulty", name, key));
        values[*difficulty] = value.template get<T>();
    }
}

}  // namespace

static void from_json(const Json& json, Configuration& configuration) {
    configuration.maximumFailCount = json.value("maximumFailCount", 0);
    ReadByDifficulty(json, "cascadingConfigurations", configuration.cascadingConfigurations);
    ReadByDifficulty(json, "normalPieceHighRatio", configuration.normalPieceHighRatio);
}

Configuration Configuration::CreateDefault() {
    Configuration configuration;
    configuration.maximumFailCount = 8;
    for (int value = DynamicDifficulty::MIN.Value(); value <= DynamicDifficulty::MAX.Value(); ++value)
        configuration.cascadingConfigurations[DynamicDifficulty(value)];
    return configuration;
}

Configuration Configuration::FromJson(std::string_view text) {
    return foundation::SimpleJsonConverter::Deserialize<Configuration>(text);
}

const CascadingConfiguration& Configuration::GetCascadingConfig(DynamicDifficulty difficulty) const {
    const auto found = cascadingConfigurations.find(difficulty);
    if (found == cascadingConfigurations.end()) throw std::out_of_range(std::to_string(difficulty.Value()));
    return found->second;
}

Configuration ConfigurationUtility::Load(const std::string& configName) {
    const std::optional<std::string> text =
        engine::Resources::LoadText("Kestrune/Configuration/" + configName);
    if (!text || text->empty()) return Configuration::CreateDefault();
    try {
        return Configuration::FromJson(*text);
    } catch (const std::exception& error) {
        EditorLogger::LogError(fmt::format("Json Deserialize Error!!: {}, {}", error.what(), *text));
        return Configuration::CreateDefault();
    }
}

const Configuration& ConfigurationUtility::GetCurrentConfiguration() {
    return CurrentConfiguration::Instance().value;
}

}  // namespace board
