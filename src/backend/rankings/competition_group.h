#pragma once

#include "backend/rankings/roster.h"
#include "backend/rankings/round.h"

namespace backend {

// One player and his made-up rivals at one moment. Only the player's entry is stored: who the rivals are and
// what they have scored follows from it and from the clock.
class CompetitionGroup {
public:
    // The serial tells a player's groups apart: a race can be joined again in the same season.
    static Json NewEntry(Round round, int tier, int serial, const std::string& name, engine::Moment now);
    static Round RoundOf(Competition competition, const Json& entry);

    CompetitionGroup(Competition competition, const std::string& userId, const Json& entry,
                     engine::Moment now);

    bool IsOver() const { return now >= end; }
    // For the player's place. None when it wins nothing.
    std::optional<Json> Reward() const;
    Json Document(Backend& servers) const;
    // The clients know a rush or league by its ranking's, and a race by its table's.
    std::array<std::string, 2> Ids() const;

    const Round round;

private:
    struct Member {
        std::string userId, name;
        int score = 0;
        int lane = 1;
        engine::Moment scoredAt{};
    };

    std::vector<Member> DrawRivals(engine::Random& random) const;
    void ScoreInBursts(engine::Random& random);
    void RunRace(const Member& player, engine::Random& random);
    Json Table(const Roster& roster) const;
    std::string Id() const;

    std::string userId;
    int tier, serial;
    std::string table;  // a race's
    engine::Moment now, createdAt, end;
    std::vector<Member> members;  // the best first
};

}  // namespace backend
