/*
 * Answers the competition client's questions about the race from constants and the ranking it
 * passes in, and keeps no state of its own.
 */
#include "game/social/race/service/vantrell_race_user.h"

#include "foundation/diagnostics/debugger.h"
#include "game/social/race/service/vantrell_race_helper.h"
#include "game/social/ranking/player_name.h"

#include <algorithm>

#include <fmt/format.h>

namespace game {

std::string VantrellRaceUser::Key() const {
    return VantrellRaceHelper::RaceKeyString;
}

std::string VantrellRaceUser::Name() const {
    return PlayerName::MyName();
}

// The tier is one more than the count of boundaries before the first above 10. With {5, 10, 20} it
// is 3, since a boundary of exactly 10 counts as reached; with none above, it is the size plus
// one.
int VantrellRaceUser::GetTier(const vantrell::RankingDocument& targetRanking) const {
    const auto& boundaries = targetRanking.tierClassificationInfo;
    foundation::Debugger::Assert(boundaries.has_value(), "VantrellRaceUser :: GetTier : Invalid Input");
    if (!boundaries) return 1;
    const auto firstAbove = std::ranges::find_if(
        *boundaries, [](int boundary) { return boundary > VantrellRaceHelper::GetHighestClearedLevel(); });
    return static_cast<int>(firstAbove - boundaries->begin()) + 1;
}

// Type and id must both match: season 7 needs the id glintberry-race-7.
bool VantrellRaceUser::IsTarget(const vantrell::RankingDocument& ranking) const {
    return ranking.rankingType == VantrellRaceDataHelper::RaceRankingType &&
           ranking.rankingId == fmt::format("{0}-{1}", Key(), ranking.seasonNumber);
}

std::shared_ptr<vantrell::VantrellItemData> VantrellRaceUser::CreateVantrellItemData(
    const std::string& name, const vantrell::LeaderboardValue* leaderboardValue, int rank) const {
    return VantrellRaceItemData::Create(name, leaderboardValue, rank);
}

}  // namespace game
