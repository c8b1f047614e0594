#include "game/social/race/service/vantrell_race_data.h"

#include "game/social/race/service/vantrell_race_user.h"

#include <gtest/gtest.h>

namespace game {
namespace {

services::MetaData MetaDataOf(const char* json) {
    return engine::JsonValue::Parse(json).Members();
}

TEST(VantrellRaceDataTest, OnlyAWholePositiveNumberIsAGoal) {
    for (const auto& [json, goal] :
         {std::pair(R"({"goal": 20})", 20), std::pair(R"({})", 15), std::pair(R"({"goal": "20"})", 15),
          std::pair(R"({"goal": 2.5})", 15), std::pair(R"({"goal": 0})", 15),
          std::pair(R"({"goal": 9999999999})", 15)}) {
        vantrell::RankingDocument season;
        season.metaData = MetaDataOf(json);
        EXPECT_EQ(VantrellRaceDataHelper::GetMaxScore(season), goal) << json;
    }
}

TEST(VantrellRaceDataTest, TheLeastScoreIsThatOfTheTierOfLevelTen) {
    vantrell::RankingDocument season;
    season.metaData = MetaDataOf(R"({"minimumLevelToClaimReward": {"1": 4, "2": "7"}})");
    for (const auto& [boundaries, least] :
         {std::pair(std::vector{11, 5}, 4), std::pair(std::vector{10, 20}, 7),
          std::pair(std::vector{1, 2, 3}, 15)}) {
        season.tierClassificationInfo = boundaries;
        EXPECT_EQ(VantrellRaceDataHelper::GetMinimumScoreToRequireReward(season, VantrellRaceUser()), least);
    }
}

}  // namespace
}  // namespace game
