#include "game/meta/sync/converters/player_converters.h"

#include "foundation/settings/prefs.h"
#include "game/board/progress/level_counts.h"
#include "game/board/progress/player_info.h"
#include "game/meta/home/episodes/meta_manager.h"
#include "game/meta/home/progress/rate_data.h"
#include "game/social/ranking/player_name.h"
#include "game/social/team/troupel_manager.h"

namespace game {
namespace {

constexpr const char* userNameKey = "QorviTroupel_UserName_Key";

// Not through the cache, which the names' owners write past.
std::optional<std::string> StoredName(const char* key) {
    const std::string name = foundation::StringPrefs(key).Get();
    return name.empty() ? std::nullopt : std::optional(name);
}

void StoreName(const char* key, const std::optional<std::string>& name) {
    if (name && !name->empty()) foundation::StringPrefs(key).Set(*name);
}

}  // namespace

void UserPlayDataConverter::Read(UserPlayData& record) const {
    record.highestClearedLevelIndex = PlayerInfo::HighestClearedLevelIndex();
    record.highestAttemptedLevelIndex = PlayerInfo::HighestAttemptedLevelIndex();
    record.stars = StarCount::ToDigits();
}

void UserPlayDataConverter::Write(const UserPlayData& record) {
    PlayerInfo::SetHighestClearedLevelIndex(record.highestClearedLevelIndex);
    PlayerInfo::SetHighestAttemptedLevelIndex(record.highestAttemptedLevelIndex);
    if (record.stars) StarCount::SetFromDigits(*record.stars);
}

void UserMetaDataConverter::Read(UserMetaData& record) const {
    const MetaManager& meta = MetaManager::Instance();
    record.lastVersion = meta.LastVersion();
    record.episodeIndex = meta.EpisodeIndex();
    record.taskIndex = meta.TaskIndex();
    record.useCost = meta.UseCost();
    record.hasShownMetaIconTutorial = meta.HasShownMetaIconTutorial();
    record.hasShownMetaTaskTutorial1 = meta.HasShownMetaTaskTutorial1();
    record.hasShownMetaTaskTutorial2 = meta.HasShownMetaTaskTutorial2();
}

void UserMetaDataConverter::Write(const UserMetaData& record) {
    MetaManager& meta = MetaManager::Instance();
    meta.SetLastVersion(record.lastVersion);
    meta.SetEpisodeIndex(record.episodeIndex);
    meta.SetTaskIndex(record.taskIndex);
    meta.SetUseCost(record.useCost);
    meta.SetHasShownMetaIconTutorial(record.hasShownMetaIconTutorial);
    meta.SetHasShownMetaTaskTutorial1(record.hasShownMetaTaskTutorial1);
    meta.SetHasShownMetaTaskTutorial2(record.hasShownMetaTaskTutorial2);
    meta.OnRestored();
}

void UserRateDataConverter::Read(UserRateData& record) const {
    record.hasRatedOrFeedback = RateData::DidRateOrFeedback();
    record.popUpShownDateTimeStamp = RateData::ShownPopupDate();
}

void UserRateDataConverter::Write(const UserRateData& record) {
    RateData::SetDidRateOrFeedback(record.hasRatedOrFeedback);
    if (record.popUpShownDateTimeStamp) RateData::SetShownPopupDate(record.popUpShownDateTimeStamp.Time());
}

void UserTeamDataConverter::Read(UserTeamData& record) const {
    record.hasShownTeamTutorial = TroupelManager::HasShownTeamTutorial();
    record.hasShownFirstTeamTutorial = TroupelManager::HasShownFirstTeamTutorialKey();
    record.hasChangedName = TroupelManager::HasChangeName();
    record.requestHeartTime = TroupelManager::RequestHeartTime().ToUtc();
}

void UserTeamDataConverter::Write(const UserTeamData& record) {
    TroupelManager::SetHasShownTeamTutorial(record.hasShownTeamTutorial);
    TroupelManager::SetHasShownFirstTeamTutorialKey(record.hasShownFirstTeamTutorial);
    TroupelManager::SetHasChangeName(record.hasChangedName);
    if (record.requestHeartTime)
        TroupelManager::SetRequestHeartTime(engine::Moment::FromUtc(record.requestHeartTime.Time()));
}

void UserNameDataConverter::Read(UserNameData& record) const {
    record.userName = StoredName(userNameKey);
    record.userTempName = StoredName(PlayerName::TempNameKey);
}

void UserNameDataConverter::Write(const UserNameData& record) {
    StoreName(userNameKey, record.userName);
    StoreName(PlayerName::TempNameKey, record.userTempName);
}

}  // namespace game
