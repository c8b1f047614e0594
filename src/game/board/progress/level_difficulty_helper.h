#pragma once

#include "foundation/diagnostics/singleton.h"

#include <map>
#include <optional>
#include <string>

namespace game {

enum class Difficulty { NORMAL = 0, HARD = 1, SUPER_HARD = 2 };

// How hard the levels are, by the table of the player's data set, else by that of MASTER. Levels count from
// 0; one that neither names is NORMAL.
class LevelDifficultyHelper : public foundation::Singleton<LevelDifficultyHelper> {
public:
    // Once the files of the sets are there. A damaged table is reported and left out.
    void LoadAllLevelsDifficulty();

    Difficulty GetLevelDifficulty(int levelIndex);
    // The coins for clearing the level.
    int GetBonusCountByLevelDifficulty(int levelIndex);

private:
    // By the set's postfix and the level's number, from 1.
    using Tables = std::map<std::string, std::map<int, Difficulty>>;

    // Read now, where nobody has asked for it at the start.
    const Tables& AllLevelsDifficulty();

    std::optional<Tables> allLevelsDifficulty;
};

}  // namespace game
