#include "services/team/team_log_helper.h"

#include "engine/core/enum_names.h"
#include "platform/analytics/analytics_helper.h"
#include "platform/core/warn_on_failure.h"
#include "platform/profile/profile.h"

#include <fmt/format.h>

namespace services::team {

void TeamLogHelper::SendTeamLog(TeamLogAction action, const Team& team, const std::string& actionFrom,
                                ANALYTICS_TYPE analyticsType) {
    platform::WarnOnFailure("TeamLogHelper.SendTeamLog: ", [&] {
        platform::AnalyticsHelper::LogEvent(
            TeamUserLogEvent, analyticsType,
            MakeTeamLogParams(action, team, platform::Profile::LastStageName(), actionFrom));
    });
}

TextMap TeamLogHelper::MakeTeamLogParams(TeamLogAction action, const Team& team, const std::string& lastLevel,
                                         const std::string& actionFrom) {
    int64_t levels = 0;
    for (const auto& [userId, member] : team.Members)
        levels += member.Level;
    return {{"v1", engine::EnumName(action)},
            {"v2", team.Name},
            {"v3", team.UId},
            {"v4", fmt::format(TeamInfoFormat, team.CurrentMemberCount, levels, team.MinLevel,
                               team.IsClosed ? "Closed" : "Open")},
            {"v5", lastLevel},
            {"v6", actionFrom}};
}

}  // namespace services::team
