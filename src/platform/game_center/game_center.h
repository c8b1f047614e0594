#pragma once

#include "platform/game_center/game_stats_event.h"

#include <functional>
#include <string>

namespace platform::game_center {

// Hears whether the store has taken the progress. May be empty.
using AchievementCallback = std::function<void(bool success)>;

enum class GameStatsRecordResult {
    RecordedToSdk,
    QueuedToMainThread,
    QueuedUntilAuthenticated,
    InvalidEvent,
    UnsupportedPlatform,
    QueueFull,
    FailedToRecord,
};

class IGameCenter {
public:
    virtual ~IGameCenter() = default;
    virtual void Authenticate() = 0;
    // By the store's own id.
    virtual void ReportAchievementProgress(const std::string& id, double progress,
                                           AchievementCallback callback) = 0;
    virtual void ShowAchievements() = 0;
};

class IGameStats {
public:
    virtual ~IGameStats() = default;
    virtual GameStatsRecordResult RecordGameStatsEvent(const GameStatsEvent& event) = 0;
    virtual GameStatsRecordResult RecordGameStatsProgress(int64_t currentProgress) = 0;
};

// For the stores without game services: no achievement is ever done.
class MockGameCenter final : public IGameCenter {
public:
    void Authenticate() override {}
    void ReportAchievementProgress(const std::string& id, double progress,
                                   AchievementCallback callback) override;
    void ShowAchievements() override {}
};

}  // namespace platform::game_center
