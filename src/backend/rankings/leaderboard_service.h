#pragma once

#include "backend/rankings/roster.h"
#include "backend/rankings/round.h"
#include "backend/service.h"

namespace backend {

// Ranks those who have uploaded a score among the team service's players and teams, whose levels rise with
// the clock. One season is always running.
class LeaderboardService final : public Service {
public:
    static constexpr const char* name = "marquel";

    explicit LeaderboardService(const Site& site);

private:
    // A request of a known account.
    struct Call {
        std::string userId;
        const Json& body;
    };
    // A player's place in a list. Of two with one score, the one who had it first is ahead.
    struct Standing {
        std::string userId, name, country;
        int score = 0;
        int secondScore = 0;
        engine::Moment scoredAt;
        const Json* metaData = nullptr;
    };
    using Standings = std::vector<Standing>;

    void OnSigned(std::string path, Reply (LeaderboardService::*handler)(const Call&));
    static Reply Success(Json members);
    static std::string TextIn(const Json& body, const char* key);
    static void Sort(Standings& standings);
    // The made-up players as they stand now, when their levels have risen since that moment.
    Standings MadeUpStandings(engine::Moment since) const;
    static void AddStored(Standings& standings, const Json& records, const char* scoreKey);
    // Keeps the time at which the score was first reached.
    void Store(Json& record, const Json& body, const char* scoreKey) const;

    Reply ListPlayers(const Call& call);
    Reply UpdatePlayer(const Call& call);
    Reply UpdateMetaData(const Call& call);
    Reply ListFriends(const Call& call);
    Reply ListTeams(const Call& call);
    Reply UpdateTeam(const Call& call);
    Standings PlayerStandings();
    static Json PlayerRow(const Standing& standing, const Roster& roster);

    Reply RegisterSeason(const Call& call);
    Reply UpdateSeason(const Call& call);
    Reply GetOngoingSeason(const Call& call);
    Reply GetSeasonLeaderboard(const Call& call);
    Reply GetTopPlayers(const Call& call);
    int SeasonNumber() const;
    std::string SeasonId() const;
    Json& SeasonRecords();
    Standings SeasonStandings();
    Json SeasonRow(const Standing& standing, const Roster& roster) const;
    // Null when he hasn't registered.
    Json OwnSeasonRow(const std::string& userId);
};

}  // namespace backend
