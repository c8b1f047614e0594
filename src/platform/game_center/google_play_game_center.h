#pragma once

#include "platform/core/until_done.h"
#include "platform/game_center/game_center.h"

#include <vector>

namespace platform::game_center {

// Works through the phone's game services. Events may be recorded from any thread; while the player is signed
// out, one batch of them waits, for this run only. Lives as long as the run.
class GooglePlayGameCenter final : public IGameCenter, public IGameStats {
public:
    static constexpr size_t MaxGameStatsEventBatchSize = 30;

    void Authenticate() override;
    void ReportAchievementProgress(const std::string& id, double progress,
                                   AchievementCallback callback) override;
    void ShowAchievements() override;

    GameStatsRecordResult RecordGameStatsEvent(const GameStatsEvent& event) override;
    GameStatsRecordResult RecordGameStatsProgress(int64_t currentProgress) override;

private:
    engine::Task<Tried> SignInSilently();
    void OnManualAuthentication(engine::GameSignInStatus status);
    void ShowAchievementsUI();
    GameStatsRecordResult Record(const GameStatsEvent& event);
    GameStatsRecordResult Queue(const GameStatsEvent& event);
    void FlushPendingEvents();

    // Throws on a phone that has none.
    engine::GameServices& services = engine::GameServices::Required();
    std::vector<engine::PlayerEvent> pendingGameStatsEvents;
};

}  // namespace platform::game_center
