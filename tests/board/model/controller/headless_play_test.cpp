#include "board/model/controller/headless_play.h"

#include "board/model/controller/instant_view.h"
#include "support/plain_game.h"

#include <gtest/gtest.h>

namespace board {
namespace {

TEST(HeadlessPlayTest, PlaysFromTheFirstTapToFailure) {
    InstantView view;
    const auto board =
        LoadBoard(std::make_shared<PlainGame>(), FullBoardPicture(), {.moves = 5, .view = &view});
    HeadlessPlay play(*board);
    ASSERT_TRUE(play.Start());
    for (int tap = 0; tap < 5; ++tap) {
        const InteractionPtr best = board->GetBestInteraction();
        ASSERT_TRUE(best);
        ASSERT_TRUE(play.Tap(*best->InputTiles()[0]));
    }
    EXPECT_TRUE(play.HasLost());
    EXPECT_EQ(board->AllowedMove(), 0);
}

}  // namespace
}  // namespace board
