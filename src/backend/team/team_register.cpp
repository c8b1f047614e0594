/*
 * Keeps who belongs to which team, over a made-up population that is there from the start. State
 * holds only what differs from it: a stored record takes the place of the made-up one, and a
 * stored null means gone. Team and Member merge the two and return copies, so most changes read a
 * copy, alter it and write it back through PutTeam or PutMember. Members are listed in order of
 * entry, and both ranks and succession depend on that order.
 */
#include "backend/team/team_register.h"

#include "backend/people/population.h"
#include "engine/core/iso_date.h"

#include <algorithm>

#include <nlohmann/json.hpp>

namespace backend {
namespace {

std::string Stamp(engine::Moment utc) {
    return engine::ToIso8601(utc);
}

// Rank follows from the place in the list. In a team of 50, 50 / 8 gives 6, so place 0 leads,
// places 1 to 6 are co-leaders and the rest are members. A team of fewer than 8 has no co-leader.
const char* RankOf(const MadeUpPlayer& player) {
    const std::vector<std::string>& members = Population::Shared().FindTeam(player.teamId)->memberIds;
    const auto place = std::ranges::find(members, player.id) - members.begin();
    if (place == 0) return ranks::leader;
    return place <= std::ssize(members) / 8 ? ranks::coLeader : ranks::member;
}

}  // namespace

bool Lists(const Json& list, const std::string& text) {
    return std::find(list.begin(), list.end(), text) != list.end();
}

void Unlist(Json& list, const std::string& text) {
    // Removes every occurrence, and leaves the list as it is when there is none.
    list.erase(std::remove(list.begin(), list.end(), text), list.end());
}

int PowerIn(const std::string& teamId, const Json& member) {
    // An applicant's record has an empty teamId. Without the test for an empty team he would count
    // as a member of it.
    if (member.is_null() || teamId.empty() || member.at("teamId") != teamId) return 0;
    if (member.at("rank") == ranks::leader) return leadersPower;
    return member.at("rank") == ranks::coLeader ? coLeadersPower : 1;
}

TeamRegister::TeamRegister(Json& state, engine::Moment now) : state(state), now(now) {
    // Fills the caller's state on first use; from then on "began" stays as it is.
    if (state.empty())
        state = {
            {"began", Stamp(now)}, {"founded", 0}, {"teams", Json::object()}, {"members", Json::object()}};
    const auto began = engine::ParseIso8601(state.at("began").get<std::string>());
    // Fractions count: 36 hours give 1.5 days. If the start can't be parsed, now stands in for it
    // and the result is 0.
    daysSinceStart =
        std::chrono::duration<double, std::chrono::days::period>(now - began.value_or(now)).count();
}

Json TeamRegister::Team(const std::string& teamId) const {
    // A dissolved team is stored as null, and that null is returned. The population must not be
    // asked then, or a made-up team would come back.
    if (state.at("teams").contains(teamId)) return state.at("teams").at(teamId);
    const MadeUpTeam* const team = Population::Shared().FindTeam(teamId);
    if (!team) return nullptr;
    return {{"_id", team->id},
            {"name", team->name},
            {"country", team->country},
            {"requiredLevel", team->minLevel},
            {"type", team->isClosed ? "Private" : "Open"},
            {"members", team->memberIds},
            {"blacklist", Json::array()},
            {"metaData", {{"badgeIndex", std::to_string(team->badgeIndex)}}},
            {"description", team->description}};
}

Json TeamRegister::Member(const std::string& userId) const {
    const MadeUpPlayer* const player = Population::Shared().FindPlayer(userId);
    Json member;
    // One who was removed has a null here, which keeps his made-up record from showing again.
    if (state.at("members").contains(userId)) {
        member = state.at("members").at(userId);
    } else if (player && !player->teamId.empty()) {
        member = NewMember(userId, player->name, 0, 0);
        member["teamId"] = player->teamId;
        member["rank"] = RankOf(*player);
        member["metaData"]["helpCount"] = std::to_string(player->helpCount);
        member["createdAt"] = state.at("began");
    }
    // A made-up player's level is worked out at each reading, even if his record is stored, so he
    // goes on climbing. Others keep the score they were stored with.
    if (player && !member.is_null()) member["score1"] = player->LevelAfter(daysSinceStart);
    return member;
}

// Empty for an unknown player and for one who is only waiting.
std::string TeamRegister::TeamIdOf(const std::string& userId) const {
    const Json member = Member(userId);
    return member.is_null() ? "" : member.at("teamId").get<std::string>();
}

bool TeamRegister::IsWaitingFor(const std::string& userId, const std::string& teamId) const {
    const Json member = Member(userId);
    return !member.is_null() && Lists(member.at("waitingTeams"), teamId);
}

bool TeamRegister::IsFull(const Json& team) {
    return team.at("members").size() >= Population::teamCapacity;
}

std::vector<std::string> TeamRegister::TeamIds() const {
    const Json& changed = state.at("teams");
    std::vector<std::string> ids;
    for (const auto& [id, team] : changed.items()) {
        // Only teams the population doesn't know. A made-up team with a stored change is left to
        // the second loop, or it would be listed twice.
        if (!team.is_null() && !Population::Shared().FindTeam(id)) ids.push_back(id);
    }
    for (const MadeUpTeam& team : Population::Shared().Teams()) {
        if (!changed.contains(team.id) || !changed.at(team.id).is_null()) ids.push_back(team.id);
    }
    return ids;
}

void TeamRegister::PutTeam(Json team) {
    team["updatedAt"] = Stamp(now);
    // Read before the move, which leaves nothing to read it from.
    const std::string teamId = team.at("_id");
    state["teams"][teamId] = std::move(team);
}

void TeamRegister::PutMember(Json member) {
    member["updatedAt"] = Stamp(now);
    const std::string userId = member.at("userID");
    state["members"][userId] = std::move(member);
}

Json TeamRegister::NewMember(const std::string& userId, const std::string& name, int level,
                             int crowns) const {
    return {{"_id", "member-" + userId}, {"teamId", ""},
            {"userID", userId},          {"name", name},
            {"rank", ranks::awaiting},   {"score1", level},
            {"score2", crowns},          {"metaData", Json::object()},
            {"createdAt", Stamp(now)},   {"waitingTeams", Json::array()}};
}

// The counter only goes up, so a dissolved team's id isn't given out again. Numbers begin just
// above teamCount: were that 1000, the first would be team-1001. The team has to be stored before
// Admit, which reads it back by its id.
std::string TeamRegister::Found(Json team, Json founder) {
    state["founded"] = state.at("founded").get<int>() + 1;
    const std::string teamId = "team-" + std::to_string(Population::teamCount + state["founded"].get<int>());
    team.update({{"_id", teamId},
                 {"members", Json::array()},
                 {"blacklist", Json::array()},
                 {"createdAt", Stamp(now)}});
    PutTeam(std::move(team));
    Admit(teamId, std::move(founder), ranks::leader);
    return teamId;
}

// Entering one team ends his applications to all others. Whether the team is full is for the
// caller to ask first.
void TeamRegister::Admit(const std::string& teamId, Json member, const char* rank) {
    Json team = Team(teamId);
    team["members"].push_back(member.at("userID"));
    member.update({{"teamId", teamId}, {"rank", rank}, {"waitingTeams", Json::array()}});
    PutTeam(std::move(team));
    PutMember(std::move(member));
}

void TeamRegister::Apply(const std::string& teamId, Json applicant) {
    // An earlier record's waiting list is carried over, or a second application would wipe out the
    // first.
    if (const Json known = Member(applicant.at("userID")); !known.is_null())
        applicant["waitingTeams"] = known.at("waitingTeams");
    if (!Lists(applicant["waitingTeams"], teamId)) applicant["waitingTeams"].push_back(teamId);
    PutMember(std::move(applicant));
}

void TeamRegister::Refuse(const std::string& teamId, const std::string& userId) {
    if (!IsWaitingFor(userId, teamId)) return;
    Json& applicant = state["members"][userId];
    Unlist(applicant["waitingTeams"], teamId);
    // With no team left to wait for, the record goes. One who waits for two teams keeps it after
    // the first refusal and loses it with the second.
    if (applicant["waitingTeams"].empty()) applicant = nullptr;
}

// For a made-up player this stores his record for the first time. The player must be known, since
// PutMember needs his userID.
void TeamRegister::SetRank(const std::string& userId, const std::string& rank) {
    Json member = Member(userId);
    member["rank"] = rank;
    PutMember(std::move(member));
}

// Returns the new leader's name, or an empty string if the lead didn't change. The player must be
// in a team. His record is set to null before a successor is sought, and the last one to leave
// dissolves the team.
std::string TeamRegister::Remove(const std::string& userId) {
    const Json leaver = Member(userId);
    Json team = Team(leaver.at("teamId"));
    Unlist(team["members"], userId);
    state["members"][userId] = nullptr;
    if (team["members"].empty()) {
        Dissolve(team.at("_id"));
        return "";
    }
    // Passed as a copy, because the list of members is still needed below.
    PutTeam(team);
    if (leaver.at("rank") != ranks::leader) return "";

    // The co-leader who has been there longest, or else the member.
    const Json& members = team["members"];
    const auto coLeader = std::find_if(members.begin(), members.end(), [this](const Json& id) {
        return Member(id).at("rank") == ranks::coLeader;
    });
    const std::string successor = coLeader == members.end() ? members.front() : *coLeader;
    SetRank(successor, ranks::leader);
    return Member(successor).at("name");
}

void TeamRegister::Dissolve(const std::string& teamId) {
    // Null and not erased, so that a made-up team stays gone. Then the applications to it are
    // withdrawn; records of members aren't touched, and Remove calls this only when none are left.
    state["teams"][teamId] = nullptr;
    for (const auto& [userId, member] : state["members"].items())
        Refuse(teamId, userId);
}

}  // namespace backend
