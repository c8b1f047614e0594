#pragma once

#include "foundation/diagnostics/singleton.h"

#include <map>

namespace game {

enum class Difficulty { NORMAL = 0, HARD = 1, SUPER_HARD = 2 };

// How hard the levels are, from the table that ships with them. Levels count from 0; one that the table does
// not name is NORMAL.
class LevelDifficultyHelper : public foundation::Singleton<LevelDifficultyHelper> {
public:
    LevelDifficultyHelper();

    Difficulty GetLevelDifficulty(int levelIndex) const;
    // The coins for clearing the level.
    int GetBonusCountByLevelDifficulty(int levelIndex) const;

private:
    std::map<int, Difficulty> levels;  // by the level's number, from 1
};

}  // namespace game
