#pragma once

#include "game/social/ranking/competition/competition_item_data.h"
#include "game/social/ranking/competition/competition_user.h"
#include "game/social/ranking/competition/event_competition.h"

namespace game {

namespace League {

class ExternalFunctionsDelegate final : public CompetitionDelegate,
                                        public foundation::Singleton<ExternalFunctionsDelegate> {
public:
    static constexpr const char* Key = "VantrellLeague";
    static constexpr const char* RankingType = "league";
    static constexpr const char* RewardSource = Key;

    static void Init();
    static void PlayButtonClickSound();
    // Everyone plays in the same tier.
    static int GetCurrentLevel() { return 99; }
};

}  // namespace League

class LeagueItemData final : public CompetitionItemData {
public:
    LeagueItemData() : CompetitionItemData("LeagueItemData") {}
    static auto Create(const std::string& name, const vantrell::LeaderboardValue* leaderboardValue,
                       int rank) {
        return CreateRow<LeagueItemData>(name, leaderboardValue, rank);
    }
};

// The levels of one tier, for a league that is divided by a list. Ours is divided by the ranking's
// boundaries.
struct TopLeagueLevelIndicesByTier {
    int tier = 0;
    std::vector<int> levelIndices;
};

class VantrellLeagueUser final : public CompetitionUser<League::ExternalFunctionsDelegate, LeagueItemData> {
public:
    // A boundary is the last level of its tier.
    int GetTier(const vantrell::RankingDocument& targetRanking) const override;
};

class VantrellLeagueHelper final : public EventCompetition<League::ExternalFunctionsDelegate> {
public:
    // One more point. The table, or none, comes through OnReceiveSubmitResponse.
    static void Submit();
    // The service says so, or the device's clock does before the service has been asked again.
    static bool HasEnded(const vantrell::VantrellMyData& myData);

private:
    static engine::Task<> SubmitInternal();
};

}  // namespace game
