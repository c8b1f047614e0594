#pragma once

#include "services/team/db_result.h"

#include <string_view>
#include <utility>
#include <vector>

namespace services::team {

// One operation of the team service. Each spells its reasons in its own way.
struct Endpoint {
    // UnknownError for a reason that it doesn't list.
    DBErrorCode CodeOf(std::string_view reason) const;

    std::string_view operation;
    std::string_view path;
    std::vector<std::pair<std::string_view, DBErrorCode>> reasons;
};

namespace endpoints {

extern const Endpoint TeamListURL, TeamCreateURL, TeamUpdateURL, TeamReadInfoURL, TeamGetTeamByUIdURL,
    TeamChangeLeaderURL, TeamMemberCreateURL, TeamMemberScoreUpdateURL, TeamMemberRankUpdateURL,
    TeamMemberMetaDataUpdateURL, TeamMemberDeleteURL, TeamMemberReadInfoURL, TeamMemberRefuseJoinURL;

}  // namespace endpoints
}  // namespace services::team
