#pragma once

#include "foundation/diagnostics/define.h"

#include <string>

namespace game {

// What the build decides.
class Define {
public:
    static constexpr bool IsStandAlone() { return foundation::Define::IS_STANDALONE; }
    static constexpr bool IsAndroid() { return foundation::Define::IS_ANDROID; }
    static constexpr bool IsIOS() { return foundation::Define::IS_IOS; }
    static constexpr bool IsTestAutomator() { return false; }
    // The player's program, not the testers'.
    static bool IsDeploy() { return foundation::Define::IS_DEPLOY(); }
    // What only helps while the game is made: lines on the console, switches of the level editor.
    static bool IsEngineEditor() { return foundation::Define::IS_EDITOR(); }

    // Turns on what only testers and developers may do.
    static bool IsTesting();
    // For this run.
    static bool IsBuyTesting();
    static void SetIsBuyTesting(bool isOn);
    static bool CanOpenLevel(int levelIndex, int highestClearedLevelIndex);

    // Names of analytics events, which only the first levels have.
    static constexpr int LevelsWithOwnLogs = 6;
    static std::string EnterLevelLog(int level);
    static std::string EndLevelLog(int level);
    static std::string EndTutorialLog(int level);
};

class DefineInternal {
public:
    static constexpr bool IsTestingInternal(bool isDeploy, bool isEnableCheat) {
        return !isDeploy || isEnableCheat;
    }
    static constexpr bool CanOpenLevelInternal(int levelIndex, int highestClearedLevelIndex, bool isDeploy,
                                               bool isEnableCheat) {
        return highestClearedLevelIndex >= levelIndex - 1 || IsTestingInternal(isDeploy, isEnableCheat);
    }
};

}  // namespace game
