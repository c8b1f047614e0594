/*
 * Reads the team service's replies field by field and makes the short texts that go into the log.
 * Each reply type reads the common result and reason first and then its own part, with TeamData
 * and TeamMemberData as the nested records. TeamMemberDeleteResponse has its own JSON conversions
 * in place of a field list. The converter later turns the records into the types used elsewhere.
 */
#include "services/team/server/responses.h"

#include "platform/rest/others_rows.h"

#include <fmt/format.h>

namespace services::team {
namespace {

// `more` has to begin with its own comma: a refusal for "full" with no result reads
// "Response[result:, reason:full]".
std::string TextOfResponse(std::string_view name, const platform::RestResponse& response,
                           std::string_view more = "") {
    return fmt::format("{}[result:{}, reason:{}{}]", name, response.result.value_or(""),
                       response.reason.value_or(""), more);
}

// Each member adds to it, and none of them may make the team unreadable for the others.
void ScoreField(engine::JsonFields& fields, int& score) {
    // JsonError alone is caught, and for this one field, so a bad value elsewhere in the team
    // still makes the reading fail.
    try {
        fields("score", score);
    } catch (const engine::JsonError&) {
        // Reading then goes on with the team's next field.
        score = 0;
    }
}

}  // namespace

void TeamData::Fields(engine::JsonFields& fields) {
    fields("_id", _id);
    fields("name", name);
    fields("country", country);
    ScoreField(fields, score);
    fields("requiredLevel", requiredLevel);
    fields("type", type);
    // Its absence matters: the converter gives up a team without this list but accepts an empty
    // one.
    fields("members", members);
    fields("blacklist", blacklist);
    fields("metaData", metaData);
    fields("memberCount", memberCount);
    fields("description", description);
}

std::string TeamData::ToString() const {
    return fmt::format("Team[_id:{}, name:{}]", _id, name);
}

void TeamMemberData::Fields(engine::JsonFields& fields) {
    fields("_id", _id);
    fields("teamId", teamId);
    fields("userID", userID);
    fields("name", name);
    fields("rank", rank);
    fields("score1", score1);
    fields("score2", score2);
    fields("metaData", metaData);
    fields("commonInt", commonInt);
    fields("commonFloat", commonFloat);
    fields("commonString", commonString);
    fields("waitingTeams", waitingTeams);
}

// Logged when a member has no userID, so it names the other fields by which the record can be
// found.
std::string TeamMemberData::ToString() const {
    return fmt::format("TeamMember[name:{}, rank:{}, teamId:{}]", name, rank, teamId);
}

std::string Response::ToString() const {
    return TextOfResponse("Response", *this);
}

engine::JsonValue TeamMemberDeleteResponse::ToJson() const {
    return engine::JsonObject{
        {"result", result.value_or("")}, {"reason", reason.value_or("")}, {"newLeaderName", newLeaderName}};
}

// Only result is required. A missing reason or newLeaderName becomes an empty text, so reason is
// set after this even when the reply had none.
TeamMemberDeleteResponse TeamMemberDeleteResponse::FromJson(const engine::JsonValue& json) {
    const auto text = [&](std::string_view name) {
        return engine::FromJson<std::optional<std::string>>(json[name]);
    };
    TeamMemberDeleteResponse response;
    response.result = text("result");
    // Without a result nobody could tell success from refusal, so the record is rejected.
    if (!response.result) throw engine::JsonError("result missing");
    response.reason = text("reason").value_or("");
    response.newLeaderName = text("newLeaderName").value_or("");
    return response;
}

std::string TeamMemberDeleteResponse::ToString() const {
    return TextOfResponse("TeamMemberDeleteResponse", *this, ", newLeaderName:" + newLeaderName);
}

void TeamListResponse::Fields(engine::JsonFields& fields) {
    // This Fields stands in for the base's, so the common fields have to be read by an explicit
    // call.
    RestResponse::Fields(fields);
    fields("capacity", capacity);
    platform::OthersRows(fields, "teams", teams);
}

std::string TeamListResponse::ToString() const {
    return TextOfResponse("TeamListResponse", *this);
}

void TeamCreateResponse::Fields(engine::JsonFields& fields) {
    RestResponse::Fields(fields);
    fields("teamId", teamId);
}

std::string TeamCreateResponse::ToString() const {
    return TextOfResponse("TeamCreateResponse", *this, ", teamID:" + teamId);
}

void TeamResponse::Fields(engine::JsonFields& fields) {
    RestResponse::Fields(fields);
    fields("capacity", capacity);
    fields("team", team);
}

std::string TeamResponse::ToString() const {
    return TextOfResponse("TeamResponse", *this);
}

// The chain reads result and reason, then capacity and team, then the member rows. These rows are
// separate from the list inside team, which gives the member count.
void TeamReadInfoResponse::Fields(engine::JsonFields& fields) {
    TeamResponse::Fields(fields);
    platform::OthersRows(fields, "members", members);
}

std::string TeamReadInfoResponse::ToString() const {
    return TextOfResponse("TeamReadInfoResponse", *this);
}

void TeamMemberReadInfoResponse::Fields(engine::JsonFields& fields) {
    RestResponse::Fields(fields);
    fields("member", member);
}

std::string TeamMemberReadInfoResponse::ToString() const {
    return TextOfResponse("TeamMemberReadInfoResponse", *this);
}

}  // namespace services::team
