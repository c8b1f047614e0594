#include "backend/team/team_service.h"

#include "backend/backend.h"
#include "backend/people/population.h"
#include "backend/services/account_service.h"
#include "engine/core/encoding/utf8.h"

#include <algorithm>

#include <nlohmann/json.hpp>

namespace backend {
namespace {

constexpr size_t mostListed = 100;
constexpr const char* invalidInput = "invalid input";
constexpr const char* invalidInputCapital = "Invalid input";
constexpr const char* notAuthorized = "not authorized";
constexpr const char* teamIsFull = "There is a limit on the number of team members.";
constexpr const char* alreadyMember = "already a registered member.";

struct Declined : std::runtime_error {
    using runtime_error::runtime_error;
};

void Demand(bool condition, const char* otherwise) {
    if (!condition) throw Declined(otherwise);
}

Json Existing(Json record, const char* otherwise) {
    Demand(!record.is_null(), otherwise);
    return record;
}

std::string Folded(std::string text) {
    for (char& letter : text) {
        if (letter >= 'A' && letter <= 'Z') letter += 'a' - 'A';
    }
    return text;
}

Json Shown(Json team, const TeamRegister& teams) {
    int64_t score = 0;
    for (const Json& userId : team.at("members"))
        score += teams.Member(userId).at("score1").get<int>();
    team["score"] = SumOfCounts(score);
    team["memberCount"] = team["members"].size();
    return team;
}

}  // namespace

struct TeamService::Call {
    std::string Text(const char* member) const { return body.at(member); }
    int Number(const char* member) const {
        const std::optional<int> number = ReadCount(body.at(member));
        Demand(number.has_value(), unreadable);
        return *number;
    }
    Json MetaData() const { return body.at("metaData").get<std::map<std::string, std::string>>(); }
    Json Newcomer(const char* nameMember) const {
        return teams.NewMember(userId, Text(nameMember), Number("score1"), Number("score2"));
    }
    // What its leaders may change of a team.
    Json TeamSettings() const {
        Demand(Text("type") == "Open" || Text("type") == "Private", unreadable);
        return {{"description", Text("description")},
                {"type", Text("type")},
                {"requiredLevel", Number("requiredLevel")},
                {"metaData", MetaData()}};
    }
    // The caller's record, for an operation that he may do only to himself.
    Json OwnRecord() const {
        Demand(Text("targetUserId") == userId, invalidInput);
        return Existing(teams.Member(userId), "user not found");
    }
    int Power(const std::string& teamId) const { return PowerIn(teamId, teams.Member(userId)); }
    void DemandLeadership(const std::string& teamId) const {
        Demand(Power(teamId) >= coLeadersPower, notAuthorized);
    }

    std::string userId;
    Json body;
    TeamRegister teams;
    const char* unreadable;  // the words for a request that makes no sense
};

TeamService::TeamService(const Site& site) : Service(site) {
    Offer("/teams/list", invalidInputCapital, List);
    Offer("/teams/create", invalidInputCapital, Create);
    Offer("/teams/update", invalidInput, Update);
    Offer("/teams/read", invalidInputCapital, Read);
    Offer("/teams/getTeamByUId", invalidInputCapital, GetTeamByUId);
    Offer("/teams/changeLeader", invalidInput, ChangeLeader);
    Offer("/teams/members/create", invalidInput, CreateMember);
    Offer("/teams/members/updateScore", invalidInput, UpdateScore);
    Offer("/teams/members/updateRank", invalidInput, UpdateRank);
    Offer("/teams/members/updateMetaData", invalidInput, UpdateMetaData);
    Offer("/teams/members/delete", invalidInput, DeleteMember);
    Offer("/teams/members/read", invalidInput, ReadMember);
    Offer("/teams/members/refuseJoin", invalidInput, RefuseJoin);
}

void TeamService::Offer(std::string path, const char* unreadable, Operation operation) {
    On("POST", std::move(path), [=, this](const Request& request) {
        Call call{Servers().Get<AccountService>().Authenticate(request), request.JsonBody(), Register(),
                  unreadable};
        RefuseLongWriting(call.body);
        try {
            Json answer{{"result", "success"}, {"reason", ""}};
            if (const Json more = operation(call); !more.is_null()) answer.update(more);
            return Reply::Of(answer);
        } catch (const Declined& declined) {
            return Reply::Result("failure", declined.what());
        } catch (const Json::exception&) {
            return Reply::Result("failure", unreadable);
        }
    });
}

// -- teams

// A search goes by name or id, through all countries. Without one: the country's teams, and some from abroad
// where it has few.
Json TeamService::List(Call& call) {
    constexpr size_t fewest = 20;
    const std::string country = call.Text("country"),
                      search = Folded(std::string(engine::Trim(call.Text("search"))));
    Json found = Json::array();
    std::vector<Json> abroad;
    for (const std::string& teamId : call.teams.TeamIds()) {
        Json team = call.teams.Team(teamId);
        const bool isWanted = search.empty()
                                  ? team.at("country") == country
                                  : teamId == search || Folded(team.at("name")).find(search) != search.npos;
        if (isWanted && found.size() < mostListed)
            found.push_back(Shown(std::move(team), call.teams));
        else if (search.empty() && abroad.size() < fewest)
            abroad.push_back(std::move(team));
    }
    for (Json& team : abroad) {
        if (found.size() < fewest) found.push_back(Shown(std::move(team), call.teams));
    }
    return {{"capacity", Population::teamCapacity}, {"teams", found}};
}

Json TeamService::Create(Call& call) {
    Json team = call.TeamSettings();
    Demand(!engine::Trim(call.Text("name")).empty(), invalidInputCapital);
    Demand(call.teams.TeamIdOf(call.userId).empty(), "Error Some teams have already joined");
    team.update({{"name", call.Text("name")}, {"country", call.Text("country")}});
    return {{"teamId", call.teams.Found(std::move(team), call.Newcomer("userName"))}};
}

Json TeamService::Update(Call& call) {
    const std::string teamId = call.Text("teamId");
    const Json settings = call.TeamSettings();
    Demand(PowerIn(teamId, Existing(call.teams.Member(call.userId), "user not found")) > 0,
           "team id not matched");
    call.DemandLeadership(teamId);
    Json team = call.teams.Team(teamId);
    team.update(settings);
    call.teams.PutTeam(std::move(team));
    return {};
}

Json TeamService::Read(Call& call) {
    const Json team = Existing(call.teams.Team(call.Text("teamId")), "Team Not Found");
    Json members = Json::array();
    for (const Json& userId : team.at("members"))
        members.push_back(call.teams.Member(userId));
    return {{"capacity", Population::teamCapacity}, {"team", Shown(team, call.teams)}, {"members", members}};
}

Json TeamService::GetTeamByUId(Call& call) {
    const Json team = Existing(call.teams.Team(call.Text("TeamUId")), "firebase team not found");
    Demand(call.teams.TeamIdOf(call.userId).empty(), "user in team");
    return {{"capacity", Population::teamCapacity}, {"team", Shown(team, call.teams)}};
}

Json TeamService::ChangeLeader(Call& call) {
    const std::string teamId = call.Text("TeamUId"), successor = call.Text("UserUId");
    Demand(call.Power(teamId) == leadersPower, notAuthorized);
    Demand(call.teams.TeamIdOf(successor) == teamId, "not awaiting user");
    call.teams.SetRank(call.userId, ranks::coLeader);
    call.teams.SetRank(successor, ranks::leader);
    return {};
}

// -- members

Json TeamService::CreateMember(Call& call) {
    const std::string teamId = call.Text("teamId");
    const Json team = Existing(call.teams.Team(teamId), "team not found");
    Demand(call.teams.TeamIdOf(call.userId).empty(), alreadyMember);
    Demand(!Lists(team.at("blacklist"), call.userId), "user is included in the blacklist.");
    Demand(call.Number("score1") >= team.at("requiredLevel").get<int>(),
           "user level smaller than the required level");
    Demand(!TeamRegister::IsFull(team), teamIsFull);
    if (team.at("type") == "Private") {
        call.teams.Apply(teamId, call.Newcomer("name"));
    } else {
        call.teams.Admit(teamId, call.Newcomer("name"));
    }
    return {};
}

Json TeamService::UpdateScore(Call& call) {
    Json member = call.OwnRecord();
    Demand(member.at("teamId") == call.Text("teamId"), "team not found");
    member.update({{"name", call.Text("userName")},
                   {"score1", call.Number("score1")},
                   {"score2", call.Number("score2")}});
    call.teams.PutMember(std::move(member));
    return {};
}

// It also accepts one who waits.
Json TeamService::UpdateRank(Call& call) {
    const std::string teamId = call.Text("teamId"), targetId = call.Text("targetUserId"),
                      rank = call.Text("rank");
    Demand(rank == ranks::member || rank == ranks::coLeader,
           "invalid input : Only Member or Co-Leader can be entered in the rank field");
    const Json team = Existing(call.teams.Team(teamId), "team not found");
    call.DemandLeadership(teamId);
    const Json target = Existing(call.teams.Member(targetId), "user not found");
    if (target.at("rank") == ranks::awaiting) {
        Demand(call.teams.IsWaitingFor(targetId, teamId), "not a member of the team.");
        Demand(!TeamRegister::IsFull(team), teamIsFull);
        call.teams.Admit(teamId, target);
    } else {
        Demand(target.at("teamId") == teamId && target.at("rank") != rank, alreadyMember);
        Demand(call.Power(teamId) > PowerIn(teamId, target), notAuthorized);
    }
    call.teams.SetRank(targetId, rank);
    return {};
}

Json TeamService::UpdateMetaData(Call& call) {
    Json member = call.OwnRecord();
    member["metaData"].update(call.MetaData());
    RefuseLongWriting(member["metaData"]);
    call.teams.PutMember(std::move(member));
    return {};
}

Json TeamService::DeleteMember(Call& call) {
    const std::string teamId = call.Text("teamId"), targetId = call.Text("targetUserId");
    const bool isKick = call.Text("deleteType") == "Kick";
    Demand(isKick || call.Text("deleteType") == "Leave", invalidInput);
    const int targetPower = PowerIn(teamId, call.teams.Member(targetId));
    Demand(targetPower > 0, "user not found.");
    Demand(isKick ? call.Power(teamId) > targetPower : targetId == call.userId, notAuthorized);
    if (isKick) {
        Json team = call.teams.Team(teamId);
        team["blacklist"].push_back(targetId);
        call.teams.PutTeam(std::move(team));
    }
    return {{"newLeaderName", call.teams.Remove(targetId)}};
}

Json TeamService::ReadMember(Call& call) {
    return {{"member", Existing(call.teams.Member(call.userId), "user not found.")}};
}

Json TeamService::RefuseJoin(Call& call) {
    const std::string teamId = call.Text("teamId"), targetId = call.Text("targetUserId");
    call.DemandLeadership(teamId);
    Demand(call.teams.IsWaitingFor(targetId, teamId), "not awaiting user");
    call.teams.Refuse(teamId, targetId);
    return {};
}

}  // namespace backend
