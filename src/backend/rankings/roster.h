#pragma once

#include "backend/message.h"
#include "backend/people/population.h"

#include <map>

namespace backend {

class Backend;

// Who is in which team at one moment, as the team service knows it.
class Roster {
public:
    explicit Roster(Backend& servers);
    // Only the teams of these players, which is much less work.
    Roster(Backend& servers, const std::vector<std::string>& userIds);
    Roster(const Roster&) = delete;
    Roster& operator=(const Roster&) = delete;

    const std::vector<MadeUpTeam>& Teams() const { return teams; }
    // Null for a player without one.
    const MadeUpTeam* TeamOf(const std::string& userId) const;
    // Adds to a player's row what every list sends along: the metadata, with his team in it, and the three
    // maps of shared values.
    void AddExtras(Json& row, const std::string& userId, Json metaData) const;

private:
    void ListMembers();

    std::vector<MadeUpTeam> teams;
    std::map<std::string, const MadeUpTeam*> teamOfPlayer;
};

}  // namespace backend
