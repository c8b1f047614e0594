#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace engine {
class Random;
}

namespace backend {

struct MadeUpPlayer {
    std::string id;    // "guest-1" and so on
    std::string name;  // empty for some of those without a team
    std::string country;
    std::string teamId{};  // empty without a team
    int level = 1;
    double levelsPerDay = 0;
    int helpCount = 0;

    // The days count from whenever the asking service began.
    int LevelAfter(double days) const;
};

struct MadeUpTeam {
    std::string id;  // "team-1" and so on
    std::string name;
    std::string description;
    std::string country;
    int badgeIndex = 0;
    int minLevel = 0;
    bool isClosed = false;
    std::vector<std::string> memberIds{};  // the leader first
};

// The made-up people who fill the teams and the rankings: the same in every run, and never changed. What has
// become of the teams since, the team service knows.
class Population {
public:
    static constexpr int playerCount = 1500;
    static constexpr int teamCount = 300;
    static constexpr int teamCapacity = 50;
    static constexpr int lastLevel = 420;
    static constexpr int badgeCount = 95;

    explicit Population(uint64_t seed);
    // The one that all services share. Any thread may read it.
    static const Population& Shared();

    const std::vector<MadeUpPlayer>& Players() const { return players; }
    const std::vector<MadeUpTeam>& Teams() const { return teams; }
    // Null for an id that isn't a made-up one.
    const MadeUpPlayer* FindPlayer(std::string_view id) const;
    const MadeUpTeam* FindTeam(std::string_view id) const;

private:
    void AddTeam(engine::Random& random);
    MadeUpPlayer& AddPlayer(size_t country, int minLevel, engine::Random& random);

    std::vector<MadeUpPlayer> players;
    std::vector<MadeUpTeam> teams;
};

}  // namespace backend
