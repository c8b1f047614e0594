/*
 * Checks the player's progress in the preferences: the highest tried and cleared levels, the
 * failures in the current level and some neighbouring values. PlayerInfo is static and works on
 * the Preferences object that exists at the time, so each test makes one before its first call.
 * The cases look at restarts, at stored numbers that are out of range, and at values that must not
 * go back.
 */
#include "game/board/progress/player_info.h"

#include "engine/core/preferences.h"
#include "game/board/progress/max_level_info.h"
#include "support/folders.h"

#include <gtest/gtest.h>

namespace game {

TEST(PlayerInfoTest, ProgressSurvivesARestart) {
    const TemporaryFolder folder;
    {
        engine::Preferences preferences(folder.Path() / "preferences");
        PlayerInfo::SetHighestClearedLevelIndex(4);
        PlayerInfo::FailThisLevel();
        // Clearing the level that equals the stored index moves it on by one, from 4 to 5, and
        // sets the failures back to 0. The failure after that is the 1 found at the end.
        PlayerInfo::ClearThisLevel(4);
        EXPECT_EQ(PlayerInfo::FailCountInCurrentLevel(), 0);
        PlayerInfo::FailThisLevel();
        // An old level played again changes nothing.
        PlayerInfo::ClearThisLevel(2);

        // The program dies here: what counts is on the disk.
        std::filesystem::copy(folder.Path() / "preferences", folder.Path() / "after the crash");
    }
    const engine::Preferences preferences(folder.Path() / "after the crash");
    EXPECT_EQ(PlayerInfo::HighestClearedLevelIndex(), 5);
    EXPECT_EQ(PlayerInfo::FailCountInCurrentLevel(), 1);
}

TEST(PlayerInfoTest, WhateverIsStoredCanBeReckonedWith) {
    engine::Preferences preferences;
    // Negative values read as 0, so callers can use them as an index.
    PlayerInfo::SetHighestClearedLevelIndex(-2147483647);
    EXPECT_EQ(PlayerInfo::HighestClearedLevelIndex(), 0);
    PlayerInfo::SetFailCountInCurrentLevel(2147483647);
    // One more than the largest int would wrap round to a negative count.
    PlayerInfo::FailThisLevel();
    EXPECT_GT(PlayerInfo::FailCountInCurrentLevel(), 0);
    preferences.SetInt("MaxLevelOfLastVersion", -2147483647);
    EXPECT_EQ(MaxLevelInfo().MaxLevelOfLastVersion(), 0);
}

TEST(PlayerInfoTest, TriedAndClearedLevelsOnlyRise) {
    struct Case {
        int level;
        bool isClear, updateKey;
        int tried, cleared, failures;
    };
    // Each case starts from tried 5, cleared 4 and 3 failures. Without updateKey nothing changes.
    // With it level 7 raises the tried level, and if it was cleared also the cleared one, which
    // ends the failures. Level 4 is below what was tried and raises nothing.
    for (const Case& test : {Case{7, true, false, 5, 4, 3}, Case{7, false, true, 7, 4, 3},
                             Case{7, true, true, 7, 7, 0}, Case{4, true, true, 5, 4, 3}}) {
        // New preferences for each case, since values that only rise would hide the next case.
        const engine::Preferences preferences;
        PlayerInfo::SetHighestAttemptedLevelIndex(5);
        PlayerInfo::SetHighestClearedLevelIndex(4);
        PlayerInfo::SetFailCountInCurrentLevel(3);

        PlayerInfo::UpdateFirstTryLevel(test.level, test.isClear, test.updateKey);

        EXPECT_EQ(preferences.GetInt("HIGHEST_TRIED_LEVEL"), test.tried);
        EXPECT_EQ(preferences.GetInt("HIGHEST_CLEARED_LEVEL"), test.cleared);
        EXPECT_EQ(preferences.GetInt("FAIL_COUNT_CURRENT_LEVEL"), test.failures);
        EXPECT_FALSE(PlayerInfo::IsFirstAttempt(test.tried));
        EXPECT_TRUE(PlayerInfo::IsFirstAttempt(test.tried + 1));
    }
}

TEST(PlayerInfoTest, TheFirstLevelHasAFirstTryToo) {
    const engine::Preferences preferences;
    // Nothing stored must differ from a stored 0, or level 0 would seem to have been tried
    // already.
    EXPECT_TRUE(PlayerInfo::IsFirstAttempt(0));
    PlayerInfo::SetHighestAttempt(0);
    EXPECT_FALSE(PlayerInfo::IsFirstAttempt(0));
    EXPECT_TRUE(PlayerInfo::IsFirstAttempt(1));
}

TEST(PlayerInfoTest, FirstAnswerToTheBoosterReminderStays) {
    const engine::Preferences preferences;
    PlayerInfo::SetHasSeenRemindBooster(false);
    // The stored false is an answer too, so this later one is ignored.
    PlayerInfo::SetHasSeenRemindBooster(true);
    EXPECT_FALSE(PlayerInfo::HasSeenRemindBooster());
}

}  // namespace game
