#include "support/game_play.h"

#include <gtest/gtest.h>

namespace game {

// A player who always takes the best move that the game would hint at.
TEST(LevelsTest, EveryLevelPlaysToItsEnd) {
    int won = 0;
    for (int number = 1; number <= 20; ++number) {
        SCOPED_TRACE(number);
        GamePlay game(number, 1);
        while (!game.play.HasEnded()) {
            const board::InteractionPtr move = game.board->GetBestInteraction();
            ASSERT_TRUE(move);
            ASSERT_TRUE(game.play.Tap(*move->InputTiles()[0]));
        }
        EXPECT_EQ(game.view.ends.size(), 1u);
        won += game.play.HasWon();
    }
    EXPECT_GT(won, 10);
}

// The same seed and the same taps give the same play.
TEST(LevelsTest, SeedRepeatsThePlay) {
    std::vector<uint64_t> sums;
    for (int round = 0; round < 2; ++round) {
        GamePlay game(3, 42);
        while (!game.play.HasEnded()) {
            const board::InteractionPtr move = game.board->GetBestInteraction();
            ASSERT_TRUE(game.play.Tap(*move->InputTiles()[0]));
        }
        sums.push_back(board::Checksum(*game.board));
    }
    EXPECT_EQ(sums[0], sums[1]);
}

}  // namespace game
