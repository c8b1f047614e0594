#include "backend/rankings/roster.h"

#include "backend/backend.h"
#include "backend/team/team_service.h"
#include "engine/core/parse_number.h"

#include <nlohmann/json.hpp>

namespace backend {
namespace {

MadeUpTeam ListedTeam(const Json& team) {
    const std::string badge = team.at("metaData").value("badgeIndex", "0");
    return {.id = team.at("_id"),
            .name = team.at("name"),
            .description = "",
            .country = team.at("country"),
            .badgeIndex = engine::ParseNumber(badge).value_or(0),
            .memberIds = team.at("members")};
}

}  // namespace

Roster::Roster(Backend& servers) {
    const TeamRegister known = servers.Get<TeamService>().Register();
    for (const std::string& teamId : known.TeamIds())
        teams.push_back(ListedTeam(known.Team(teamId)));
    ListMembers();
}

Roster::Roster(Backend& servers, const std::vector<std::string>& userIds) {
    const TeamRegister known = servers.Get<TeamService>().Register();
    for (const std::string& userId : userIds) {
        const std::string teamId = known.TeamIdOf(userId);
        if (!teamId.empty()) teams.push_back(ListedTeam(known.Team(teamId)));
    }
    ListMembers();
}

void Roster::ListMembers() {
    for (const MadeUpTeam& team : teams) {
        for (const std::string& member : team.memberIds)
            teamOfPlayer[member] = &team;
    }
}

const MadeUpTeam* Roster::TeamOf(const std::string& userId) const {
    const auto found = teamOfPlayer.find(userId);
    return found == teamOfPlayer.end() ? nullptr : found->second;
}

void Roster::AddExtras(Json& row, const std::string& userId, Json metaData) const {
    if (!metaData.is_object()) metaData = Json::object();
    if (const MadeUpTeam* const team = TeamOf(userId)) {
        Json& teamInfo = metaData["teamInfo"] = Json::object();
        teamInfo["teamId"] = team->id;
        teamInfo["teamName"] = team->name;
        teamInfo["metaData"]["badgeIndex"] = team->badgeIndex;
    }
    row["metaData"] = std::move(metaData);
    for (const char* name : {"commonInt", "commonFloat", "commonString"})
        row[name] = Json::object();
}

}  // namespace backend
