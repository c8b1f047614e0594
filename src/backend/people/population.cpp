/*
 * Makes up a fixed crowd of players and teams from one seed. The constructor adds the teams first,
 * each with its members, and then fills up with players who have no team. All draws come from one
 * generator in a fixed order, so adding, removing or reordering a draw changes everybody after it.
 * Ids are numbered in the order of adding, which lets the Find methods go straight to a place in
 * the list.
 */
#include "backend/people/population.h"

#include "backend/people/homelands.h"
#include "engine/core/random.h"

#include <algorithm>
#include <charconv>

#include <fmt/format.h>

namespace backend {
namespace {

constexpr uint64_t sharedSeed = 20'260'101;
constexpr std::string_view playerPrefix = "guest-";
constexpr std::string_view teamPrefix = "team-";

// The upper bound of Next is exclusive, so the size itself is never drawn. The list must not be
// empty.
std::string AnyOf(const std::vector<std::string_view>& texts, engine::Random& random) {
    return std::string(texts[static_cast<size_t>(random.Next(0, static_cast<int>(texts.size())))]);
}

// The countries take turns, so the first teams are each country's large one. There aren't people enough for
// more than a few full ones.
int SizeOfTeam(size_t index, engine::Random& random) {
    constexpr size_t fullTeams = 3;
    // Returns without a draw. The ranges below leave out their upper bound, so the next teams have
    // 14 to 31 members, then 8 to 15, and the rest 1 to 5.
    if (index < fullTeams) return Population::teamCapacity;
    if (index < Homelands().size()) return random.Next(14, 32);
    if (index < 2 * Homelands().size()) return random.Next(8, 16);
    return random.Next(1, 6);
}

// An id ends in its place in the list.
template <typename T>
const T* FindNumbered(const std::vector<T>& all, std::string_view prefix, std::string_view id) {
    if (!id.starts_with(prefix)) return nullptr;
    size_t number = 0;
    std::from_chars(id.data() + prefix.size(), id.data() + id.size(), number);
    // "guest-12" leads to index 11. Comparing the whole id turns away "guest-012" and "guest-12x",
    // which also read as 12. Without digits, or with too many, the number stays 0 and nothing is
    // found.
    return number >= 1 && number <= all.size() && all[number - 1].id == id ? &all[number - 1] : nullptr;
}

}  // namespace

// Rounds down and stops at the last level: from level 10 at 0.5 a day, 5 days give 12. Negative
// days count as none, so nobody falls below the starting level.
int MadeUpPlayer::LevelAfter(double days) const {
    return static_cast<int>(
        std::min<double>(level + std::max(days, 0.0) * levelsPerDay, Population::lastLevel));
}

Population::Population(uint64_t seed) {
    engine::Random random(seed);
    while (teams.size() < teamCount)
        AddTeam(random);
    // The members of the teams count towards the total. About a third of the loners lose their
    // name, and DrawRivals passes over those.
    while (players.size() < playerCount) {
        MadeUpPlayer& loner = AddPlayer(players.size() % Homelands().size(), 1, random);
        if (random.Next(0, 3) == 0) loner.name.clear();
    }
}

// Built at the first call; the language lets only one thread do it while others wait.
const Population& Population::Shared() {
    static const Population shared(sharedSeed);
    return shared;
}

const MadeUpPlayer* Population::FindPlayer(std::string_view id) const {
    return FindNumbered(players, playerPrefix, id);
}

const MadeUpTeam* Population::FindTeam(std::string_view id) const {
    return FindNumbered(teams, teamPrefix, id);
}

void Population::AddTeam(engine::Random& random) {
    const size_t index = teams.size();
    const size_t country = index % Homelands().size();
    const Homeland& home = Homelands()[country];
    // Each pair of words once; a step through both lists keeps neighbours from sounding alike.
    const size_t turn = index / Homelands().size();
    // With 3 beginnings and 3 endings, turns 0 to 2 pair 0-0, 1-1 and 2-2, and turn 3 gives 0-1.
    // Pairs stay distinct for a full cycle only if the number of beginnings plus one shares no
    // factor with the number of endings.
    const size_t beginnings = home.teamBeginnings.size();
    MadeUpTeam team{
        .id = fmt::format("{}{}", teamPrefix, index + 1),
        .name = fmt::format("{}{}", home.teamBeginnings[turn % beginnings],
                            home.teamEndings[(turn + turn / beginnings) % home.teamEndings.size()]),
        .description = AnyOf(home.mottoes, random),
        .country = std::string(home.country),
        .badgeIndex = random.Next(0, badgeCount),
        .minLevel = turn % 3 == 2 ? 10 * random.Next(3, 11) : 0,
        .isClosed = turn % 5 == 3};
    // The member is a reference into the players' vector, good only until the next AddPlayer. The
    // first one added is the leader.
    for (int left = SizeOfTeam(index, random); left > 0; --left) {
        MadeUpPlayer& member = AddPlayer(country, team.minLevel, random);
        member.teamId = team.id;
        member.helpCount = random.Next(0, 3 * member.level);
        team.memberIds.push_back(member.id);
    }
    teams.push_back(std::move(team));
}

// The reference returned lasts until another player is added.
MadeUpPlayer& Population::AddPlayer(size_t country, int minLevel, engine::Random& random) {
    const Homeland& home = Homelands()[country];
    std::string name = AnyOf(home.names, random);
    if (random.Next(0, 3) > 0) name += std::to_string(random.Next(1, 100));
    // Most are early in the game, and few near its end.
    const double progress = random.NextDouble() * (0.4 + 0.6 * random.NextDouble());
    const int lowest = std::max(minLevel, 1);
    // Progress stays below 1, so nobody starts at the last level. With a minimum of 30 and a
    // progress of 0.5, the level is 30 + 195 = 225.
    return players.emplace_back(
        MadeUpPlayer{.id = fmt::format("{}{}", playerPrefix, players.size() + 1),
                     .name = std::move(name),
                     .country = std::string(home.country),
                     .level = lowest + static_cast<int>(progress * (lastLevel - lowest)),
                     .levelsPerDay = 2 * random.NextDouble() * random.NextDouble()});
}

}  // namespace backend
