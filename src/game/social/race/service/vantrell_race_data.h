#pragma once

#include "services/competition/data/results.h"
#include "services/competition/vantrell_user.h"

#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace game {

namespace vantrell = services::vantrell;

using SharedSeason = std::shared_ptr<const vantrell::RankingDocument>;

// What one fetch has brought. Each part is none when it failed, or when there is no such thing.
struct VantrellRaceData {
    void ChangeRankingDocument(SharedSeason document) { rankingDocument = std::move(document); }

    SharedSeason rankingDocument;
    vantrell::SharedLeaderboard leaderboardData;
    // Only for a finished table.
    std::optional<vantrell::ReceiveRewardResult> receiveRewardResult;
};

using SharedRaceData = std::shared_ptr<const VantrellRaceData>;

enum class LeaderBoardState { NotJoined, Progressing, Finished };

// One racer of a table.
class VantrellRaceItemData final : public vantrell::VantrellItemData {
public:
    static std::shared_ptr<VantrellRaceItemData> Create(const std::string& name,
                                                        const vantrell::LeaderboardValue* leaderboardValue,
                                                        int rank);
    void SetData(const std::string& name, const vantrell::LeaderboardValue* leaderboardValue,
                 int rank) override;

    const services::TeamInfo* TeamInfo() const override { return TeamInMetaData(); }
    const platform::common_db::CommonDBData* Common() const override { return nullptr; }
    std::string TeamId() const { return TeamInfo() ? TeamInfo()->teamId : ""; }
    std::string TeamName() const { return TeamInfo() ? TeamInfo()->teamName : ""; }
    int TeamBadgeIndex() const { return TeamInfo() ? std::max(0, TeamInfo()->TeamBadge()) : 0; }
    bool HasTeam() const { return !TeamId().empty(); }
    bool IsMe() const { return isMe; }
    // From 1; 0 when the service names none.
    int LaneNumber() const { return laneNumber; }
    std::string ToString() const;

private:
    bool isMe = false;
    int laneNumber = 0;
};

using SharedRacer = std::shared_ptr<const VantrellRaceItemData>;

// What the records of a race mean.
class VantrellRaceDataHelper {
public:
    static constexpr const char* MinimumScoreToClaimRewardKey = "minimumLevelToClaimReward";
    static constexpr const char* MaxScoreKey = "goal";
    static constexpr const char* RaceRankingType = "race";
    static constexpr int DefaultMaxScore = 15;

    static std::optional<std::string> UserId();

    static bool IsValidRaceData(const SharedRaceData& data) { return data != nullptr; }
    static bool IsValidRankingDocument(const SharedSeason& document) { return document != nullptr; }
    static bool IsJoinAble(const SharedSeason& document) { return document && document->isJoinable; }
    static bool IsValidLeaderBoard(const vantrell::SharedLeaderboard& table);
    static bool IsRaceOver(const vantrell::SharedLeaderboard& table) { return table && table->isOver; }
    static LeaderBoardState GetLeaderBoardState(const vantrell::SharedLeaderboard& table);
    static bool IsValidRewardResult(const std::optional<vantrell::ReceiveRewardResult>& result) {
        return result.has_value();
    }
    static bool HasReward(const std::optional<vantrell::Reward>& reward) {
        return reward && !reward->empty();
    }
    // The claim of a finished table has succeeded, and names something.
    static bool IsRewardWaiting(const VantrellRaceData& data);

    static bool IsMyItemData(const vantrell::VantrellItemData* row);
    static SharedRacer GetMyItemData(const std::vector<std::shared_ptr<vantrell::VantrellItemData>>& rows);
    static SharedRacer GetMyItemData(const vantrell::SharedLeaderboard& table);
    // In the table's order; none without a table.
    static std::vector<SharedRacer> RacersOf(const vantrell::SharedLeaderboard& table);

    // At least 1.
    static int GetMaxScore(const vantrell::RankingDocument& document);
    static int GetMinimumScoreToRequireReward(const vantrell::RankingDocument& document,
                                              const vantrell::IVantrellUser& user);
    // What the season gives for that place, whatever the score.
    static std::optional<vantrell::Reward> RewardOfRank(const SharedSeason& document, int rank);
    static std::optional<vantrell::Reward> GetMyReceivableReward(const SharedRaceData& data,
                                                                 const vantrell::IVantrellUser* user);
    // "2nd"; empty for 0.
    static std::string RankToString(int rank);
};

}  // namespace game
