#pragma once

#include "engine/core/date_time.h"

namespace board {
class PlayGameController;
}

namespace game {

// The player's place in the sequence of levels, as the device keeps it. Everything is stored the moment it
// changes, on the disk too.
//
// "Cleared" is the number of levels cleared in sequence, which is also the index of the next level: levels
// count from 0 here.
class PlayerInfo {
public:
    static int HighestClearedLevelIndex();
    // Any value, also a lower one: for tools and restored progress.
    static void SetHighestClearedLevelIndex(int index);
    static int HighestAttemptedLevelIndex();
    static void SetHighestAttemptedLevelIndex(int index);
    static int FailCountInCurrentLevel();
    static void SetFailCountInCurrentLevel(int count);
    static void ResetFailCount() { SetFailCountInCurrentLevel(0); }

    // Only ever forward. Moving forward starts the count of failures anew.
    static void SetHighestClear(int levelIndex);
    static void SetHighestAttempt(int levelIndex);
    static void ClearThisLevel(int levelIndex) { SetHighestClear(levelIndex + 1); }
    static void FailThisLevel() { SetFailCountInCurrentLevel(FailCountInCurrentLevel() + 1); }
    // Nothing is stored before the first try of the first level.
    static bool IsFirstAttempt(int levelIndex);
    // Started that level or, when it is to count as cleared too, is placed there, as gifts do. Nothing
    // happens without `updateKey`.
    static void UpdateFirstTryLevel(int levelIndex, bool isClear, bool updateKey);

    static engine::DateTime LastOnlineLoginDate();
    static void SetLastOnlineLoginDate(engine::DateTime date);
    static bool AlwaysDisableTutorial();
    static void SetAlwaysDisableTutorial(bool disable);
    static bool HasSeenRemindBooster();
    // The first answer stays.
    static void SetHasSeenRemindBooster(bool hasSeen);

    // How often the player has said no in this run of the program.
    static int NoThanksStreak();
    static void SetNoThanksStreak(int streak);

    // The play that the play page shows, for popups and tutorials over it; none on other pages. The page sets
    // it, and takes it back when it closes.
    static board::PlayGameController* TryToGetGameController();
    static bool IsGameControllerAvailable() { return TryToGetGameController() != nullptr; }
    static void SetGameController(board::PlayGameController* controller);
};

}  // namespace game
