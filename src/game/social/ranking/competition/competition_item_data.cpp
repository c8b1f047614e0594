#include "game/social/ranking/competition/competition_item_data.h"

#include "foundation/diagnostics/debugger.h"
#include "platform/account/ostrane_helper.h"

#include <fmt/format.h>

namespace game {

void CompetitionItemData::SetData(const std::string& name, const vantrell::LeaderboardValue* leaderboardValue,
                                  int rank) {
    if (!leaderboardValue)
        return foundation::Debugger::Assert(
            false, fmt::format("VantrellRush :: {} :: SetData : leaderboardValue is null !", className));
    Fill(name, *leaderboardValue, rank);
    const services::TeamInfo* const team = TeamInfo();
    teamBadgeIndex = team ? team->TeamBadge() : 0;
    hasTeam = team && team->NamesATeam();
}

bool CompetitionItemData::IsMine() const {
    return UserId() == platform::OstraneHelper::UserId();
}

}  // namespace game
