#pragma once

#include "platform/game_center/game_center.h"

namespace platform::game_center {

// The game's door to the store's achievements and statistics. Nothing here throws: what fails is a warning.
// The first use chooses the service for the run. Main thread only, but for the two that record.
class Client {
public:
    // Without showing anything.
    static void Authenticate();
    // By the game's key (GameCenterSettings), in percent. The callback hears true only when the store took
    // it.
    static void ReportAchievementProgress(const std::string& key, double progress,
                                          AchievementCallback callback = {});
    // Asks the player to sign in first, if he has not.
    static void ShowAchievements();

    static GameStatsRecordResult RecordGameStatsEvent(const std::optional<GameStatsEvent>& event);
    static GameStatsRecordResult RecordGameStatsProgress(int64_t currentProgress);
};

}  // namespace platform::game_center
