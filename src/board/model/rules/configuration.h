#pragma once

#include "board/model/controller/dynamic_difficulty.h"

#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace engine {
class JsonFields;
}

namespace board {

// How many of a hundred new pieces shall join a group while that many moves or fewer are left.
struct CascadingOption {
    int remainMove = 0;
    int rate = 0;

    void Fields(engine::JsonFields& fields);
};

struct CascadingConfiguration {
    // The first that fits counts.
    std::vector<CascadingOption> options;

    void Fields(engine::JsonFields& fields);
};

// The tuning of the board that ships with the game.
struct Configuration {
    // The built-in one.
    static Configuration CreateDefault();
    // Throws when the text is no configuration.
    static Configuration FromJson(std::string_view text);

    // Throws std::out_of_range with the difficulty's number when it has none.
    const CascadingConfiguration& GetCascadingConfig(DynamicDifficulty difficulty) const;

    // From this number of failures in a row on, a level becomes easier.
    int maximumFailCount = 0;
    std::map<DynamicDifficulty, CascadingConfiguration> cascadingConfigurations;
    // The weight of a level's frequent colours; the others weigh 100 or nothing.
    std::map<DynamicDifficulty, int> normalPieceHighRatio{
        {DynamicDifficulty::EASY, 284}, {DynamicDifficulty::NORMAL, 163}, {DynamicDifficulty::HARD, 100}};

    // Only for tools: where the level files lie, which game they belong to, and how it is shown there.
    std::vector<std::string> textAssetDirectories;
    std::string initializerName = "CustomGameInitializer";
    bool hideEntityTooltip = false;
};

namespace ConfigurationUtility {

inline constexpr const char* configDirectory = "Kestrune/Configuration";
inline constexpr const char* defaultConfigName = "default";

std::string GetResourcePath(const std::string& configName);
// The shipped one of that name, or the built-in one when there is none or it cannot be read.
Configuration Load(const std::string& configName);
// Read once.
const Configuration& GetCurrentConfiguration();

}  // namespace ConfigurationUtility

}  // namespace board
