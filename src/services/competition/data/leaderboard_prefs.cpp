#include "services/competition/data/leaderboard_prefs.h"

#include "engine/core/preferences.h"
#include "platform/http/json_validator.h"
#include "platform/utilities/prefs_util.h"

namespace services::vantrell {

SharedLeaderboard LeaderboardPrefs::Get(const std::string& key) {
    if (!leaderboardDatas.contains(key)) leaderboardDatas[key] = LoadFromPrefs(key);
    return leaderboardDatas[key];
}

void LeaderboardPrefs::Set(const std::string& key, SharedLeaderboard leaderboardData) {
    const auto held = leaderboardDatas.find(key);
    if (held != leaderboardDatas.end() && held->second == leaderboardData) return;
    SaveToPrefs(key, leaderboardData);
    leaderboardDatas[key] = std::move(leaderboardData);
}

std::string LeaderboardPrefs::SaveKeyBase() const {
    return "LeaderboardDataStorage_" + platform::EnvironmentsString::From(environment);
}

SharedLeaderboard LeaderboardPrefs::LoadFromPrefs(const std::string& key) const {
    const std::string text = engine::Preferences::Current().GetString(CreateSaveKey(key));
    if (!platform::JsonValidator::Validate(text)) return nullptr;
    return JsonConverter::Deserialize<SharedLeaderboard>(text).value_or(nullptr);
}

void LeaderboardPrefs::SaveToPrefs(const std::string& key, const SharedLeaderboard& leaderboardData) const {
    platform::PrefsUtil::SetAndSave(CreateSaveKey(key), engine::ToJsonText(leaderboardData));
}

}  // namespace services::vantrell
