/*
 * Passes the game's calls on to one service, which is picked when the shared state is first
 * touched: Google Play Games for the Google store, a mock otherwise. An achievement report is
 * checked for its range and its key is turned into the store's id before the service sees it.
 * Statistics need a second interface, which the mock doesn't have; the answer is then
 * UnsupportedPlatform.
 */
#include "platform/game_center/client.h"

#include "engine/core/encoding/utf8.h"
#include "foundation/diagnostics/singleton.h"
#include "platform/configuration/application_util.h"
#include "platform/game_center/attempt.h"
#include "platform/game_center/game_center_settings.h"
#include "platform/game_center/google_play_game_center.h"

#include <memory>

#include <fmt/format.h>

namespace platform::game_center {
namespace {

using foundation::QorviLogger;

struct ClientState : foundation::Singleton<ClientState> {
    ClientState() {
        // The member initializers below run before this body, so the mock is already in place. If
        // making the Google service throws, the assignment never happens and the mock stays.
        Attempt("Game Center initialization", [this] {
            if (ApplicationUtil::IsGoogleStore()) instance = std::make_unique<GooglePlayGameCenter>();
        });
    }

    std::optional<GameCenterSettings> settings = GameCenterSettings::Load();
    std::unique_ptr<IGameCenter> instance = std::make_unique<MockGameCenter>();
};

IGameCenter& CurrentGameCenter() {
    return *ClientState::Instance().instance;
}

IGameStats* CurrentGameStats() {
    auto* const stats = dynamic_cast<IGameStats*>(&CurrentGameCenter());
    if (!stats) QorviLogger::Log("Game Stats is not supported on the current platform or store.");
    return stats;
}

// Gives the store's id for the game's key, or nothing after a warning that tells which step
// failed: no settings, no such key, or a blank id.
std::optional<std::string> ResolveAchievementId(const std::string& key) {
    std::optional<GameCenterSettings>& settings = ClientState::Instance().settings;
    // Settings that couldn't be loaded before are tried again on each report; once loaded they are
    // kept.
    if (!settings) settings = GameCenterSettings::Load();
    if (!settings) {
        QorviLogger::LogWarning(
            fmt::format("Game Center settings not found: {}", GameCenterSettings::ResourcePath));
    } else if (const auto* const achievement = settings->TryGetAchievement(key); !achievement) {
        QorviLogger::LogWarning("Game Center achievement key not found: " + key);
    } else if (engine::Trim(achievement->googlePlayId).empty()) {
        QorviLogger::LogWarning("Game Center platform achievement ID is empty: " + key);
    } else {
        return achievement->googlePlayId;
    }
    return std::nullopt;
}

}  // namespace

void Client::Authenticate() {
    CurrentGameCenter().Authenticate();
}

void Client::ReportAchievementProgress(const std::string& key, double progress,
                                       AchievementCallback callback) {
    // Written as a negated range so that NaN, which fails both comparisons, is refused as well. 0
    // and 100 pass, 100.5 doesn't.
    if (!(progress >= 0 && progress <= 100)) {
        QorviLogger::Log(fmt::format("Game Center achievement progress is invalid: {}", progress));
        return Complete("Game Center", callback, false);
    }
    // The mock gets the bare key, so a store without game services needs no settings and draws no
    // warnings about them.
    const bool isMock = dynamic_cast<MockGameCenter*>(&CurrentGameCenter());
    const std::optional<std::string> id = isMock ? key : ResolveAchievementId(key);
    if (!id) return Complete("Game Center", callback, false);
    CurrentGameCenter().ReportAchievementProgress(*id, progress, std::move(callback));
}

void Client::ShowAchievements() {
    CurrentGameCenter().ShowAchievements();
}

GameStatsRecordResult Client::RecordGameStatsEvent(const std::optional<GameStatsEvent>& event) {
    if (!event) QorviLogger::LogWarning("Game Stats event is null.");
    // An empty event is what Build returns after a broken limit, so a failed builder chain can be
    // passed straight in.
    if (!event || !event->Validate()) return GameStatsRecordResult::InvalidEvent;
    IGameStats* const stats = CurrentGameStats();
    return stats ? stats->RecordGameStatsEvent(*event) : GameStatsRecordResult::UnsupportedPlatform;
}

GameStatsRecordResult Client::RecordGameStatsProgress(int64_t currentProgress) {
    IGameStats* const stats = CurrentGameStats();
    return stats ? stats->RecordGameStatsProgress(currentProgress)
                 : GameStatsRecordResult::UnsupportedPlatform;
}

}  // namespace platform::game_center
