/*
 * Fills the team requests from the player's settings and lists their JSON fields. Constructors
 * copy what they need out of Troupel and use QorviTeamDataConverter to turn flags and enums into
 * the service's words. The connector then calls engine::ToJson, for which Fields pairs each key
 * with its member. The keys are part of the agreement with the service, so renaming a member must
 * leave its key as it was.
 */
#include "services/team/server/requests.h"

#include "engine/core/json/json_record.h"
#include "services/team/server/qorvi_team_data_converter.h"

namespace services::team {

void TeamListRequest::Fields(engine::JsonFields& fields) {
    // Both keys are listed without a test, so an empty search is not treated apart here.
    fields("country", country);
    fields("search", search);
}

// A snapshot: later changes to the settings don't reach a request already made. isClosed true
// gives the type "Private", false gives "Open".
TeamCreateRequest::TeamCreateRequest(const Troupel& troupel, std::string teamName,
                                     std::string teamDescription, bool isClosed, int requiredLevel,
                                     TextMap metaData)
    : userName(troupel.MyUserName()),
      country(troupel.CurrentLocale()),
      name(std::move(teamName)),
      description(std::move(teamDescription)),
      type(QorviTeamDataConverter::GetTeamTypeString(isClosed)),
      requiredLevel(requiredLevel),
      score1(troupel.Level()),
      score2(troupel.Crown()),
      accessToken(troupel.AccessToken()),
      metaData(std::move(metaData)) {}

void TeamCreateRequest::Fields(engine::JsonFields& fields) {
    fields("userName", userName);
    fields("country", country);
    fields("name", name);
    fields("description", description);
    fields("type", type);
    fields("requiredLevel", requiredLevel);
    fields("score1", score1);
    fields("score2", score2);
    // The connector masks the token in its log by looking for exactly this key, so the two have to
    // change together.
    fields("accessToken", accessToken);
    fields("metaData", metaData);
}

// Works on the player's own team only, as the id comes from the settings. Name and country are not
// among the fields, so an update can't change them.
TeamUpdateRequest::TeamUpdateRequest(const Troupel& troupel, std::string teamDescription, bool isClosed,
                                     int requiredLevel, TextMap metaData)
    : teamId(troupel.MyTeamId()),
      description(std::move(teamDescription)),
      type(QorviTeamDataConverter::GetTeamTypeString(isClosed)),
      requiredLevel(requiredLevel),
      accessToken(troupel.AccessToken()),
      metaData(std::move(metaData)) {}

void TeamUpdateRequest::Fields(engine::JsonFields& fields) {
    fields("teamId", teamId);
    fields("description", description);
    fields("type", type);
    fields("requiredLevel", requiredLevel);
    fields("accessToken", accessToken);
    fields("metaData", metaData);
}

// The id is whatever the caller put in, so this can ask about teams other than the player's own.
void TeamReadInfoRequest::Fields(engine::JsonFields& fields) {
    fields("teamId", teamId);
}

// teamId is the team to join and comes from the caller, unlike in the requests that take MyTeamId.
// In the initializers the name inside the brackets is the parameter, the one outside the member.
TeamMemberCreateRequest::TeamMemberCreateRequest(const Troupel& troupel, std::string teamId)
    : teamId(std::move(teamId)),
      name(troupel.MyUserName()),
      score1(troupel.Level()),
      score2(troupel.Crown()),
      accessToken(troupel.AccessToken()) {}

void TeamMemberCreateRequest::Fields(engine::JsonFields& fields) {
    fields("teamId", teamId);
    fields("name", name);
    fields("score1", score1);
    fields("score2", score2);
    fields("accessToken", accessToken);
}

// Takes the scores from the caller instead of the settings, for values that the settings may not
// hold.
TeamMemberScoreUpdateRequest::TeamMemberScoreUpdateRequest(const Troupel& troupel, int score1, int score2)
    : targetUserId(troupel.MyUserId()),
      userName(troupel.MyUserName()),
      teamId(troupel.MyTeamId()),
      score1(score1),
      score2(score2),
      accessToken(troupel.AccessToken()) {}

// Sends a new name with the scores as they stand: at level 12 with 40 crowns, score1 is 12 and
// score2 is 40.
TeamMemberScoreUpdateRequest::TeamMemberScoreUpdateRequest(const Troupel& troupel, std::string name)
    : TeamMemberScoreUpdateRequest(troupel, troupel.Level(), troupel.Crown()) {
    // A delegating constructor can't initialize members itself, so the name from the settings is
    // filled in first and replaced here.
    userName = std::move(name);
}

void TeamMemberScoreUpdateRequest::Fields(engine::JsonFields& fields) {
    fields("targetUserId", targetUserId);
    fields("userName", userName);
    fields("teamId", teamId);
    fields("score1", score1);
    fields("score2", score2);
    fields("accessToken", accessToken);
}

// CoLeader is sent as "Co-Leader". None has no word and would be sent as an empty rank, so callers
// should pass one of the four others.
TeamMemberRankUpdateRequest::TeamMemberRankUpdateRequest(const Troupel& troupel, std::string targetUserId,
                                                         MemberRank rank)
    : targetUserId(std::move(targetUserId)),
      teamId(troupel.MyTeamId()),
      rank(QorviTeamDataConverter::ConvertMemberRankToRankString(rank)),
      accessToken(troupel.AccessToken()) {}

void TeamMemberRankUpdateRequest::Fields(engine::JsonFields& fields) {
    fields("targetUserId", targetUserId);
    fields("teamId", teamId);
    fields("rank", rank);
    fields("accessToken", accessToken);
}

// Targets the player himself. There is no token among the fields; it travels in the headers.
TeamMemberMetaDataUpdateRequest::TeamMemberMetaDataUpdateRequest(const Troupel& troupel, TextMap metaData)
    : targetUserId(troupel.MyUserId()), teamId(troupel.MyTeamId()), metaData(std::move(metaData)) {}

void TeamMemberMetaDataUpdateRequest::Fields(engine::JsonFields& fields) {
    fields("targetUserId", targetUserId);
    fields("teamId", teamId);
    fields("metaData", metaData);
}

// The player as his own target, which is the case of leaving.
TeamMemberDeleteRequest::TeamMemberDeleteRequest(const Troupel& troupel, Removal removal)
    : TeamMemberDeleteRequest(troupel, troupel.MyUserId(), removal) {}

// The target and the kind of removal are independent here: nothing checks that Kick names somebody
// else.
TeamMemberDeleteRequest::TeamMemberDeleteRequest(const Troupel& troupel, std::string targetUserId,
                                                 Removal removal)
    : targetUserId(std::move(targetUserId)),
      teamId(troupel.MyTeamId()),
      deleteType(QorviTeamDataConverter::GetDeleteTypeString(removal)),
      accessToken(troupel.AccessToken()) {}

void TeamMemberDeleteRequest::Fields(engine::JsonFields& fields) {
    fields("targetUserId", targetUserId);
    fields("teamId", teamId);
    fields("deleteType", deleteType);
    fields("accessToken", accessToken);
}

void RefuseJoinRequest::Fields(engine::JsonFields& fields) {
    fields("targetUserId", targetUserId);
    fields("teamId", teamId);
}

void GetTeamByUIdRequest::Fields(engine::JsonFields& fields) {
    // This key begins with a capital, unlike "teamId" in the requests above, and has to stay so.
    fields("TeamUId", TeamUId);
}

// Both ids come from the caller; nothing is taken from the settings.
void TeamChangeLeaderRequest::Fields(engine::JsonFields& fields) {
    fields("TeamUId", TeamUId);
    fields("UserUId", UserUId);
}

}  // namespace services::team
