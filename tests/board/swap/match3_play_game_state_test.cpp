/*
 * Checks how pieces fall and refill: straight down, sideways past a blocker, and in cascades until
 * the board rests. Coordinates (x, y) count from the bottom left tile, while the pictures start
 * with the top row.
 */
#include "board/entities/blockers/durable_blockers.h"
#include "board/entities/paths/walls.h"
#include "swap_play.h"

#include <gmock/gmock.h>

namespace board {
namespace {

using testing::ElementsAre;

TEST(SideDropTest, AHoleUnderABlockerFillsFromBothSidesByTurns) {
    SwapPlay play({"2#3", "0.1", "#.#", "#.#", "#.#", "#.#"});
    play.Put<FixedBlockerPiece>(1, 4, 9);
    ASSERT_TRUE(play.Start());

    // The cubes slip in by turns, left side first, which stacks 0, 1, 2, 3 from the bottom up.
    EXPECT_THAT(play.Picture(), ElementsAre(".#.", ".X.", "#3#", "#2#", "#1#", "#0#"));
}

TEST(SideDropTest, StraightDropsComeFirstAndTheGapIsRefilledInTheSamePass) {
    SwapPlay play({"2##3", "0.#.", "#.#4"});
    play.Put<FixedBlockerPiece>(1, 1, 9);
    play.Load();
    play.board.PushState(GameStateIndex::PLAY);

    // Each drop is column and row, before and after: 3 falls straight from (3, 2) to (3, 1), 0
    // slips from (0, 1) to (1, 0), and 2 follows into the gap it left.
    EXPECT_EQ(play.view.drops, "32>31 01>10 02>01 ");
}

TEST(SideDropTest, NoneWhereAPieceComesFromAboveOrAWallIsInTheWay) {
    SwapPlay play({"#1#####", "0.#2##3", "#.##.#4"});
    // The two walls close both ways round the corner from the 2 to the gap at (4, 0).
    play.Put<RightWall>(3, 1);
    play.Put<TopWall>(3, 0);
    ASSERT_TRUE(play.Start());

    EXPECT_THAT(play.Picture(), ElementsAre("#.#####", "0.#2##3", "#1##.#4"));
}

TEST(CascadeTest, APieceMatchesWhereItLandsNotWhereItPasses) {
    for (const double lag : {0.0, 0.5}) {
        // The 0 passes the tile beside 00 without matching and lands at (2, 0); the 1 falls
        // through the hole and clears with 11.
        SwapPlay play({"##0##1", "00.##|", "23.11."});
        play.view.lag = lag;
        ASSERT_TRUE(play.Start());

        EXPECT_THAT(play.Picture(), ElementsAre("##.##.", "00.##|", "230...")) << lag;
    }
}

TEST(CascadeTest, RefillsMatchByThemselvesUntilTheBoardIsFullAndStill) {
    for (int seed = 1; seed <= 6; ++seed) {
        SwapPlay play({"CCCCC", ".....", ".#...", ".....", "...|.", "....."}, {}, {.seed = seed});
        play.SetColorCount(3);
        play.view.lag = seed % 2 * 0.2;
        ASSERT_TRUE(play.Start());

        EXPECT_GT(play.view.broken.size(), 0u);
        EXPECT_FALSE(play.HasMatch());
        EXPECT_THAT(play.Picture(), testing::Each(testing::Not(testing::HasSubstr("."))));
    }
}

TEST(CascadeTest, ABoardOfOneColourComesToRest) {
    // The goal lies far above the default of 1000 cubes, so that a win does not cut the cascade
    // short.
    SwapPlay play({"CCC", "???", "???"}, {}, {.goal = 1'000'000});
    play.SetColorCount(1);

    EXPECT_TRUE(play.Start());
    EXPECT_EQ(play.board.UsedMove(), 0);
}

}  // namespace
}  // namespace board
