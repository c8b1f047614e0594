/*
 * Tests three settings that hold for a whole level: the weights of the piece colours, the scores
 * that earn stars, and the rules for spawning an entity. The spawn tests share a fixture whose
 * Start sets a condition and begins the game. After that CanSpawn answers whether another one is
 * allowed, Spawn counts it, and OnStartNewTurn opens the next turn.
 */
#include "board/level/model/global_settings.h"

#include "board/level/model/normal_piece_global_setting.h"
#include "board/level/model/spawn_piece_global_setting.h"
#include "support/level_game.h"

#include <gmock/gmock.h>

namespace board {

using testing::ElementsAre;

TEST(NormalPieceGlobalSettingTest, WeighsFavouredColoursByDifficulty) {
    NormalPieceGlobalSetting setting(6);
    NormalPieceGlobalSettingParameter parameter;
    using enum NormalPieceColorPriority;
    parameter.colorPriorities = {LOW, LOW, HIGH, NONE};

    setting.SetParameter(&parameter);
    // Four priorities are given for six colours; the two colours left out weigh nothing, just like
    // the one set to NONE.
    EXPECT_THAT(setting.Probabilities(), ElementsAre(100, 100, 163, 0, 0, 0));
    setting.ResetProbabilities(DynamicDifficulty::EASY);
    EXPECT_THAT(setting.Probabilities(), ElementsAre(100, 100, 284, 0, 0, 0));
    // The ratio is worked out for the difficulty passed in, not for the EASY weights set last: 163
    // / (100 + 100 + 163).
    EXPECT_FLOAT_EQ(setting.GetRatio(DynamicDifficulty::NORMAL, HIGH), 163.0f / 363);
}

TEST(ScoreGlobalSettingTest, CalculatesTheStars) {
    const auto game = std::make_shared<LevelGame>();
    game->scores.SetScores(EntityIndex::NORMAL_PIECE, {.destroyScore = 10, .hitScore = 10});
    // 50 cubes at 10 points
    const auto board = LoadBoard(game, {"01"}, {.moves = 20, .goal = 50});
    auto& setting = *board->GetGlobalSetting<ScoreGlobalSetting>(GlobalSettingIndex::SCORE);

    setting.CalculateScore(*board);

    EXPECT_THAT(setting.Scores(), ElementsAre(1100, 1600, 2100));
    EXPECT_EQ(setting.GetScore(1), 1100);
    // Stars count from 1 to 3, and a number outside that range gives 0.
    EXPECT_EQ(setting.GetScore(0), 0);
    EXPECT_EQ(setting.GetScore(4), 0);
}

class SpawnPieceGlobalSettingTest : public testing::Test {
protected:
    SpawnPieceGlobalSetting& Start(const SpawnConditionParameter& condition) {
        // The condition has to be in place before the game starts. Starting again lets one test
        // try several conditions on the same setting.
        setting.SetParameter(&condition);
        setting.OnStartGame(*board);
        return setting;
    }
    SpawnConditionParameter Condition() const {
        SpawnConditionParameter condition;
        // Far more than the board of eight tiles can hold, so this limit stays out of the way
        // until a test lowers it.
        condition.maxCount = 100;
        condition.spawnCountPerTurn = 1;
        condition.creatorEntity = jar;
        return condition;
    }

    // The order of these members matters: the jar is added to the game before the board is loaded
    // from it, and the setting needs the jar.
    std::shared_ptr<LevelGame> game = std::make_shared<LevelGame>();
    Jar* jar = game->AddTemplate<Jar>(1);
    std::unique_ptr<PlayGameController> board = LoadBoard(game, {"0123", "0123"});
    SpawnPieceGlobalSetting setting{jar};
};

TEST_F(SpawnPieceGlobalSettingTest, SpawnsSoOftenATurnAndEverySoManyTurns) {
    SpawnConditionParameter condition = Condition();
    condition.generateInterval = 3;
    Start(condition);
    const auto spawnsInNewTurn = [&] {
        setting.OnStartNewTurn(*board);
        int count = 0;
        // Spawns until the setting refuses, so the count is what one turn allows.
        for (; setting.CanSpawn(*board); ++count)
            setting.Spawn(*board);
        return count;
    };

    std::vector<int> spawned;
    for (int turn = 0; turn < 7; ++turn)
        spawned.push_back(spawnsInNewTurn());
    // With an interval of 3 and one spawn a turn, only the third and the sixth turn give one.
    EXPECT_THAT(spawned, ElementsAre(0, 0, 1, 0, 0, 1, 0));
}

TEST_F(SpawnPieceGlobalSettingTest, KeepsTheBoardBetweenItsLimits) {
    board->GetTile(0, 0)->AddOrUpdateEntity(*board->Arena().Make<Jar>(1));
    SpawnConditionParameter condition = Condition();

    condition.maxCount = 1;
    EXPECT_FALSE(Start(condition).CanSpawn(*board));
    // The maximum is still 1 and one jar stands on the board, yet the minimum of 2 lets another
    // come.
    condition.minCount = 2;  // goes before all other limits
    EXPECT_TRUE(Start(condition).CanSpawn(*board));
    condition = Condition();
    condition.maxRate = 0.1f;  // one of nine, the jar's own place counted again
    EXPECT_FALSE(Start(condition).CanSpawn(*board));
    // 1 / 9 is about 0.111, so a limit of 0.1 refuses it, while a limit of exactly 1 / 9 still
    // allows it.
    condition.maxRate = 1.0f / 9;
    EXPECT_TRUE(Start(condition).CanSpawn(*board));
    condition.spawnProbability = 0;
    EXPECT_FALSE(Start(condition).CanSpawn(*board));
}

// A blast takes what falls into it, so the board never holds the least number.
TEST_F(SpawnPieceGlobalSettingTest, FillsUpToTheLeastNumberOnlyOnceATurn) {
    SpawnConditionParameter condition = Condition();
    condition.minCount = 3;
    Start(condition);
    for (int turn = 0; turn < 2; ++turn) {
        int count = 0;
        // Three come although the condition allows one a turn, because the minimum goes first. The
        // bound of 10 ends the loop if the setting does not stop by itself.
        for (; count < 10 && setting.CanSpawn(*board); ++count)
            setting.Spawn(*board);
        EXPECT_EQ(count, 3);
        setting.OnStartNewTurn(*board);
    }
}

TEST_F(SpawnPieceGlobalSettingTest, StopsWhenTheMissionHasAllThatItNeeds) {
    board->GetTile(0, 0)->AddOrUpdateEntity(*board->Arena().Make<Jar>(1));
    DestroyEntityMission mission(jar);
    board->Missions().front() = &mission;
    SpawnConditionParameter condition = Condition();
    condition.minCount = 5;

    // One jar is on the board already. A goal of 2 leaves one to spawn, a goal of 1 leaves none,
    // and then even the minimum of 5 does not bring more.
    mission.SetGoal(2);
    EXPECT_TRUE(Start(condition).CanSpawn(*board));
    mission.SetGoal(1);
    EXPECT_FALSE(Start(condition).CanSpawn(*board));
}

}  // namespace board
