#pragma once

#include "backend/message.h"
#include "engine/core/moment.h"

#include <array>

namespace backend {

// Seasons of one length that follow each other without a gap, numbered from a fixed day.
struct SeasonCalendar {
    int SeasonAt(engine::Moment time) const;
    engine::Moment Start(int season) const;
    engine::Moment End(int season) const { return Start(season + 1); }

    std::chrono::days length;
};

// A date as the ranking services send and store it.
std::string DateText(engine::Moment utc);
engine::Moment DateIn(const Json& text);
// Never less than 0.
int64_t SecondsLeft(engine::Moment now, engine::Moment end);

enum class Competition { Rush, League, Race };
inline constexpr std::array allCompetitions{Competition::Rush, Competition::League, Competition::Race};

// "rush", "league" or "race".
std::string TypeOf(Competition competition);
// By a ranking's id, whatever its season.
std::optional<Competition> CompetitionOf(std::string_view rankingId);

// One season of one competition. It can be joined until it ends.
struct Round {
    static constexpr int tierCount = 4;
    static constexpr int raceGoal = 15;

    static Round At(Competition competition, engine::Moment time);
    static int TierOfLevel(int level);

    std::string RankingId() const;
    engine::Moment Start() const;
    engine::Moment End() const;
    int GroupSize() const { return competition == Competition::Race ? 5 : 50; }
    std::string GroupId(int tier) const;
    // By place.
    Json Rewards() const;
    Json Document(engine::Moment now) const;

    Competition competition;
    int season;
};

}  // namespace backend
