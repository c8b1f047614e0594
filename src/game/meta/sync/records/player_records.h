#pragma once

#include "game/meta/sync/records/base_user_data.h"

#include <optional>
#include <string>

namespace game {

struct UserPlayData final : BaseUserData<UserPlayData> {
    static constexpr const char* Kind = SyncKeys::PlayDataKey;

    // The stars come with the levels.
    bool Equals(const UserPlayData& other) const override;
    std::string PlayedPart() const override;
    void Members(engine::JsonFields& fields) override;

    int highestClearedLevelIndex = 0;
    int highestAttemptedLevelIndex = 0;
    std::optional<std::string> stars;  // a digit for each cleared level; older copies don't say
};

// The home's episodes.
struct UserMetaData final : BaseUserData<UserMetaData> {
    static constexpr const char* Kind = SyncKeys::MetaDataKey;

    std::string PlayedPart() const override;
    void Members(engine::JsonFields& fields) override;

    int lastVersion = 0;
    int episodeIndex = 0;
    int taskIndex = 0;
    int useCost = 0;  // the stars that went into tasks
    bool hasShownMetaIconTutorial = false;
    bool hasShownMetaTaskTutorial1 = false;
    bool hasShownMetaTaskTutorial2 = false;
};

struct UserRateData final : BaseUserData<UserRateData> {
    static constexpr const char* Kind = SyncKeys::RateDataKey;

    std::string PlayedPart() const override;
    void Members(engine::JsonFields& fields) override;

    bool hasRatedOrFeedback = false;
    TimeStamp popUpShownDateTimeStamp;
};

struct UserNameData final : BaseUserData<UserNameData> {
    static constexpr const char* Kind = SyncKeys::NameDataKey;

    void Members(engine::JsonFields& fields) override;
    std::string PlayedPart() const override;

    std::optional<std::string> userName;
    std::optional<std::string> userTempName;  // made up for a player who has chosen none
};

struct UserTeamData final : BaseUserData<UserTeamData> {
    static constexpr const char* Kind = SyncKeys::TeamDataKey;

    // The timer doesn't count.
    bool Equals(const UserTeamData& other) const override;
    std::string PlayedPart() const override;
    void Members(engine::JsonFields& fields) override;

    bool hasShownTeamTutorial = false;
    bool hasShownFirstTeamTutorial = false;
    bool hasChangedName = false;
    TimeStamp requestHeartTime;  // when he may ask his team for lives again
};

}  // namespace game
