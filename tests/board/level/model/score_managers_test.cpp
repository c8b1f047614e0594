/*
 * Tests the managers that read score tables from JSON files. They find their files under the root
 * of engine::Resources, which is shared by the whole process, so the fixture points it at a
 * temporary folder and sets it back at the end. A test first writes the table it needs, then calls
 * Load and asks for values. The last test reads the tables that ship with the game instead.
 */
#include "board/level/model/entity_score_manager.h"
#include "board/level/model/mission_score_manager.h"
#include "board/level/model/score_variable_manager.h"
#include "engine/core/files.h"
#include "engine/core/resources.h"
#include "support/folders.h"
#include "support/level_game.h"

#include <limits>

#include <gtest/gtest.h>

namespace board {

namespace {

class ScoreManagersTest : public testing::Test {
protected:
    ScoreManagersTest() { engine::Resources::SetRoot(folder.Path()); }
    // Runs before the folder member is destroyed, so the root does not go on naming a folder that
    // is gone.
    ~ScoreManagersTest() override { engine::Resources::SetRoot({}); }

    void WriteTable(const char* name, std::string_view json) const {
        // ReplaceFile gives an error that is false on success. A failed assertion leaves only this
        // method, not the test that called it.
        ASSERT_FALSE(engine::ReplaceFile(folder.Path() / "tables/Plumeth" / name, json));
    }

    TemporaryFolder folder;
};

}  // namespace

TEST_F(ScoreManagersTest, KindsWithoutARowScoreLikeTheNormalPiece) {
    WriteTable("EntityScores_Match3.json", R"([
        {"EntityIndex": 1, "DifficultyPoint": 0.5, "HitScore": 10},
        {"EntityIndex": "BOMB_PIECE", "DifficultyPoint": 2, "HitScore": 40}])");
    EntityScoreManager scores;
    scores.Load();

    // The table names one kind by number and the other by name, and both are understood. The line
    // piece has no row and gets the 10 of the first.
    EXPECT_EQ(scores.GetHitScore(EntityIndex::BOMB_PIECE), 40);
    EXPECT_EQ(scores.GetHitScore(EntityIndex::LINE_PIECE), 10);
    EXPECT_EQ(scores.GetScore(EntityIndex::BOMB_PIECE, EntityScoreManager::ScoreType::None), 0);
    // Four pieces at 0.5 give 0.5 and not 2, so the result is not a plain sum.
    EXPECT_FLOAT_EQ(scores.GetEntityScore(*LoadBoard(std::make_shared<LevelGame>(), {"0123"})), 0.5f);
}

TEST_F(ScoreManagersTest, RatesMissionsByTheMove) {
    WriteTable(
        "MissionScores_Match3.json",
        R"([{"MissionIndex": "DESTROY_ENTITY", "EntityIndex1": "MOVABLE_BLOCKER_PIECE", "DifficultyPoint": 0.3}])");
    MissionScoreManager scores;
    scores.Load();
    const auto game = std::make_shared<LevelGame>();
    auto* const jar = game->AddTemplate<Jar>(1);
    const auto board = LoadBoard(game, {"01"}, {.moves = 25});
    DestroyEntityMission mission(jar);
    mission.SetGoal(20);
    mission.AfterInitialize(*board, board->Tiles());
    board->Missions().front() = &mission;

    // 0.3 points for each of 20 jars, spread over 25 moves: 0.3 * 20 / 25 = 0.24.
    EXPECT_FLOAT_EQ(scores.GetMissionScore(*board), 0.24f);
}

TEST_F(ScoreManagersTest, ADamagedTableGivesNothing) {
    // lowest() is the most negative float; min() would be the smallest positive one.
    constexpr float lowest = std::numeric_limits<float>::lowest();
    ScoreVariableManager variables;
    variables.Load();
    EXPECT_EQ(variables.GetValue(ScoreVariableKey::BonusScore), lowest) << "no table";

    WriteTable("ScoreVariables_Match3.json",
               R"([{"Key": "BonusScore", "Value": 50}, {"Key": "NoSuchKey", "Value": 1}])");
    variables.Load();
    // One unknown key makes the whole table count as not loaded, although its first row is valid.
    EXPECT_FALSE(variables.IsLoaded());
}

TEST_F(ScoreManagersTest, ReadsTheShippedTables) {
    // Replaces the temporary root set by the constructor, and has to come before the three loads.
    engine::Resources::SetRoot(SourceFolder() / "assets");
    EntityScoreManager scores;
    ScoreVariableManager variables;
    MissionScoreManager missions;
    scores.Load();
    variables.Load();
    missions.Load();

    EXPECT_GT(scores.GetHitScore(EntityIndex::NORMAL_PIECE), 0);
    EXPECT_GT(variables.GetValue(ScoreVariableKey::StarCriteria3), 0);
    EXPECT_TRUE(missions.IsLoaded());
}

}  // namespace board
