#include "game/social/race/service/vantrell_race_data.h"

#include "engine/core/parse_number.h"
#include "foundation/diagnostics/debugger.h"
#include "platform/account/ostrane_helper.h"

#include <algorithm>
#include <utility>

#include <fmt/format.h>

namespace game {

using foundation::Debugger;

namespace {

// Null when there is none.
engine::JsonValue EntryOf(const services::MetaData& metaData, const char* key) {
    return metaData && metaData->contains(key) ? metaData->at(key) : engine::JsonValue();
}

// Also one that is written as a text.
std::optional<int> WholeNumberIn(const engine::JsonValue& value) {
    return engine::ParseNumber<int>(value.IsText() ? value.AsText() : value.ToText());
}

}  // namespace

std::shared_ptr<VantrellRaceItemData> VantrellRaceItemData::Create(
    const std::string& name, const vantrell::LeaderboardValue* leaderboardValue, int rank) {
    const auto row = std::make_shared<VantrellRaceItemData>();
    row->SetData(name, leaderboardValue, rank);
    return row;
}

void VantrellRaceItemData::SetData(const std::string& newName,
                                   const vantrell::LeaderboardValue* leaderboardValue, int newRank) {
    Debugger::Verbose(fmt::format("VantrellRaceItemData :: SetData({}, {}, {})", newName,
                                  leaderboardValue ? leaderboardValue->userId : "", newRank));
    Debugger::Assert(leaderboardValue, "VantrellRaceItemData :: SetData : leaderboardValue is null");
    if (leaderboardValue) Fill(newName, *leaderboardValue, newRank);
    laneNumber = WholeNumberIn(EntryOf(MetaData(), "laneNumber")).value_or(laneNumber);
    isMe = VantrellRaceDataHelper::IsMyItemData(this);
    Debugger::Verbose("VantrellRaceItemData :: SetData : this:" + ToString());
}

std::string VantrellRaceItemData::ToString() const {
    const auto flag = [](bool isSet) { return isSet ? "True" : "False"; };
    return fmt::format(
        "VantrellRaceItemData[laneNumber: {0}, userId:{1}, name:{2}, score:{3}, rank:{4}, isMe:{5}, "
        "hasTeam:{6}, teamId:{7}, teamName:{8}, teamBadge:{9}]",
        laneNumber, UserId(), Name(), Score(), Rank(), flag(isMe), flag(HasTeam()), TeamId(), TeamName(),
        TeamBadgeIndex());
}

std::optional<std::string> VantrellRaceDataHelper::UserId() {
    return platform::OstraneHelper::UserId();
}

bool VantrellRaceDataHelper::IsValidLeaderBoard(const vantrell::SharedLeaderboard& table) {
    return table && !table->itemDatas.empty();
}

LeaderBoardState VantrellRaceDataHelper::GetLeaderBoardState(const vantrell::SharedLeaderboard& table) {
    if (!IsValidLeaderBoard(table)) return LeaderBoardState::NotJoined;
    return IsRaceOver(table) ? LeaderBoardState::Finished : LeaderBoardState::Progressing;
}

bool VantrellRaceDataHelper::IsRewardWaiting(const VantrellRaceData& data) {
    const auto& claim = data.receiveRewardResult;
    return claim && claim->result == vantrell::ReceiveRewardResultType::Success &&
           HasReward(claim->rewardInfo);
}

bool VantrellRaceDataHelper::IsMyItemData(const vantrell::VantrellItemData* row) {
    return row && row->UserId() == UserId();
}

SharedRacer VantrellRaceDataHelper::GetMyItemData(
    const std::vector<std::shared_ptr<vantrell::VantrellItemData>>& rows) {
    const auto mine = std::ranges::find_if(rows, [](const auto& row) { return IsMyItemData(row.get()); });
    return mine == rows.end() ? nullptr : std::dynamic_pointer_cast<VantrellRaceItemData>(*mine);
}

SharedRacer VantrellRaceDataHelper::GetMyItemData(const vantrell::SharedLeaderboard& table) {
    return table ? GetMyItemData(table->itemDatas) : nullptr;
}

std::vector<SharedRacer> VantrellRaceDataHelper::RacersOf(const vantrell::SharedLeaderboard& table) {
    std::vector<SharedRacer> racers;
    if (!table) return racers;
    for (const auto& row : table->itemDatas) {
        if (auto racer = std::dynamic_pointer_cast<VantrellRaceItemData>(row))
            racers.push_back(std::move(racer));
    }
    return racers;
}

int VantrellRaceDataHelper::GetMaxScore(const vantrell::RankingDocument& document) {
    const engine::JsonValue goal = EntryOf(document.metaData, MaxScoreKey);
    if (goal.Kind() != engine::JsonKind::Integer) return DefaultMaxScore;
    if (goal.AsInteger() > 0 && std::in_range<int>(goal.AsInteger()))
        return static_cast<int>(goal.AsInteger());
    Debugger::Warning(
        fmt::format("The race {} has the goal {}, which can't be run", document.rankingId, goal.AsInteger()));
    return DefaultMaxScore;
}

int VantrellRaceDataHelper::GetMinimumScoreToRequireReward(const vantrell::RankingDocument& document,
                                                           const vantrell::IVantrellUser& user) {
    const std::string tier = std::to_string(user.GetTier(document));
    return WholeNumberIn(EntryOf(document.metaData, MinimumScoreToClaimRewardKey)[tier])
        .value_or(DefaultMaxScore);
}

std::optional<vantrell::Reward> VantrellRaceDataHelper::RewardOfRank(const SharedSeason& document, int rank) {
    const std::string key = std::to_string(rank);
    if (!document || !document->rewardInfo || !document->rewardInfo->contains(key)) return std::nullopt;
    return document->rewardInfo->at(key);
}

std::optional<vantrell::Reward> VantrellRaceDataHelper::GetMyReceivableReward(
    const SharedRaceData& data, const vantrell::IVantrellUser* user) {
    Debugger::Assert(IsValidRaceData(data), "VantrellRaceDataHelper Invalid vantrellRaceData");
    if (!data || !IsValidRankingDocument(data->rankingDocument)) return std::nullopt;
    if (!user) {
        Debugger::Warning("VantrellRaceDataHelper :: GetMyReceivableReward : user is null");
        return std::nullopt;
    }
    const SharedRacer me = GetMyItemData(data->leaderboardData);
    if (!me) {
        Debugger::Warning("VantrellRaceDataHelper :: GetMyReceivableReward : myItemData is null");
        return std::nullopt;
    }
    if (me->Score() < GetMinimumScoreToRequireReward(*data->rankingDocument, *user)) return std::nullopt;
    return RewardOfRank(data->rankingDocument, me->Rank());
}

std::string VantrellRaceDataHelper::RankToString(int rank) {
    constexpr const char* firstRanks[] = {"", "1st", "2nd", "3rd"};
    return rank >= 0 && rank <= 3 ? firstRanks[rank] : fmt::format("{0}th", rank);
}

}  // namespace game
