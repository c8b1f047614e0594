/*
 * Supplies the board's tuning by reading a named JSON resource, with a built-in configuration to
 * fall back on. Load hands the text to a private subclass whose Fields method fills the inherited
 * members, and only the plain Configuration part of it is returned. The current configuration is
 * the default resource, loaded when its singleton is made and const from then on.
 */
#include "board/model/rules/configuration.h"

#include "board/model/rules/serialize_helper.h"
#include "engine/core/resources.h"
#include "foundation/diagnostics/singleton.h"
#include "foundation/settings/simple_json_converter.h"

#include <stdexcept>

#include <fmt/format.h>

namespace board {
namespace {

struct CurrentConfiguration : foundation::Singleton<CurrentConfiguration> {
    const Configuration value = ConfigurationUtility::Load(ConfigurationUtility::defaultConfigName);
};

// Keys are the numbers of difficulties. One that the configuration does not name keeps its value.
template <typename T>
void ReadByDifficulty(engine::JsonFields& fields, const char* name, std::map<DynamicDifficulty, T>& values) {
    // Collected apart from the target, which keeps its entries when the field is absent. If
    // normalPieceHighRatio names HARD alone with 120, EASY stays 284 and NORMAL 163. The cascading
    // map starts empty, so there a difficulty that is left out has no entry at all.
    std::map<std::string, T> stored;
    if (fields(name, stored) != engine::JsonPresence::Present) return;
    for (const auto& [key, value] : stored) {
        const std::optional<DynamicDifficulty> difficulty = DynamicDifficulty::Parse(key);
        if (!difficulty) fields.Fail(name, fmt::format("\"{}\" is no difficulty", key));
        values[*difficulty] = value;
    }
}

// Only ever read.
struct StoredConfiguration : Configuration {
    void Fields(engine::JsonFields& fields) {
        fields("maximumFailCount", maximumFailCount);
        ReadByDifficulty(fields, "cascadingConfigurations", cascadingConfigurations);
        ReadByDifficulty(fields, "normalPieceHighRatio", normalPieceHighRatio);
        fields("textAssetDirectories", textAssetDirectories);
        fields("initializerName", initializerName);
        fields("hideEntityTooltip", hideEntityTooltip);
    }
};

}  // namespace

void CascadingOption::Fields(engine::JsonFields& fields) {
    fields("remainMove", remainMove);
    fields("rate", rate);
}

void CascadingConfiguration::Fields(engine::JsonFields& fields) {
    fields("options", options);
}

Configuration Configuration::CreateDefault() {
    Configuration configuration;
    configuration.maximumFailCount = 8;
    configuration.textAssetDirectories = {"Assets/data/text/MASTER/000_NORMAL/000_NORMAL"};
    // Both ends are included. The subscript inserts an entry without options for each difficulty,
    // so that GetCascadingConfig finds one instead of throwing.
    for (int value = DynamicDifficulty::MIN.Value(); value <= DynamicDifficulty::MAX.Value(); ++value)
        configuration.cascadingConfigurations[DynamicDifficulty(value)];
    return configuration;
}

Configuration Configuration::FromJson(std::string_view text) {
    return foundation::SimpleJsonConverter::Deserialize<StoredConfiguration>(text);
}

const CascadingConfiguration& Configuration::GetCascadingConfig(DynamicDifficulty difficulty) const {
    // Searched with find because the subscript would insert a missing difficulty, which a const
    // map cannot do. The returned reference points into this map and lasts no longer than the
    // entry.
    const auto found = cascadingConfigurations.find(difficulty);
    if (found == cascadingConfigurations.end()) throw std::out_of_range(std::to_string(difficulty.Value()));
    return found->second;
}

std::string ConfigurationUtility::GetResourcePath(const std::string& configName) {
    return fmt::format("{}/{}", configDirectory, configName);
}

Configuration ConfigurationUtility::Load(const std::string& configName) {
    const std::optional<std::string> text = engine::Resources::LoadText(GetResourcePath(configName));
    // Missing text, empty text and text that fails to deserialize all end in the built-in
    // configuration, so a caller cannot tell these cases apart.
    if (!text || text->empty()) return Configuration::CreateDefault();
    std::optional<StoredConfiguration> stored = SerializeHelper::Deserialize<StoredConfiguration>(*text);
    if (!stored) return Configuration::CreateDefault();
    return std::move(*stored);
}

const Configuration& ConfigurationUtility::GetCurrentConfiguration() {
    return CurrentConfiguration::Instance().value;
}

}  // namespace board
