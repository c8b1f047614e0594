#pragma once

#include "game/board/setup/tillward_where.h"
#include "game/social/ranking/competition/competition_item_data.h"
#include "game/social/ranking/competition/competition_user.h"
#include "game/social/ranking/competition/event_competition.h"

namespace game {

namespace Rush {

class ExternalFunctionsDelegate final : public CompetitionDelegate,
                                        public foundation::Singleton<ExternalFunctionsDelegate> {
public:
    static constexpr const char* Key = "VantrellRush";
    static constexpr const char* RankingType = "rush";
    static constexpr const char* RewardSource = TillwardWhere::DazeziDeda;

    static void Init();
    static void PlayButtonClickSound();
    // The one that the player is about to play.
    static int GetCurrentLevel();
    // There is one for those who have no team, too.
    static engine::SpriteRef GetTeamBadgeSprite(const CompetitionItemData& itemData);
};

}  // namespace Rush

// The player's own shows his name as it is now, which the service may not know yet.
class RushItemData final : public CompetitionItemData {
public:
    RushItemData() : CompetitionItemData("RushItemData") {}
    static auto Create(const std::string& name, const vantrell::LeaderboardValue* leaderboardValue,
                       int rank) {
        return CreateRow<RushItemData>(name, leaderboardValue, rank);
    }
    void SetData(const std::string& name, const vantrell::LeaderboardValue* leaderboardValue,
                 int rank) override;
};

class VantrellRushUser final : public CompetitionUser<Rush::ExternalFunctionsDelegate, RushItemData> {
public:
    // A boundary is the first level of the next tier.
    int GetTier(const vantrell::RankingDocument& targetRanking) const override;
};

class VantrellRushHelper final : public EventCompetition<Rush::ExternalFunctionsDelegate> {
public:
    static auto Submit() { return Client().Submit(User()); }
    static auto SubmitWithoutIncreaseScore() { return Client().SubmitWithoutIncreaseScore(User()); }
};

}  // namespace game
