/*
 * Reads the achievement list from a JSON resource into a map keyed by the lower-case key. Load
 * fills the map through Add, which drops blank and repeated keys, and TryGetAchievement looks keys
 * up in the same lower-case form.
 */
#include "platform/game_center/game_center_settings.h"

#include "engine/core/encoding/utf8.h"
#include "engine/core/json/json_record.h"
#include "engine/core/resources.h"
#include "platform/game_center/attempt.h"

namespace platform::game_center {
namespace {

struct SettingsAsset {
    std::vector<std::optional<GameCenterAchievementSettings>> achievements;

    void Fields(engine::JsonFields& fields) { fields("achievements", achievements); }
};

}  // namespace

void GameCenterAchievementSettings::Fields(engine::JsonFields& fields) {
    fields("key", key);
    fields("googlePlayId", googlePlayId);
    fields("appleGameCenterId", appleGameCenterId);
}

std::optional<GameCenterSettings> GameCenterSettings::Load() {
    std::optional<GameCenterSettings> settings;
    Attempt("Game Center settings load", [&] {
        const std::optional<std::string> text = engine::Resources::LoadText(ResourcePath);
        if (!text) return;
        const auto asset = engine::FromJsonText<SettingsAsset>(*text);
        // The result gets its value only after the parse, so a missing or damaged asset gives
        // none, while a list without entries gives settings that are empty.
        settings.emplace();
        for (const auto& achievement : asset.achievements) {
            if (achievement) settings->Add(*achievement);
        }
    });
    return settings;
}

const GameCenterAchievementSettings* GameCenterSettings::TryGetAchievement(const std::string& key) const {
    // A key stored as "FirstWin" is found by "firstwin" or "FIRSTWIN", since Add lowers it in the
    // same way.
    const auto found = achievementMap.find(engine::ToLower(key));
    return found == achievementMap.end() ? nullptr : &found->second;
}

void GameCenterSettings::Add(const GameCenterAchievementSettings& achievement) {
    // Trimming serves only this test: a key with spaces around it is stored with them and found
    // only with them.
    if (engine::Trim(achievement.key).empty()) return;
    if (!achievementMap.emplace(engine::ToLower(achievement.key), achievement).second)
        foundation::QorviLogger::LogWarning("Duplicate Game Center achievement key ignored: " +
                                            achievement.key);
}

}  // namespace platform::game_center
