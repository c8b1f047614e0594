/*
 * Compares the player's progress with a table of thresholds and reports each achievement reached
 * to Game Center as complete. A mark in the preferences, written only once the store has answered
 * with success, keeps a later clear from reporting it again.
 */
#include "game/meta/economy/analytics/game_center_achievement_reporter.h"

#include "foundation/diagnostics/guard.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "foundation/extensions/format.h"
#include "game/board/progress/player_info.h"
#include "platform/game_center/client.h"
#include "platform/utilities/prefs_util.h"

namespace game {
namespace {

struct LevelAchievement {
    int threshold;
    const char* key;
};

constexpr LevelAchievement Achievements[] = {
    {5, "achievementNovice"},  {10, "achievementBeginner"},    {15, "achievementApprentice"},
    {20, "achievementAdept"},  {25, "achievementSolver"},      {30, "achievementExpert"},
    {35, "achievementMaster"}, {40, "achievementGrandmaster"}, {45, "achievementGenius"},
    {50, "achievementLegend"},
};
constexpr double CompletedProgress = 100;
constexpr const char* ReportedPrefKeyFormat = "GC_ACH_REPORTED_{0}";

}  // namespace

void GameCenterAchievementReporter::ReportLevelClear() {
    // A failed reading gives -1, which reaches no threshold, so nothing is reported.
    const int count = GetClearedLevelCount();
    for (const auto& [threshold, key] : Achievements) {
        // With a count of 12 both 5 and 10 are tried, not just the newest, which gives a report
        // that failed earlier another chance.
        if (threshold <= count) Report(key);
    }
}

int GameCenterAchievementReporter::GetClearedLevelCount() {
    return foundation::Guard("GameCenterAchievementReporter.GetClearedLevelCount",
                             PlayerInfo::HighestClearedLevelIndex, -1);
}

void GameCenterAchievementReporter::Report(const std::string& key) {
    using foundation::Format;
    // For example "GC_ACH_REPORTED_achievementNovice".
    const std::string mark = Format(ReportedPrefKeyFormat, key);
    if (engine::Preferences::Current().GetInt(mark) == 1) return;
    platform::game_center::Client::ReportAchievementProgress(
        key, CompletedProgress, [key, mark](bool success) {
            foundation::QorviLogger::Log(
                Format("GameCenter achievement report: {0} / success: {1}", key, success));
            if (success) platform::PrefsUtil::SetAndSave(mark, 1);
        });
}

}  // namespace game
