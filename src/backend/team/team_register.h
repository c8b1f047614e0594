#pragma once

#include "backend/message.h"
#include "engine/core/moment.h"

#include <string>
#include <vector>

namespace backend {

namespace ranks {
inline constexpr const char* leader = "Leader";
inline constexpr const char* coLeader = "Co-Leader";
inline constexpr const char* member = "Member";
inline constexpr const char* awaiting = "Awaiting";
}  // namespace ranks

// Whether the list holds the text.
bool Lists(const Json& list, const std::string& text);
void Unlist(Json& list, const std::string& text);

// What that member may do there: 0 for an outsider, 1 for a member, more for the higher rank.
int PowerIn(const std::string& teamId, const Json& member);
inline constexpr int coLeadersPower = 2, leadersPower = 3;

// The teams and their members, as the wire has them: the made-up ones, and over them what has changed. Only
// the changes are stored. It is a view of the team service's state, good for one request, and asks for no
// rights.
class TeamRegister {
public:
    TeamRegister(Json& state, engine::Moment now);

    // Null when there is none. A player who only waits for an answer has a record too.
    Json Team(const std::string& teamId) const;
    Json Member(const std::string& userId) const;
    // Empty unless he belongs to one.
    std::string TeamIdOf(const std::string& userId) const;
    bool IsWaitingFor(const std::string& userId, const std::string& teamId) const;
    static bool IsFull(const Json& team);
    // Those that players have founded come first.
    std::vector<std::string> TeamIds() const;
    // For how long the made-up players' levels have risen.
    double DaysSinceStart() const { return daysSinceStart; }

    void PutTeam(Json team);
    void PutMember(Json member);
    // A record that belongs nowhere yet.
    Json NewMember(const std::string& userId, const std::string& name, int level, int crowns) const;
    // Gives the id that it has given the team.
    std::string Found(Json team, Json founder);
    // Ends his wait for other teams.
    void Admit(const std::string& teamId, Json member, const char* rank = ranks::member);
    void Apply(const std::string& teamId, Json applicant);
    void Refuse(const std::string& teamId, const std::string& userId);
    void SetRank(const std::string& userId, const std::string& rank);
    // Gives the name of the leader's successor, if it takes one. A team ends with its last member.
    std::string Remove(const std::string& userId);

private:
    void Dissolve(const std::string& teamId);

    Json& state;
    engine::Moment now;
    double daysSinceStart;
};

}  // namespace backend
