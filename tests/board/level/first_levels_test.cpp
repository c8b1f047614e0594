/*
 * Plays the first five shipped levels to their end with a fixed seed, each time tapping the first
 * tile of the move that GetBestInteraction proposes. A level passes when it is won with more than
 * five moves left.
 */
#include "board/level/json/json_serialization_manager.h"
#include "board/level/verify/level_verify.h"
#include "board/model/controller/headless_play.h"
#include "board/model/controller/instant_view.h"
#include "engine/core/files.h"
#include "support/folders.h"
#include "support/level_game.h"

#include <fmt/format.h>
#include <gtest/gtest.h>

namespace board {

// Players meet these before anything else: whoever just taps what can be tapped must win them.
TEST(FirstLevelsTest, AreWonWithoutThinking) {
    for (int number = 1; number <= 5; ++number) {
        SCOPED_TRACE(number);
        const auto text = engine::ReadFile(SourceFolder() / fmt::format("assets/levels/{}.txt", number));
        ASSERT_TRUE(text);
        InstantView view;
        PlayGameController board(std::make_shared<LevelGame>(), {.view = &view, .seed = 7});
        ASSERT_EQ(JsonSerializationManager::Load(board, *text).message, "");
        HeadlessPlay play(board);
        ASSERT_TRUE(play.Start());

        while (!play.HasEnded()) {
            // While the level has not ended there has to be a move; a missing one stops the test
            // before it is dereferenced.
            const InteractionPtr move = board.GetBestInteraction();
            ASSERT_TRUE(move);
            ASSERT_TRUE(play.Tap(*move->InputTiles()[0]));
        }

        EXPECT_TRUE(play.HasWon());
        EXPECT_GT(board.AllowedMove(), 5);
    }
}

}  // namespace board
