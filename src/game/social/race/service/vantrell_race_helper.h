#pragma once

#include "engine/core/listeners.h"
#include "engine/core/tasks/cancellation.h"
#include "engine/core/tasks/task.h"
#include "engine/graphics/sprite.h"
#include "game/social/race/service/vantrell_race_data.h"
#include "game/social/ranking/competition/round_reward.h"
#include "services/competition/data/vantrell_my_data.h"
#include "ui/effects/click_sound.h"

namespace game {

// Forced: not the client's copy, which may be half a minute old.
enum class RaceFetch { Cached, Forced };

// The race's door to the competition client. No operation fails: it gives nothing instead. A token, like
// dropping the task, ends the wait but not the call.
class VantrellRaceHelper {
public:
    using Token = engine::CancellationToken;

    static constexpr const char* RaceKeyString = "glintberry-race";
    static constexpr const char* CachedRankingKeyString = "VantrellRaceHelper_CachedRanking_{0}";

    static const vantrell::IVantrellUser* User();
    // With each result of GetVantrellRaceDataAsync, whoever asked for it.
    static engine::Listeners<const SharedRaceData&>& OnVantrellRaceDataCalled();

    // Of the last season that was fetched in this run.
    static int MaxScore();
    // The last that was fetched, in this run or an earlier one.
    static SharedSeason CachedRankingDocument();
    // The service has answered, and lists no race. Never while the player sits at one.
    static bool IsSeasonGone();
    // What the service has said of the season, at the trusted time: it may have run out since.
    static bool IsSeasonOpen();
    // The last that was fetched, for as long as the player sits at it.
    static vantrell::SharedLeaderboard CachedLeaderboardData();
    static vantrell::SharedMyData GetMyData();
    static void RemoveCache();

    static engine::Task<vantrell::SharedMyData> GetMyDataAsync(Token token = {});
    static engine::Task<SharedSeason> GetRankingDocumentAsync(Token token = {});
    // Waits for the joins, submissions and confirmations that are under way.
    static engine::Task<vantrell::SharedLeaderboard> GetLeaderboardDataAsync(RaceFetch fetch,
                                                                             Token token = {});
    static engine::Task<std::optional<vantrell::RewardTable>> GetRewardsInfoAsync(Token token = {});
    // Season and table together. For a finished table it claims, each time. Never none.
    static engine::Task<SharedRaceData> GetVantrellRaceDataAsync(RaceFetch fetch, Token token = {});

    // FailUnknownResultCase when it was cancelled.
    static engine::Task<vantrell::JoinResultType> JoinAsync(Token token = {});
    static engine::Task<vantrell::SharedLeaderboard> SubmitAsync(Token token = {});
    static engine::Task<vantrell::SharedLeaderboard> SubmitWithoutIncreaseScore();
    static engine::Task<std::optional<vantrell::ReceiveRewardResult>> ReceiveRewardAsync(Token token = {});
    // Gives up the finished table, and starts a fetch.
    static engine::Task<bool> ConfirmAsync(Token token = {});

    // A reward's id is one of the service's four, or that of an item of the wallet.
    static engine::SpriteRef GetRewardSprite(const std::string& rewardId);
    // False when nothing of it could be given.
    static bool GainRewardItem(const vantrell::Reward& rewards);
    static RoundReward Reward();
    // Claims those rewards, and gives up the finished table.
    static engine::Task<bool> CloseTable(std::vector<RewardInfo> rewards,
                                         std::function<void()> alsoStore = {});
    // Grants them in place of what is owed. False also when nothing is.
    static bool GainOwedItems(const vantrell::Reward& rewards);

    // For the tier: all players race in the same one.
    static constexpr int GetHighestClearedLevel() { return 10; }
    // For what is tapped without being a button: buttons click by themselves.
    static void PlayButtonSound() { ui::PlayClick(); }
};

}  // namespace game
