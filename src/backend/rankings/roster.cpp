#include "backend/rankings/roster.h"

#include <nlohmann/json.hpp>

namespace backend {

Roster::Roster(Backend&) : teams(Population::Shared().Teams()) {
    for (const MadeUpTeam& team : teams) {
        for (const std::string& member : team.memberIds)
            teamOfPlayer[member] = &team;
    }
}

void Roster::AddExtras(Json& row, const std::string& userId, Json metaData) const {
    if (!metaData.is_object()) metaData = Json::object();
    if (const auto found = teamOfPlayer.find(userId); found != teamOfPlayer.end()) {
        Json& teamInfo = metaData["teamInfo"] = Json::object();
        teamInfo["teamId"] = found->second->id;
        teamInfo["teamName"] = found->second->name;
        teamInfo["metaData"]["badgeIndex"] = found->second->badgeIndex;
    }
    row["metaData"] = std::move(metaData);
    for (const char* name : {"commonInt", "commonFloat", "commonString"})
        row[name] = Json::object();
}

}  // namespace backend
