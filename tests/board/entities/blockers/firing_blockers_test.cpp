/*
 * Sets off blockers that do something when they break: pass a chain on, blast, end a line, grant
 * moves, send fly-aways or lay shade. Every test runs with and without view lag and must end the
 * same.
 */
#include "board/entities/blockers/firing_blockers.h"

#include "support/framework_play.h"

#include <gmock/gmock.h>

namespace board {
namespace {

using testing::ElementsAre;

// With a view that shows nothing, and with one that takes its time.
class FiringBlockers : public testing::TestWithParam<double> {
protected:
    void Start(FrameworkPlay& play) const {
        play.view.lag = GetParam();
        play.Start();
    }
};

TEST_P(FiringBlockers, AChainRunsUntilOneHoldsAndSetsOffWhatItReaches) {
    FrameworkPlay play({"1.111", "#1111", "....."});
    for (int x = 0; x < 5; ++x)
        play.Put<ChainObstaclePiece>(x, 0, x == 3 ? 2 : 1);
    play.Put<SquareExplosionPiece>(1, 1, 1);
    Start(play);
    // Links 0 to 2 break. The one at 3 has two points and holds, so 4 is never reached. The square
    // piece above link 1 goes off too and clears the cubes around it, but not those at 3 and 4.
    play.Hit(0, 0);
    EXPECT_EQ(play.Count(EntityIndex::CHAIN_OBSTACLE_PIECE), 2);
    EXPECT_THAT(play.BrokenPicture(), ElementsAre("x.x..", ".xx..", "xxx.."));
}

TEST_P(FiringBlockers, ALineEndsAtTheResistanceThatItBreaks) {
    FrameworkPlay play({"H1.23"});
    play.Put<LineResistancePiece>(2, 0, 1);
    Start(play);
    play.Hit(0, 0);
    EXPECT_THAT(play.BrokenPicture(), ElementsAre("xxx.."));
}

TEST_P(FiringBlockers, OthersGrantMovesSendFlyAwaysOrLayShade) {
    FrameworkPlay play({"#1###2#", ".1#.#2."}, {.moves = 10});
    play.Put<MovableDestroyWithShadeBlockerPiece>(0, 0, 1);
    play.Put<AddMovePiece>(3, 0, 1, 5);
    play.Put<FlyAwayBlockerPiece>(6, 0, 1, 2);
    Start(play);
    play.Hit(3, 0);
    EXPECT_EQ(play.board->AllowedMove(), 15);
    play.Hit(6, 0);
    EXPECT_EQ(play.view.CountBroken(EntityIndex::NORMAL_PIECE), 2);
    // Three of the tiles within one step exist, the blocker's own included, and each gets shade.
    play.Hit(0, 0);
    EXPECT_EQ(play.Count(EntityIndex::NORMAL_SHADE), 3);
}

INSTANTIATE_TEST_SUITE_P(Lag, FiringBlockers, testing::Values(0, 0.5));

}  // namespace
}  // namespace board
