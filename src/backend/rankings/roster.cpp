#include "backend/rankings/roster.h"

#include <nlohmann/json.hpp>

namespace backend {

Roster::Roster(Backend&) : teams(Population::Shared().Teams()) {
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
