#pragma once

#include "foundation/diagnostics/singleton.h"

#include <map>
#include <string>

namespace game {

enum class Difficulty { NORMAL = 0, HARD = 1, SUPER_HARD = 2 };

// How hard the levels are, by the table of the player's data set, else by that of MASTER. Levels count from
// 0; one that neither names is NORMAL.
class LevelDifficultyHelper : public foundation::Singleton<LevelDifficultyHelper> {
public:
    LevelDifficultyHelper() { LoadAllLevelsDifficulty(); }

    // Again, when the files of the sets have arrived. A damaged table is reported and left out.
    void LoadAllLevelsDifficulty();

    Difficulty GetLevelDifficulty(int levelIndex) const;
    // The coins for clearing the level.
    int GetBonusCountByLevelDifficulty(int levelIndex) const;

private:
    // By the set's postfix and the level's number, from 1.
    std::map<std::string, std::map<int, Difficulty>> allLevelsDifficulty;
};

}  // namespace game
