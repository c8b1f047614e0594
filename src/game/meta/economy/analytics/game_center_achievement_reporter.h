#pragma once

#include <string>

namespace game {

// Tells the store of the achievements for cleared levels, each until the store has taken it.
class GameCenterAchievementReporter {
public:
    // After each clear is stored.
    static void ReportLevelClear();
    // -1 when it can't be read.
    static int GetClearedLevelCount();
    static void Report(const std::string& key);
};

}  // namespace game
