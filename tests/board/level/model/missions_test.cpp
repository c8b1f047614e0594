/*
 * Tests how missions count what is left to do. A mission is built for a kind of entity, given its
 * goal or parameter, and then shown the board through AfterInitialize. After that the tests call
 * its event methods by hand, as a running game would, and read the remaining count. Some missions
 * count down from a goal, while others look at what stands on the board.
 */
#include "board/level/model/missions.h"

#include "board/level/model/global_settings.h"
#include "board/model/grid/normal_piece.h"
#include "support/level_game.h"

#include <gtest/gtest.h>

namespace board {

namespace {

class MissionsTest : public testing::Test {
protected:
    // Gives the mission the board to watch.
    template <typename T>
    T& Start(T& mission) {
        mission.AfterInitialize(*board, board->Tiles());
        return mission;
    }
    Jar& PlaceJar(int x, int hits) {
        // The arena makes the jar, and the caller gets a reference to change its durability later.
        auto* const jar = board->Arena().Make<Jar>(hits);
        board->GetTile(x, 0)->AddOrUpdateEntity(*jar);
        return *jar;
    }

    std::shared_ptr<LevelGame> game = std::make_shared<LevelGame>();
    // Digits are colour indexes, so this board holds three pieces of colour 0, the red that the
    // tests count.
    std::unique_ptr<PlayGameController> board = LoadBoard(game, {"012", "001"});
    NormalPiece red{ColorIndex(0)};
    NormalPiece yellow{ColorIndex(1)};
    Jar jar{1};
};

}  // namespace

TEST_F(MissionsTest, DestroyCountsDownToNothing) {
    DestroyEntityMission mission(&red);
    mission.SetGoal(2);
    Start(mission);
    Tile& tile = *board->GetTile(0, 0);

    EXPECT_EQ(mission.OnDestroyEntity(tile, yellow), MissionResult::NONE);
    // Each red piece that counts reports ACHIEVED, not just the one that reaches the goal. The
    // third finds nothing left, gives NONE and does not push the count below 0.
    EXPECT_EQ(mission.OnDestroyEntity(tile, red), MissionResult::ACHIEVED);
    EXPECT_EQ(mission.OnDestroyEntity(tile, red), MissionResult::ACHIEVED);
    EXPECT_EQ(mission.OnDestroyEntity(tile, red), MissionResult::NONE);
    EXPECT_EQ(mission.GetRemainCount(*board), 0);
    EXPECT_EQ(mission.GetInitialGoalCount(), 2);
}

TEST_F(MissionsTest, EliminateCountsWhatStandsOnTheBoardNow) {
    EliminateEntityMission mission(&red);
    Start(mission);
    EXPECT_EQ(mission.GetRemainCount(*board), 3);

    Tile& tile = *board->GetTile(0, 0);
    // The mission is not told of this, and its count still falls from 3 to 2, because it is taken
    // from the board.
    tile.DestroyEntityForce(Layer::PIECE);
    EXPECT_EQ(mission.GetRemainCount(*board), 2);

    tile.AddOrUpdateEntity(red);
    EXPECT_EQ(mission.OnCreateEntity(tile, red), MissionResult::CHANGED);
    EXPECT_EQ(mission.GetRemainCount(*board), 3);
}

TEST_F(MissionsTest, HitsAreCountedByDurability) {
    PlaceJar(0, 3);
    Jar& second = PlaceJar(1, 2);
    EliminateDurabilityEntityMission eliminate(&jar);
    HitEntityMission hit(&jar);
    GoalParameter automatic;
    automatic.SetAutoCalculated(true);
    // The goal comes from the board, so the parameter has to be set before Start: durabilities 3
    // and 2 make 5 hits.
    hit.SetParameter(&automatic);
    Start(eliminate);
    Start(hit);
    EXPECT_EQ(eliminate.GetRemainCount(*board), 5);
    EXPECT_EQ(hit.GetRemainCount(*board), 5);

    Tile& tile = *board->GetTile(1, 0);
    // Does by hand what a hit does to the jar, before the missions hear of it. The sum falls to 3
    // + 1 = 4.
    second.SetDurability(1);
    EXPECT_EQ(eliminate.OnHitEntity(tile, second), MissionResult::ACHIEVED);
    EXPECT_EQ(hit.OnHitEntity(tile, second), MissionResult::ACHIEVED);
    // The hit was counted just before, so the destruction must not count a second time.
    EXPECT_EQ(hit.OnDestroyEntity(tile, second), MissionResult::NONE);
    EXPECT_EQ(eliminate.GetRemainCount(*board), 4);
    EXPECT_EQ(hit.GetRemainCount(*board), 4);
}

TEST_F(MissionsTest, MergesCountInEitherOrder) {
    Entity* const line = game->templates[EntityIndex::LINE_PIECE];
    Entity* const bomb = game->templates[EntityIndex::BOMB_PIECE];
    MergeSpecialPieceMission mission(line, bomb);
    mission.SetGoal(2);
    Start(mission);

    // The mission was built with line and bomb, and the merge comes as bomb and line. A merge of
    // two lines or one without a partner does not count.
    EXPECT_EQ(mission.OnMergeSpecialPiece(bomb, line), MissionResult::ACHIEVED);
    EXPECT_EQ(mission.OnMergeSpecialPiece(line, line), MissionResult::NONE);
    EXPECT_EQ(mission.OnMergeSpecialPiece(line, nullptr), MissionResult::NONE);
    EXPECT_EQ(mission.GetRemainCount(*board), 1);
    EXPECT_EQ(mission.CompareTo(board->Arena().Make<MergeSpecialPieceMission>(line, bomb)), 0);
    EXPECT_NE(mission.CompareTo(board->Arena().Make<MergeSpecialPieceMission>(line, line)), 0);
}

TEST_F(MissionsTest, ScoreIsReachedAtTheFirstStar) {
    ScoreParameter stars;
    stars.scores = {1200, 1500, 1800};
    // The mission takes its goal from the score setting, so the stars have to be set before it
    // starts.
    board->FindGlobalSetting(GlobalSettingIndex::SCORE)->SetParameter(&stars);
    ReachScoreMission mission;
    Start(mission);
    EXPECT_EQ(mission.GetRemainCount(*board), 1200);

    mission.OnScore(700);
    mission.OnScore(800);
    // 1200 - (700 + 800) = -300: points beyond the first star make the count negative instead of
    // stopping at 0.
    EXPECT_EQ(mission.GetRemainCount(*board), -300);
}

}  // namespace board
