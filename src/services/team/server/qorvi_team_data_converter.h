#pragma once

#include "services/team/server/requests.h"
#include "services/team/server/responses.h"

namespace services::team {

// Between the team service's words and records and ours. A team or a member that makes no sense becomes the
// empty one, with a warning.
class QorviTeamDataConverter {
public:
    static constexpr const char* TeamTypeOpen = "Open";
    static constexpr const char* TeamTypeClosed = "Private";
    static constexpr const char* RankLeaderType = "Leader";
    static constexpr const char* RankCoLeaderType = "Co-Leader";
    static constexpr const char* RankMemberType = "Member";
    static constexpr const char* RankAwaitingType = "Awaiting";
    static constexpr const char* LeaveDeleteType = "Leave";
    static constexpr const char* KickDeleteType = "Kick";

    static std::string GetTeamTypeString(bool isClosed) { return isClosed ? TeamTypeClosed : TeamTypeOpen; }
    static std::string GetDeleteTypeString(Removal removal) {
        return removal == Removal::Kick ? KickDeleteType : LeaveDeleteType;
    }
    static MemberRank ConvertRankStringToMemberRank(std::string_view rankString);
    static std::string ConvertMemberRankToRankString(MemberRank rank);

    static TeamMember ConvertTeamMemberDataToTeamMember(const TeamMemberData& memberData);
    static Team ConvertTeamDataToTeam(const TeamData& teamData);
    // At least one, if there are any.
    static TeamList ConvertTeamListResponseToTeamList(const TeamListResponse& response, int maxCount);
    static Team ConvertTeamInfoResponseToTeam(const TeamReadInfoResponse& response);
};

}  // namespace services::team
