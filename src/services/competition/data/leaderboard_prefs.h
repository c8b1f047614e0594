#pragma once

#include "platform/backend_config/environment.h"
#include "services/competition/data/leaderboard_data.h"

#include <map>

namespace services::vantrell {

// Keeps tables in the preferences, apart for each environment. Each key is read once.
class LeaderboardPrefs {
public:
    explicit LeaderboardPrefs(platform::Environment environment) : environment(environment) {}

    // None when nothing readable is stored.
    SharedLeaderboard Get(const std::string& key);
    // Saves at once, unless this very record is stored already.
    void Set(const std::string& key, SharedLeaderboard leaderboardData);

private:
    std::string SaveKeyBase() const;
    std::string CreateSaveKey(const std::string& key) const { return SaveKeyBase() + "_" + key; }
    SharedLeaderboard LoadFromPrefs(const std::string& key) const;
    void SaveToPrefs(const std::string& key, const SharedLeaderboard& leaderboardData) const;

    platform::Environment environment;
    std::map<std::string, SharedLeaderboard> leaderboardDatas;
};

}  // namespace services::vantrell
