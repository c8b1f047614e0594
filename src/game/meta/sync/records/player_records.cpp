#include "game/meta/sync/records/player_records.h"

#include "engine/core/json/json_record.h"

namespace game {

void UserPlayData::Members(engine::JsonFields& fields) {
    fields("highestClearedLevelIndex", highestClearedLevelIndex);
    fields("highestAttemptedLevelIndex", highestAttemptedLevelIndex);
    fields("stars", stars, engine::JsonNulls::Omit);
}

bool UserPlayData::Equals(const UserPlayData& other) const {
    return EqualIn(other, {"highestClearedLevelIndex", "highestAttemptedLevelIndex"});
}

// Who has only tried a level has nothing to lose.
std::string UserPlayData::PlayedPart() const {
    return TextOf({"highestClearedLevelIndex"});
}

void UserMetaData::Members(engine::JsonFields& fields) {
    fields("lastVersion", lastVersion);
    fields("episodeIndex", episodeIndex);
    fields("taskIndex", taskIndex);
    fields("useCost", useCost);
    fields("hasShownMetaIconTutorial", hasShownMetaIconTutorial);
    fields("hasShownMetaTaskTutorial1", hasShownMetaTaskTutorial1);
    fields("hasShownMetaTaskTutorial2", hasShownMetaTaskTutorial2);
}

std::string UserMetaData::PlayedPart() const {
    return TextOf({"episodeIndex", "taskIndex", "useCost"});
}

void UserRateData::Members(engine::JsonFields& fields) {
    fields("hasRatedOrFeedback", hasRatedOrFeedback);
    fields("popUpShownDateTimeStamp", popUpShownDateTimeStamp);
}

// The popup comes by itself.
std::string UserRateData::PlayedPart() const {
    return TextOf({"hasRatedOrFeedback"});
}

void UserNameData::Members(engine::JsonFields& fields) {
    fields("userName", userName);
    fields("userTempName", userTempName);
}

// The team service tells it to each of his phones. That he has changed it counts in UserTeamData.
std::string UserNameData::PlayedPart() const {
    return "";
}

void UserTeamData::Members(engine::JsonFields& fields) {
    fields("hasShownTeamTutorial", hasShownTeamTutorial);
    fields("hasShownFirstTeamTutorial", hasShownFirstTeamTutorial);
    fields("hasChangedName", hasChangedName);
    fields("requestHeartTime", requestHeartTime);
}

bool UserTeamData::Equals(const UserTeamData& other) const {
    return EqualIn(other, {"hasShownTeamTutorial", "hasShownFirstTeamTutorial", "hasChangedName"});
}

// That teams are open is told by itself. The lesson with the first one brings a gift.
std::string UserTeamData::PlayedPart() const {
    return TextOf({"hasShownFirstTeamTutorial", "hasChangedName"});
}

}  // namespace game
