#include "backend/rankings/round.h"

#include "engine/core/iso_date.h"

#include <algorithm>

#include <fmt/format.h>
#include <nlohmann/json.hpp>

namespace backend {
namespace {

constexpr engine::Moment firstSeasonStart(std::chrono::year(2024) / 1 / 6);
constexpr std::string_view racePrefix = "glintberry-race-";
constexpr std::array<int, Round::tierCount - 1> tierBoundaries{50, 80, 110};

constexpr const char* rankingRewards = R"({
    "1": {"coin": 1000, "infinity_heart": 120, "booster_rocket": 2, "booster_bomb": 2, "booster_rainbow": 2,
          "item_scoop": 1, "item_pastrybag": 1, "item_rollingpin": 1, "item_mixingbowl": 1},
    "2": {"coin": 600, "infinity_heart": 60, "booster_rocket": 1, "booster_bomb": 1, "item_scoop": 1,
          "item_rollingpin": 1},
    "3": {"coin": 400, "infinity_heart": 30, "booster_firecracker": 1, "item_scoop": 1},
    "4": {"coin": 200, "infinity_rocket": 30, "item_scoop": 1},
    "5": {"coin": 150, "infinity_rocket": 15},
    "6": {"coin": 100, "booster_rocket": 1},
    "7": {"coin": 100, "heart": 1},
    "8": {"coin": 75},
    "9": {"coin": 50},
    "10": {"coin": 50}})";

constexpr const char* raceRewards = R"({
    "1": {"coin": 500, "infinity_heart": 60, "booster_rocket": 1, "booster_bomb": 1, "booster_rainbow": 1,
          "item_scoop": 1, "item_pastrybag": 1, "item_rollingpin": 1, "item_mixingbowl": 1},
    "2": {"coin": 250, "infinity_heart": 30, "booster_bomb": 1, "item_scoop": 1},
    "3": {"coin": 100, "booster_rocket": 1}})";

SeasonCalendar CalendarOf(Competition competition) {
    return {std::chrono::days(competition == Competition::League ? 7 : 3)};
}

Json ByTier(const auto& valueOf) {
    Json map = Json::object();
    for (int tier = 1; tier <= Round::tierCount; ++tier)
        map[std::to_string(tier)] = valueOf(tier);
    return map;
}

Json RaceRules() {
    return {{"goal", Round::raceGoal},
            {"minimumLevelToClaimReward", ByTier([](int) { return Round::raceGoal; })}};
}

}  // namespace

int SeasonCalendar::SeasonAt(engine::Moment time) const {
    return std::max(static_cast<int>((time - firstSeasonStart) / length), 0) + 1;
}

engine::Moment SeasonCalendar::Start(int season) const {
    return firstSeasonStart + length * (season - 1);
}

std::string DateText(engine::Moment utc) {
    return engine::ToIso8601(utc);
}

engine::Moment DateIn(const Json& text) {
    if (const auto date = engine::ParseIso8601(text.get<std::string>())) return *date;
    throw std::runtime_error(text.dump() + " is no date");
}

// Rounded up, so that a countdown never ends before its round.
int64_t SecondsLeft(engine::Moment now, engine::Moment end) {
    return std::max<int64_t>(std::chrono::ceil<std::chrono::seconds>(end - now).count(), 0);
}

std::string TypeOf(Competition competition) {
    constexpr std::array names{"rush", "league", "race"};
    return names.at(static_cast<size_t>(competition));
}

std::optional<Competition> CompetitionOf(std::string_view rankingId) {
    if (rankingId.starts_with(racePrefix)) return Competition::Race;
    if (rankingId == TypeOf(Competition::Rush)) return Competition::Rush;
    if (rankingId == TypeOf(Competition::League)) return Competition::League;
    return std::nullopt;
}

Round Round::At(Competition competition, engine::Moment time) {
    return {competition, CalendarOf(competition).SeasonAt(time)};
}

int Round::TierOfLevel(int level) {
    return 1 + static_cast<int>(std::ranges::upper_bound(tierBoundaries, level) - tierBoundaries.begin());
}

std::string Round::RankingId() const {
    return competition == Competition::Race ? fmt::format("{}{}", racePrefix, season) : TypeOf(competition);
}

engine::Moment Round::Start() const {
    return CalendarOf(competition).Start(season);
}

engine::Moment Round::End() const {
    return CalendarOf(competition).End(season);
}

std::string Round::GroupId(int tier) const {
    return fmt::format("{}-{}-tier{}", TypeOf(competition), season, tier);
}

Json Round::Rewards() const {
    return Json::parse(competition == Competition::Race ? raceRewards : rankingRewards);
}

Json Round::Document(engine::Moment now) const {
    const Json groupSizes = ByTier([this](int) { return GroupSize(); });
    const std::string end = DateText(End());
    return {{"rankingId", RankingId()},
            {"seasonNumber", season},
            {"rankingType", TypeOf(competition)},
            {"rewardInfo", Rewards()},
            {"groupSizeInfo", groupSizes},
            {"tierClassificationInfo", tierBoundaries},
            {"tierGroupMap", ByTier([this](int tier) { return GroupId(tier); })},
            {"tierGroupCapacityMap", groupSizes},
            {"startTime", DateText(Start())},
            {"endTime", end},
            {"lastTimeToJoin", end},
            {"lastTimeToCreateTable", end},
            {"metaData", competition == Competition::Race ? RaceRules() : Json::object()},
            {"isAlive", now < End()},
            {"isJoinable", now < End()}};
}

}  // namespace backend
