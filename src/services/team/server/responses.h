#pragma once

#include "platform/rest/rest_call.h"
#include "services/team/team_records.h"

// What the team service answers. Its records also tell when they were made and changed, which nobody reads: a
// date in another form would only make the whole answer unreadable.

namespace services::team {

struct TeamData {
    void Fields(engine::JsonFields& fields);
    std::string ToString() const;

    std::string _id, name, country;
    int score = 0;
    int requiredLevel = 0;
    std::string type;
    std::optional<std::vector<std::string>> members;
    std::vector<std::string> blacklist;
    TextMap metaData;
    int memberCount = 0;
    std::string description;
};

struct TeamMemberData {
    void Fields(engine::JsonFields& fields);
    std::string ToString() const;

    std::string _id, teamId, userID, name, rank;
    int score1 = 0;
    int score2 = 0;
    TextMap metaData;
    platform::common_db::SharedMap<int> commonInt;
    platform::common_db::SharedMap<float> commonFloat;
    platform::common_db::SharedMap<std::string> commonString;
    std::vector<std::string> waitingTeams;
};

struct Response : platform::RestResponse {
    std::string ToString() const;
};

// Unlike the others it is read by exact names, and must have a result.
struct TeamMemberDeleteResponse : platform::RestResponse {
    void Fields(engine::JsonFields&) = delete;
    engine::JsonValue ToJson() const;
    static TeamMemberDeleteResponse FromJson(const engine::JsonValue& json);
    std::string ToString() const;

    std::string newLeaderName;  // when the leader has left and somebody stays
};

struct TeamListResponse : platform::RestResponse {
    void Fields(engine::JsonFields& fields);
    std::string ToString() const;

    int capacity = 0;
    std::vector<TeamData> teams;
};

struct TeamCreateResponse : platform::RestResponse {
    void Fields(engine::JsonFields& fields);
    std::string ToString() const;

    std::string teamId;
};

struct TeamResponse : platform::RestResponse {
    void Fields(engine::JsonFields& fields);
    std::string ToString() const;

    int capacity = 0;
    TeamData team;
};

struct TeamReadInfoResponse : TeamResponse {
    void Fields(engine::JsonFields& fields);
    std::string ToString() const;

    std::vector<TeamMemberData> members;
};

struct TeamMemberReadInfoResponse : platform::RestResponse {
    void Fields(engine::JsonFields& fields);
    std::string ToString() const;

    TeamMemberData member;
};

}  // namespace services::team
