/*
 * Checks the colours a new board gets and what becomes of a board without a move. The boards come
 * from SwapPlay, which holds shuffling back until Shuffles is called, so a test can first see that
 * the board is stuck.
 */
#include "board/entities/locks/locks.h"
#include "swap_play.h"

#include <gmock/gmock.h>

namespace board {
namespace {

TEST(SwapColorsTest, ANewBoardHasNoMatchAndAMove) {
    for (const auto calculator : {SwapOptions::Calculator::Copying, SwapOptions::Calculator::NoClone}) {
        for (int seed = 0; seed < 40; ++seed) {
            // On the small one, chance alone often leaves no move.
            const std::vector<std::string_view> small{"???", "???"};
            // Seeds 0 to 3 take the full board and 4 to 7 the small one, each with 3, 4, 5 and 6
            // colours in turn.
            SwapPlay play(seed % 8 < 4 ? FullBoardPicture() : small, {.calculator = calculator},
                          {.seed = seed});
            play.SetColorCount(static_cast<size_t>(3 + seed % 4));
            play.Load();

            EXPECT_FALSE(play.HasMatch()) << seed;
            EXPECT_FALSE(play.Offers().empty()) << seed;
        }
    }
}

TEST(SwapShuffleTest, AStuckBoardIsShuffledAndAMoveIsPlantedIfNeedBe) {
    // The second has no three of a colour, so no order of it helps.
    const std::vector<std::string_view> pictures[]{{"0123", "2301", "0123"}, {"012", "345", "012"}, {"0123"}};
    for (int seed = 0; seed < 30; ++seed) {
        SwapPlay play(pictures[seed % 3], {}, {.seed = seed});
        play.SetColorCount(6);
        play.Load();
        ASSERT_TRUE(play.Offers().empty());
        play.Shuffles();
        // Odd seeds let the animation of the shuffle throw; the board must still become ready with
        // no tile left locked.
        play.view.isBroken = seed % 2;
        ASSERT_TRUE(play.play.Start());

        EXPECT_EQ(play.board.GetCurrentStateIndex(), GameStateIndex::READY) << seed;
        EXPECT_TRUE(play.view.broken.empty()) << seed;
        EXPECT_FALSE(play.Offers().empty() || play.HasLock()) << seed;
    }
}

TEST(SwapShuffleTest, WithNothingToShuffleOrNoRoomForAMoveTheGameIsOver) {
    // With locks there is no cube to shuffle. Without them, a match would fill the row of three,
    // and no swap inside it can bring one about.
    for (const bool isLocked : {false, true}) {
        SwapPlay play({"012"});
        for (int x = 0; isLocked && x < 3; ++x)
            play.Put<UnmovableMatchLock>(x, 0, 1);
        play.Shuffles();
        ASSERT_TRUE(play.Start());

        EXPECT_TRUE(play.play.HasLost());
        EXPECT_THAT(play.Picture(), testing::ElementsAre("012"));
    }
}

}  // namespace
}  // namespace board
