#pragma once

#include "platform/analytics/analytics_type.h"
#include "services/team/team_records.h"

namespace services::team {

enum class TeamLogAction {
    Join,
    Leave,
    Decline,
    Kick,
    Promote,
    Edit,
    Create,
    Chat,
    Ask_Lives,
    Help,
    Team_reward
};
constexpr std::string_view EnumNames(TeamLogAction) {
    return "Join, Leave, Decline, Kick, Promote, Edit, Create, Chat, Ask_Lives, Help, Team_reward";
}

// Tells analytics what the player does with his team. A failure doesn't reach the caller.
class TeamLogHelper {
public:
    using ANALYTICS_TYPE = platform::ANALYTICS_TYPE;

    static constexpr const char* TeamUserLogEvent = "User_Teamevent";
    static constexpr const char* TeamInfoFormat = "{0}/{1}/{2}/{3}";

    static void SendTeamLog(TeamLogAction action, const Team& team, const std::string& actionFrom = "",
                            ANALYTICS_TYPE analyticsType = ANALYTICS_TYPE::QUIVEL | ANALYTICS_TYPE::FIREBASE);
    static TextMap MakeTeamLogParams(TeamLogAction action, const Team& team, const std::string& lastLevel,
                                     const std::string& actionFrom);
};

}  // namespace services::team
