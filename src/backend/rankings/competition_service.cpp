/*
 * Lets players join competitions, send scores and claim rewards. The calls that name a ranking
 * pass through OnRanking, which checks the request and hands over the player's stored record; the
 * others authenticate themselves. Register stores an entry, Submit raises its score, ReceiveReward
 * only reads it, and Confirm removes it, which makes room for the next. No group is stored:
 * GroupOf rebuilds it from the entry and the clock, so a handler must change the entry before it
 * builds its reply.
 */
#include "backend/rankings/competition_service.h"

#include "backend/backend.h"
#include "backend/services/account_service.h"
#include "engine/core/parse_number.h"

#include <nlohmann/json.hpp>

namespace backend {
namespace {

constexpr const char* invalidInput = "invalid input";
constexpr const char* noRankingAvailable = "No Ranking Available";
constexpr const char* rankingNotFound = "ranking not found";
constexpr const char* stillOngoing = "Ranking is still ongoing";

// A missing deviceId counts as an empty one.
bool NamesDevice(const Json& body) {
    return !body.value("deviceId", "").empty();
}

}  // namespace

// An unknown ranking is reported in other words to a player who registers than to one who asks
// about a ranking.
CompetitionService::CompetitionService(const Site& site) : Service(site) {
    OnRanking("/Register", noRankingAvailable, &CompetitionService::Register);
    OnRanking("/GetMyGroup", rankingNotFound, &CompetitionService::GetMyGroup);
    OnRanking("/Submit", rankingNotFound, &CompetitionService::Submit);
    OnRanking("/ReceiveReward", rankingNotFound, &CompetitionService::ReceiveReward);
    OnRanking("/Confirm", rankingNotFound, &CompetitionService::Confirm);
    On("POST", "/GetRankings", &CompetitionService::GetRankings);
    On("POST", "/GetRankingDocuments", &CompetitionService::GetRankingDocuments);
    On("POST", "/GetReward", &CompetitionService::GetReward);
    On("POST", "/UpdateDeviceId", &CompetitionService::UpdateDeviceId);
}

// Moves the back end's clock instead of marking anything as ended. A group counts as over at that
// very moment, not only after it.
void CompetitionService::EndRound(Competition competition) {
    Servers().SetUtcNow(Round::At(competition, UtcNow()).End());
}

void CompetitionService::PassTime(engine::TimeSpan span) {
    Servers().SetUtcNow(UtcNow() + span);
}

void CompetitionService::OnRanking(std::string path, std::string unknownRankingReason, CallHandler handler) {
    // Copies the handler and the reason, since the lambda runs long after this call has returned.
    // Authentication comes first, so the body is read only for a known user.
    On("POST", std::move(path), [=, this](const Request& request) {
        const std::string userId = Authenticate(request);
        const Json body = request.JsonBody();
        if (!NamesDevice(body)) return Reply::Result("failure", invalidInput);
        const std::optional<Competition> competition = CompetitionOf(body.at("rankingId").get<std::string>());
        if (!competition) return Reply::Result("failure", unknownRankingReason);
        // The record is handed over by reference: what a handler writes into call.player goes into
        // the service's state.
        return (this->*handler)({userId, *competition, Player(userId), body});
    });
}

// The tier comes as text, and must be a number from 1 to the number of tiers.
Reply CompetitionService::Register(const Call& call) {
    const auto tier = engine::ParseNumber(call.body.at("tier").get<std::string>());
    if (!tier || *tier < 1 || *tier > Round::tierCount) return Reply::Result("failure", invalidInput);
    // A repeated request gets the group the player already has, not a second one. Once that round
    // has ended, he has to confirm it before he can join another.
    if (const auto group = GroupOf(call.userId, call.competition)) {
        if (UtcNow() >= group->round.End())
            return Reply::Result("failure", "Cannot register to this ranking");
        return GroupReply(call, "rankingGroup", "In a group");
    }
    const Round round = Round::At(call.competition, UtcNow());
    // Only the round that runs now can be joined, not one that the phone still remembers.
    if (call.body.at("rankingId") != round.RankingId()) return Reply::Result("failure", noRankingAvailable);
    // Counts the joins of all competitions together and never goes down, so each new entry gets a
    // serial of its own: the first is 1.
    const int serial = call.player.at("joins").get<int>() + 1;
    Json entry = CompetitionGroup::NewEntry(round, *tier, serial, call.body.at("name"), UtcNow());
    call.player["entries"][TypeOf(call.competition)] = std::move(entry);
    call.player["joins"] = serial;
    return GroupReply(call, "rankingGroup");
}

Reply CompetitionService::GetMyGroup(const Call& call) {
    return GroupOf(call) ? GroupReply(call, "ranking") : Reply::Result("failure", "not in a group");
}

// Requests may overtake each other, so a lower score changes nothing.
Reply CompetitionService::Submit(const Call& call) {
    const auto group = GroupOf(call);
    // A race may be over before its round is, so the group is asked and not the round.
    if (!group || group->IsOver()) return Reply::Result("failure", "not in a running group");
    const std::optional<int> sent = ReadCount(call.body.at("score"));
    if (!sent) return Reply::Result("failure", invalidInput);
    // Steps beyond the goal don't count, so all who finish a race have the same score and rank by
    // their time.
    const int score = call.competition == Competition::Race ? std::min(*sent, Round::raceGoal) : *sent;
    Json& entry = call.player.at("entries").at(TypeOf(call.competition));
    entry["name"] = call.body.at("name").get<std::string>();
    // An equal score keeps its older date, and with it the better place among equals. The name is
    // taken over either way.
    if (score > entry.at("score").get<int>())
        entry.update({{"score", score}, {"scoredAt", DateText(UtcNow())}});
    // Rebuilt from the changed entry: a score that reaches the race's goal is answered with a race
    // that is over.
    return GroupReply(call, "rankings");
}

Reply CompetitionService::ReceiveReward(const Call& call) {
    // Claiming changes nothing, so a phone may ask again until it confirms.
    Json reply = ClaimOf(call);
    // A phone whose confirmation had no answer learns from it whether that came through, or another phone's.
    reply["closedByDevice"] = call.player.value("closedBy", Json::object())
                                  .value(TypeOf(call.competition), Json::object())
                                  .value(call.body.at("deviceId").get<std::string>(), Json::array());
    return Reply::Of(reply);
}

Json CompetitionService::ClaimOf(const Call& call) {
    const auto refusal = [](const char* reason) { return Json{{"result", "failure"}, {"reason", reason}}; };
    const auto group = GroupOf(call);
    if (!group) {
        // Tells a player who has closed such a competition before from one who has no entry for
        // another reason. The season isn't compared.
        const bool wasConfirmed = call.player.at("confirmed").contains(TypeOf(call.competition));
        return refusal(wasConfirmed ? "rewards have been claimed by the user" : rankingNotFound);
    }
    if (!group->IsOver()) return refusal(stillOngoing);
    const std::optional<Json> reward = group->Reward();
    // Winning nothing is a success too, and the entry stays until it is confirmed.
    if (!reward) return {{"result", "success"}, {"reason", "not ranked"}};
    return {{"result", "success"}, {"reason", ""}, {"reward", *reward}};
}

// Succeeds without a group as well, so a phone that missed the first answer can send the
// confirmation again.
Reply CompetitionService::Confirm(const Call& call) {
    if (const auto group = GroupOf(call)) {
        if (!group->IsOver()) return Reply::Result("failure", stillOngoing);
        const std::string type = TypeOf(call.competition);
        call.player.at("entries").erase(type);
        call.player["confirmed"][type] = group->round.season;
        // The group holds copies of what it needs, so it outlives the erased entry. Each device
        // keeps only the ids of the last group it closed per type.
        call.player["closedBy"][type][call.body.at("deviceId").get<std::string>()] = group->Ids();
    }
    return Reply::Result("success");
}

Reply CompetitionService::GetRankings(const Request& request) {
    return Reply::Of(
        {{"result", "success"}, {"reason", ""}, {"rankings", RankingsFor(Authenticate(request))}});
}

Reply CompetitionService::GetRankingDocuments(const Request& request) {
    const std::string userId = Authenticate(request);
    if (!NamesDevice(request.JsonBody())) return Reply::Result("failure", invalidInput);
    // A player who has never joined counts as unknown, though Player has just made a record for
    // him.
    if (Player(userId).at("joins") == 0) return Reply::Result("failure", "user not found");
    Json groups = Json::array();
    for (const Competition competition : allCompetitions) {
        // A group whose round has ended is still listed until its entry is confirmed.
        if (const auto group = GroupOf(userId, competition)) groups.push_back(group->Document(Servers()));
    }
    return Reply::Of({{"result", "success"},
                      {"reason", ""},
                      {"rankings", RankingsFor(userId)},
                      {"groups", std::move(groups)},
                      {"serverTime", DateText(UtcNow())}});
}

// All that waits to be claimed, added up.
Reply CompetitionService::GetReward(const Request& request) {
    const std::string userId = Authenticate(request);
    Json sum = Json::object();
    Json rankingIds = Json::array();
    for (const Competition competition : allCompetitions) {
        const auto group = GroupOf(userId, competition);
        if (!group || !group->IsOver()) continue;
        const std::optional<Json> reward = group->Reward();
        if (!reward) continue;
        rankingIds.push_back(group->round.RankingId());
        // Two rewards with 3 and 5 of the same item add up to 8. The entries stay, so asking again
        // gives the same sum.
        for (const auto& [item, count] : reward->items())
            sum[item] = sum.value(item, 0) + count.get<int>();
    }
    return Reply::Of({{"result", "success"}, {"reason", ""}, {"reward", sum}, {"rankingIds", rankingIds}});
}

Reply CompetitionService::UpdateDeviceId(const Request& request) {
    const std::string userId = Authenticate(request);
    const Json body = request.JsonBody();
    if (!NamesDevice(body)) return Reply::Result("failure", invalidInput);
    Player(userId)["deviceId"] = body.at("deviceId");
    return Reply::Result("success");
}

std::string CompetitionService::Authenticate(const Request& request) {
    return Servers().Get<AccountService>().Authenticate(request);
}

// Indexing adds a null member for a new user, filled here so that the handlers can use at() on it.
// Another user's first request may move the records in memory, so don't hold the reference beyond
// the request.
Json& CompetitionService::Player(const std::string& userId) {
    Json& player = State()[userId];
    if (player.is_null())
        player = {{"deviceId", ""}, {"joins", 0}, {"entries", Json::object()}, {"confirmed", Json::object()}};
    return player;
}

// Gives the group as it stands at this moment. Nothing means that the player hasn't joined or has
// already confirmed.
std::optional<CompetitionGroup> CompetitionService::GroupOf(const std::string& userId,
                                                            Competition competition) {
    const Json& entries = Player(userId).at("entries");
    const auto entry = entries.find(TypeOf(competition));
    if (entry == entries.end()) return std::nullopt;
    return CompetitionGroup(competition, userId, *entry, UtcNow());
}

std::optional<CompetitionGroup> CompetitionService::GroupOf(const Call& call) {
    auto group = GroupOf(call.userId, call.competition);
    // The entry is found by the type of competition alone, so this turns away a request about a
    // different ranking of that type.
    if (group && call.body.at("rankingId") != group->round.RankingId()) return std::nullopt;
    return group;
}

Json CompetitionService::RankingsFor(const std::string& userId) {
    const Json& entries = Player(userId).at("entries");
    Json rankings = Json::array();
    for (const Competition competition : allCompetitions) {
        const auto entry = entries.find(TypeOf(competition));
        // A player sees the round that he joined until he confirms it, even after its end, and
        // otherwise the current one.
        const Round round = entry == entries.end() ? Round::At(competition, UtcNow())
                                                   : CompetitionGroup::RoundOf(competition, *entry);
        rankings.push_back(round.Document(UtcNow()));
    }
    return rankings;
}

// The player must have an entry, as the group is used without a check. The callers find or store
// one first. The table goes out twice: within the group, and under the name that the particular
// call uses.
Reply CompetitionService::GroupReply(const Call& call, std::string_view tableName, std::string_view result) {
    const Json group = GroupOf(call.userId, call.competition)->Document(Servers());
    return Reply::Of({{"result", result},
                      {"reason", ""},
                      {tableName, group.at("leaderboard")},
                      {"group", group},
                      {"remainingTime", group.at("remainingTime")},
                      {"isOver", group.at("isOver")}});
}

}  // namespace backend
