#include "backend/rankings/leaderboard_service.h"

#include <algorithm>

#include <nlohmann/json.hpp>

namespace backend {
namespace {

constexpr SeasonCalendar leaderboardSeasons{std::chrono::days(28)};
constexpr size_t seasonListLength = 100;
constexpr const char* noSuchSeason = "season not found";

}  // namespace

int LeaderboardService::SeasonNumber() const {
    return leaderboardSeasons.SeasonAt(UtcNow());
}

std::string LeaderboardService::SeasonId() const {
    return "season-" + std::to_string(SeasonNumber());
}

Json& LeaderboardService::SeasonRecords() {
    return *State().at("seasons").emplace(SeasonId(), Json::object()).first;
}

LeaderboardService::Standings LeaderboardService::SeasonStandings() {
    Standings standings = MadeUpStandings(leaderboardSeasons.Start(SeasonNumber()));
    AddStored(standings, SeasonRecords(), "score");
    Sort(standings);
    return standings;
}

Json LeaderboardService::SeasonRow(const Standing& standing, const Roster& roster) const {
    Json row = {{"userId", standing.userId},
                {"seasonId", SeasonId()},
                {"seasonNumber", SeasonNumber()},
                {"country", standing.country},
                {"name", standing.name},
                {"score", standing.score},
                {"scoreUpdatedAt", DateText(standing.scoredAt)},
                {"banned", false}};
    roster.AddExtras(row, standing.userId, standing.metaData ? *standing.metaData : Json());
    return row;
}

Json LeaderboardService::OwnSeasonRow(const std::string& userId) {
    const Standings standings = SeasonStandings();
    const auto own = std::ranges::find(standings, userId, &Standing::userId);
    return own == standings.end() ? Json() : SeasonRow(*own, Roster(Servers(), {userId}));
}

Reply LeaderboardService::RegisterSeason(const Call& call) {
    if (call.body.at("seasonId") != SeasonId()) return Reply::Result("failure", noSuchSeason);
    Json record = SeasonRecords().value(call.userId, Json::object());
    Json body = call.body;
    body["score"] = record.value("score", 0);
    Store(record, body, "score");
    SeasonRecords()[call.userId] = std::move(record);
    return Success({{"player", OwnSeasonRow(call.userId)}});
}

Reply LeaderboardService::UpdateSeason(const Call& call) {
    if (call.body.at("seasonId") != SeasonId()) return Reply::Result("failure", noSuchSeason);
    if (!SeasonRecords().contains(call.userId)) return Reply::Result("failure", "not registered");
    Store(SeasonRecords().at(call.userId), call.body, "score");
    return Reply::Result("success");
}

Reply LeaderboardService::GetOngoingSeason(const Call& call) {
    const engine::Moment end = leaderboardSeasons.End(SeasonNumber());
    const Json season = {{"seasonId", SeasonId()},
                         {"seasonNumber", SeasonNumber()},
                         {"startTime", DateText(leaderboardSeasons.Start(SeasonNumber()))},
                         {"endTime", DateText(end)},
                         {"isAlive", true}};
    return Success({{"season", season},
                    {"player", OwnSeasonRow(call.userId)},
                    {"remainingTime", SecondsLeft(UtcNow(), end)}});
}

Reply LeaderboardService::GetSeasonLeaderboard(const Call& call) {
    if (call.body.at("seasonId") != SeasonId()) return Reply::Result("failure", noSuchSeason);
    const Roster roster(Servers());
    Json reply = {{"player", OwnSeasonRow(call.userId)}, {"isSeasonOver", false}};
    Standings standings = SeasonStandings();
    const auto list = [&](const std::string& scope) {
        const auto own = std::ranges::find(standings, call.userId, &Standing::userId);
        reply[scope + "Rank"] = own == standings.end() ? 0 : own - standings.begin() + 1;
        Json& rows = reply[scope] = Json::array();
        for (size_t i = 0; i < std::min(standings.size(), seasonListLength); ++i)
            rows.push_back(SeasonRow(standings[i], roster));
    };
    list("global");
    std::erase_if(standings, [country = TextIn(call.body, "country")](const Standing& one) {
        return one.country != country;
    });
    list("local");
    return Success(std::move(reply));
}

Reply LeaderboardService::GetTopPlayers(const Call& call) {
    const Roster roster(Servers());
    const int count = ReadCount(call.body.at("count")).value_or(0);
    Json rows = Json::array();
    for (const Standing& standing : SeasonStandings()) {
        if (std::ssize(rows) < count) rows.push_back(SeasonRow(standing, roster));
    }
    return Success({{"topPlayers", rows}});
}

}  // namespace backend
