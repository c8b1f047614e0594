/*
 * Works out a competition's table for one moment from the player's stored entry. The constructor
 * seeds a generator from the entry, draws the rivals, scores them by the clock, adds the player
 * and sorts. Reward, Table and Document then only read the sorted members. Since rivals are worked
 * out again for each group object, any change to the seed or to the order of draws changes the
 * rivals in groups already under way.
 */
#include "backend/rankings/competition_group.h"

#include "engine/core/random.h"

#include <algorithm>

#include <fmt/format.h>
#include <nlohmann/json.hpp>

namespace backend {
namespace {

using std::chrono::minutes;

// A rival sits down every few hours and wins a few levels in a row.
int ScoreAfter(engine::TimeSpan played, engine::Random habit) {
    constexpr minutes timeOfALevel(4);
    const int mostWins = habit.Next(1, 8);
    const int longestBreak = habit.Next(4, 24) * 60;
    int score = 1;
    // Some have played before the player joins.
    minutes session(habit.Next(-60, 240));
    // The draws come in the same order however long was played, so a later moment replays the same
    // sessions and the score never falls as time passes.
    for (; session < played; session += minutes(habit.Next(longestBreak / 2, longestBreak))) {
        const int wins = habit.Next(1, mostWins + 1);
        // A session still going on counts only the levels there was time for: 9 minutes after its
        // start, at most 2.
        score += static_cast<int>(std::min<int64_t>(wins, (played - session) / timeOfALevel));
    }
    return score;
}

}  // namespace

// Writes what the constructor reads back. The score of 0 dates from the moment of joining.
Json CompetitionGroup::NewEntry(Round round, int tier, int serial, const std::string& name,
                                engine::Moment now) {
    // The serials begin anew where the state is set back, and a phone knows the table that it had.
    return {{"season", round.season},
            {"tier", tier},
            {"serial", serial},
            {"table", fmt::format("table{}-{}", serial, DateText(now))},
            {"joinedAt", DateText(now)},
            {"name", name},
            {"score", 0},
            {"scoredAt", DateText(now)}};
}

Round CompetitionGroup::RoundOf(Competition competition, const Json& entry) {
    return {competition, entry.at("season")};
}

// An entry without a table gets a name made from its serial. The members are set in the order of
// their declaration, so round and serial are ready for those that use them.
CompetitionGroup::CompetitionGroup(Competition competition, const std::string& userId, const Json& entry,
                                   engine::Moment now)
    : round(RoundOf(competition, entry)),
      userId(userId),
      tier(entry.at("tier")),
      serial(entry.at("serial")),
      table(entry.value("table", fmt::format("table{}", serial))),
      now(now),
      createdAt(DateIn(entry.at("joinedAt"))),
      end(round.End()) {
    const Member player{userId, entry.at("name"), entry.at("score"), 1, DateIn(entry.at("scoredAt"))};
    // Season 12, serial 3, tier 2 and a competition of value 1 give 1200321. The user isn't part
    // of it, so players with the same four figures meet the same rivals.
    engine::Random random(static_cast<uint64_t>(((int64_t{round.season} * 1000 + serial) * 10 + tier) * 10 +
                                                static_cast<int>(competition)));
    members = DrawRivals(random);
    if (competition == Competition::Race) {
        RunRace(player, random);
    } else {
        ScoreInBursts(random);
    }
    // Added after the scoring, which would otherwise overwrite the player's own score. At equal
    // scores the earlier one stands first.
    members.push_back(player);
    std::ranges::stable_sort(members, {},
                             [](const Member& one) { return std::pair(-int64_t{one.score}, one.scoredAt); });
}

// From the player's tier, as far as it has enough.
std::vector<CompetitionGroup::Member> CompetitionGroup::DrawRivals(engine::Random& random) const {
    std::vector<const MadeUpPlayer*> people;
    for (const MadeUpPlayer& person : Population::Shared().Players()) {
        if (!person.name.empty()) people.push_back(&person);
    }
    // The partition is stable, so those of the tier come first and both parts stay shuffled.
    // People of other tiers fill the places left.
    std::ranges::shuffle(people, random);
    std::ranges::stable_partition(people,
                                  [this](auto* person) { return Round::TierOfLevel(person->level) == tier; });
    // Needs at least one named person fewer than the group's size, as the index is not checked.
    // Lanes start at 2 because the player has lane 1.
    std::vector<Member> rivals;
    for (size_t i = 0; std::ssize(rivals) < round.GroupSize() - 1; ++i)
        rivals.push_back({.userId = people[i]->id, .name = people[i]->name, .lane = static_cast<int>(i) + 2});
    return rivals;
}

// Gives each rival a generator of his own, so the number of sessions one plays doesn't shift the
// draws of the next. The scores stand still from the end on.
void CompetitionGroup::ScoreInBursts(engine::Random& random) {
    for (Member& rival : members)
        rival.score = ScoreAfter(std::min(now, end) - createdAt, engine::Random(random()));
}

void CompetitionGroup::RunRace(const Member& player, engine::Random& random) {
    std::array<engine::TimeSpan, 4> stepTimes{minutes(4), minutes(16), minutes(40), minutes(96)};
    // Varies each by up to a tenth, which is too little to change their order: 4.4 minutes at most
    // against 14.4 at least.
    for (engine::TimeSpan& step : stepTimes)
        step = step * random.Next(90, 111) / 100;
    // The race ends when the third fastest rival reaches the goal. This must precede the shuffle,
    // after which index 2 is no longer the third fastest.
    end = std::min(end, createdAt + stepTimes[2] * Round::raceGoal);
    // The tester may have set the clock back since.
    if (player.score >= Round::raceGoal) {
        end = std::min(end, player.scoredAt);
        now = std::max(now, end);
    }
    std::ranges::shuffle(stepTimes, random);
    for (size_t i = 0; i < members.size(); ++i) {
        // At 16 minutes a step, 50 minutes make 3 steps, the last of them scored at minute 48.
        // That moment puts rivals who reached the goal in the order of their arrival. More than
        // four rivals would make at() throw.
        const int64_t steps = (std::min(now, end) - createdAt) / stepTimes.at(i);
        members[i].score = static_cast<int>(std::clamp<int64_t>(steps, 0, Round::raceGoal));
        members[i].scoredAt = createdAt + stepTimes.at(i) * members[i].score;
    }
}

// The place is the index in the sorted members plus one, used as text to look up the reward. In a
// race, a player short of the goal wins nothing at any place.
std::optional<Json> CompetitionGroup::Reward() const {
    const auto player = std::ranges::find(members, userId, &Member::userId);
    const int leastScore = round.competition == Competition::Race ? Round::raceGoal : 0;
    const std::string place = std::to_string(player - members.begin() + 1);
    const Json rewards = round.Rewards();
    if (player->score < leastScore || !rewards.contains(place)) return std::nullopt;
    return std::make_optional(rewards.at(place));
}

Json CompetitionGroup::Table(const Roster& roster) const {
    Json table = Json::object();
    for (const Member& member : members) {
        // The id in the key keeps players of the same name apart. The object keeps its order, so
        // the rows stay sorted from the best down.
        Json& row =
            table[member.name + "|" + member.userId] = {{"userId", member.userId}, {"score", member.score}};
        Json metaData;
        if (round.competition == Competition::Race) metaData["laneNumber"] = member.lane;
        roster.AddExtras(row, member.userId, std::move(metaData));
    }
    return table;
}

// A race adds its table, since one season can hold several races of the same player and tier.
std::string CompetitionGroup::Id() const {
    const std::string id = round.GroupId(tier);
    return round.competition == Competition::Race ? fmt::format("{}-{}", id, table) : id;
}

std::array<std::string, 2> CompetitionGroup::Ids() const {
    return {fmt::format("{}-{}", round.RankingId(), round.season), Id()};
}

// The time left runs to the end of the round, though a race may be over sooner, as isOver tells.
Json CompetitionGroup::Document(Backend& servers) const {
    Json names = Json::object();
    std::vector<std::string> userIds;
    for (const Member& member : members) {
        names[member.userId] = member.name;
        userIds.push_back(member.userId);
    }
    return {{"_id", Id()},
            {"rankingId", round.RankingId()},
            {"seasonNumber", round.season},
            {"groupSize", round.GroupSize()},
            {"leaderboard", Table(Roster(servers, userIds))},
            {"nameInfo", std::move(names)},
            {"tier", tier},
            {"rewardInfo", round.Rewards()},
            {"createdAt", DateText(createdAt)},
            {"updatedAt", DateText(std::min(now, end))},
            {"isOver", IsOver()},
            {"remainingTime", SecondsLeft(now, round.End())}};
}

}  // namespace backend
