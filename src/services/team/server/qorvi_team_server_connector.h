/*
 * Declares the calls that each post one request to the team service and give a task with the
 * outcome. The access token is passed separately from the request because it also goes into the
 * headers, even for requests that have no token field. All methods are static, and no state is
 * declared here.
 */
#pragma once

#include "engine/core/tasks/task.h"
#include "services/team/db_result.h"
#include "services/team/server/requests.h"
#include "services/team/server/responses.h"

namespace services::team {

// The client of the team service, for TeamDBController. No operation fails: a refusal is the code of its
// reason, and whatever else goes wrong is UnknownError.
class QorviTeamServerConnector {
public:
    // Answer<Team> carries a team or an error code, Answer<> just the code.
    template <typename... T>
    using Answer = engine::Task<DBResult<T...>>;
    using Secret = engine::Secret;

    // maxCount isn't sent; it cuts the list after the reply has come.
    static Answer<TeamList> GetTeamListAsync(Secret accessToken, TeamListRequest request, int maxCount);
    static Answer<TeamId> CreateTeamAsync(Secret accessToken, TeamCreateRequest request);
    static Answer<> UpdateTeamAsync(Secret accessToken, TeamUpdateRequest request);
    // Fills in Members and takes the member limit from the reply.
    static Answer<Team> GetTeamInfoAsync(Secret accessToken, TeamReadInfoRequest request);
    // Without its members.
    static Answer<Team> GetTeamByUIdAsync(Secret accessToken, GetTeamByUIdRequest request);
    static Answer<> ChangeLeaderAsync(Secret accessToken, TeamChangeLeaderRequest request);

    static Answer<> CreateTeamMemberAsync(Secret accessToken, TeamMemberCreateRequest request);
    static Answer<> UpdateTeamMemberScoreAsync(Secret accessToken, TeamMemberScoreUpdateRequest request);
    static Answer<> UpdateTeamMemberRankAsync(Secret accessToken, TeamMemberRankUpdateRequest request);
    static Answer<> UpdateTeamMemberMetaDataAsync(Secret accessToken,
                                                  TeamMemberMetaDataUpdateRequest request);
    // newLeaderName is empty when the reply names nobody.
    static Answer<TeamMemberDeleteResponse> DeleteTeamMemberAsync(Secret accessToken,
                                                                  TeamMemberDeleteRequest request);
    // The request has no fields, hence the default.
    static Answer<TeamMember> GetMyTeamMemberInfoAsync(Secret accessToken,
                                                       MyTeamMemberReadRequest request = {});
    static Answer<> RefuseJoinAsync(Secret accessToken, RefuseJoinRequest request);
};

}  // namespace services::team
