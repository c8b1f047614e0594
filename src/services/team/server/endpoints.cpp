#include "services/team/server/endpoints.h"

namespace services::team {

DBErrorCode Endpoint::CodeOf(std::string_view reason) const {
    for (const auto& [text, code] : reasons) {
        if (text == reason) return code;
    }
    return DBErrorCode::UnknownError;
}

namespace endpoints {

using enum DBErrorCode;

const Endpoint TeamListURL{"GetTeamListAsync", "/teams/list", {{"Invalid input", InvalidInput}}};

const Endpoint TeamCreateURL{"CreateTeamAsync",
                             "/teams/create",
                             {{"Invalid input", InvalidInput},
                              {"Error Some teams have already joined", AlreadyHasJoinedTeam},
                              {"Error in Create New Team", ServerError}}};

const Endpoint TeamUpdateURL{"UpdateTeamAsync",
                             "/teams/update",
                             {{"invalid input", InvalidInput},
                              {"user not found", NotExistUserID},
                              {"not authorized", NoAuthority},
                              {"team id not matched", NotExistTeamID},
                              {"Error updateTeam", ServerError}}};

const Endpoint TeamReadInfoURL{
    "GetTeamInfoAsync", "/teams/read", {{"Invalid input", InvalidInput}, {"Team Not Found", NotExistTeamID}}};

const Endpoint TeamGetTeamByUIdURL{"GetTeamByUIdAsync",
                                   "/teams/getTeamByUId",
                                   {{"Invalid input", InvalidInput},
                                    {"firebase team not found", FirebaseTeamNotFound},
                                    {"user in team", AlreadyHasJoinedTeam}}};

const Endpoint TeamChangeLeaderURL{"ChangeLeaderAsync",
                                   "/teams/changeLeader",
                                   {{"invalid input", InvalidInput},
                                    {"not authorized", NoAuthority},
                                    {"not awaiting user", NotAwaitingUser},
                                    {"server error", ServerError}}};

const Endpoint TeamMemberCreateURL{"CreateTeamMemberAsync",
                                   "/teams/members/create",
                                   {{"invalid input", InvalidInput},
                                    {"invalid type (Open or Private)", InvalidInput},
                                    {"user level smaller than the required level", LevelIsNotEnough},
                                    {"user is included in the blacklist.", KickedMemberID},
                                    {"There is a limit on the number of team members.", TeamIsFull},
                                    {"already a registered member.", AlreadyExistUID},
                                    {"x-consumer-username is null", NotExistUserID},
                                    {"team not found", NotExistTeamID},
                                    {"error in createMember", ServerError}}};

const Endpoint TeamMemberScoreUpdateURL{"UpdateTeamMemberScoreAsync",
                                        "/teams/members/updateScore",
                                        {{"invalid input", InvalidInput},
                                         {"team not found", NotExistTeamID},
                                         {"user not found", NotExistUserID},
                                         {"error in updateMemberScore", ServerError}}};

const Endpoint TeamMemberRankUpdateURL{
    "UpdateTeamMemberRankAsync",
    "/teams/members/updateRank",
    {{"invalid input", InvalidInput},
     {"invalid input : Only Member or Co-Leader can be entered in the rank field", InvalidInput},
     {"not authorized", NoAuthority},
     {"team not found", NotExistTeamID},
     {"user not found", NotExistUserID},
     {"not a member of the team.", UserNotJoinTeam},
     {"There is a limit on the number of team members.", TeamIsFull},
     {"already a registered member.", AlreadyHasJoinedTeam},
     {"error in updateMemberRank", ServerError}}};

const Endpoint TeamMemberMetaDataUpdateURL{"UpdateTeamMemberMetaDataAsync",
                                           "/teams/members/updateMetaData",
                                           {{"invalid input", InvalidInput},
                                            {"user not found", NotExistUserID},
                                            {"error in updateMemberMetaData", ServerError}}};

const Endpoint TeamMemberDeleteURL{"DeleteTeamMemberAsync",
                                   "/teams/members/delete",
                                   {{"invalid input", InvalidInput},
                                    {"not authorized", NoAuthority},
                                    {"user not found.", NotExistUserID},
                                    {"error in deleteMember", ServerError},
                                    {"error in getTeamScoreByMembers", ServerError}}};

const Endpoint TeamMemberReadInfoURL{"GetMyTeamMemberInfoAsync",
                                     "/teams/members/read",
                                     {{"invalid input", InvalidInput},
                                      {"user not found.", NotExistUserID},
                                      {"error in readMember", ServerError}}};

const Endpoint TeamMemberRefuseJoinURL{"RefuseJoinAsync",
                                       "/teams/members/refuseJoin",
                                       {{"invalid input", InvalidInput},
                                        {"not authorized", NoAuthority},
                                        {"not awaiting user", NotAwaitingUser},
                                        {"server error", ServerError}}};

}  // namespace endpoints
}  // namespace services::team
