#pragma once

#include "engine/core/tasks/task.h"
#include "platform/remote_config/config_value.h"

#include <string>

namespace game {

// Reads remote values, and says in the log where each came from.
class QorviRemoteConfigHelper {
public:
    static constexpr const char* SKIP_INTERSTITIAL_KEY = "SkipInterstitialLevel";
    static constexpr int skipInterstitialNum = 10;

    // Sets the game's default, then fetches.
    static engine::Task<> InitializeAsync();
    // A default is a warning, a key without any value an error.
    static platform::remote_config::ConfigValue GetConfigValue(const std::string& key);
};

}  // namespace game
