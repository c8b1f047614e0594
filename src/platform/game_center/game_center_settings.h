#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

namespace engine {
class JsonFields;
}

namespace platform::game_center {

// The game's key for an achievement, and the ids under which the stores know it.
struct GameCenterAchievementSettings {
    std::string key;
    std::string googlePlayId;
    std::string appleGameCenterId;

    void Fields(engine::JsonFields& fields);
};

class GameCenterSettings {
public:
    static constexpr const char* ResourcePath = "QorviPlatform/GameCenter/GameCenterSettings";

    // None when there is no such asset, or a damaged one, which is a warning.
    static std::optional<GameCenterSettings> Load();
    // Whatever the letters' case. Of two entries with one key the first counts.
    const GameCenterAchievementSettings* TryGetAchievement(const std::string& key) const;

private:
    void Add(const GameCenterAchievementSettings& achievement);

    std::map<std::string, GameCenterAchievementSettings> achievementMap;
};

}  // namespace platform::game_center
