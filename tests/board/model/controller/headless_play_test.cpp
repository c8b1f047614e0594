/*
 * Plays whole games of random taps on a 9x9 board and demands that after each tap it has settled,
 * is full and offers a move.
 */
#include "board/model/controller/headless_play.h"

#include "board/model/controller/instant_view.h"
#include "support/plain_game.h"

#include <gtest/gtest.h>

namespace board {
namespace {

TEST(HeadlessPlayTest, EveryTurnLeavesAFullBoardWithAMove) {
    InstantView view;
    for (const int seed : {1, 2, 3, 4}) {
        const auto board =
            LoadBoard(std::make_shared<PlainGame>(), FullBoardPicture(), {.seed = seed, .view = &view});
        HeadlessPlay play(*board);
        ASSERT_TRUE(play.Start());
        // Seeded like the board, so a failing game can be repeated.
        engine::Random taps(static_cast<uint64_t>(seed));
        while (!play.HasEnded()) {
            ASSERT_TRUE(play.Tap(*board->GetTile(taps.Next(0, 81))));
            for (int index = 0; index < 81; ++index) {
                const Tile& tile = *board->GetTile(index);
                ASSERT_TRUE(tile.Piece() && !tile.IsLocked() && !tile.IsLockedDrop()) << tile.ToString();
            }
            ASSERT_TRUE(board->GetBestInteraction());
        }
        // Random taps use up the 30 moves without completing the mission.
        EXPECT_TRUE(play.HasLost());
        EXPECT_EQ(board->UsedMove(), 30);
    }
}

}  // namespace
}  // namespace board
