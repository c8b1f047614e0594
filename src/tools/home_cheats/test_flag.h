/*
 * Keeps one on/off setting in the game's preferences; reading and writing must share the same key
 * to agree.
 */
#pragma once

#include "game/board/storage/prefs_helper.h"

namespace tools {

class TestFlag {
public:
    static constexpr const char* TestLevelKey = "USE_TEST_LEVEL_DATA_KEY";

    static bool UseTestLevelData() { return game::PrefsHelper::GetBool(TestLevelKey); }
    static void SetUseTestLevelData(bool use) { game::PrefsHelper::SetBool(TestLevelKey, use); }
};

}  // namespace tools
