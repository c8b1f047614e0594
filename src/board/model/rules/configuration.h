#pragma once

#include "board/model/controller/dynamic_difficulty.h"

#include <map>
#include <string>
#include <vector>

namespace board {

struct CascadingOption {
    int remainMove = 0;
    int rate = 0;
};

struct CascadingConfiguration {
    std::vector<CascadingOption> options;
};

// The tuning of the board that ships with the game.
struct Configuration {
    // The built-in one.
    static Configuration CreateDefault();
    // Throws std::out_of_range with the difficulty's number when it has none.
    const CascadingConfiguration& GetCascadingConfig(DynamicDifficulty difficulty) const;

    int maximumFailCount = 0;
    std::map<DynamicDifficulty, CascadingConfiguration> cascadingConfigurations;
    std::map<DynamicDifficulty, int> normalPieceHighRatio{
        {DynamicDifficulty::EASY, 284}, {DynamicDifficulty::NORMAL, 163}, {DynamicDifficulty::HARD, 100}};
};

namespace ConfigurationUtility {

// The shipped one, or the built-in one when it cannot be read.
const Configuration& GetCurrentConfiguration();

}  // namespace ConfigurationUtility

}  // namespace board
