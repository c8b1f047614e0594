/*
 * Loads levels that use special settings, runs the level checks on a still board and then plays
 * them by hints with several seeds. PlayByHints returns a checksum for each turn, so two plays of
 * one seed can be compared turn by turn. The same plays show that a cloned board can be played on
 * without touching its source. All plays of a level share one game object, while each has its own
 * view and board.
 */
#include "board/level/convert/still_board.h"
#include "board/level/json/json_serialization_manager.h"
#include "board/level/verify/level_verify.h"
#include "engine/core/files.h"
#include "support/folders.h"
#include "support/framework_play.h"
#include "support/logged_errors.h"

#include <gmock/gmock.h>

namespace board {
namespace {

// Plays the hint until the level ends, each turn first on a copy. Gives the checksum after each.
std::vector<uint64_t> PlayByHints(PlayGameController& board) {
    std::vector<uint64_t> checksums;
    HeadlessPlay play(board);
    EXPECT_TRUE(play.Start());
    // Stops at the first failed expectation too, since a tap that is refused might not bring the
    // end any nearer.
    while (!play.HasEnded() && !testing::Test::HasFailure()) {
        // Kept as an index, because the copy has tiles of its own and the same place must be
        // looked up on both boards.
        const int tile = board.GetBestInteraction()->InputTiles()[0]->Index();
        const uint64_t before = Checksum(board);
        const auto copy = board.Clone();
        EXPECT_TRUE(HeadlessPlay(*copy).Tap(*copy->GetTile(tile)));
        EXPECT_EQ(Checksum(board), before);
        EXPECT_TRUE(play.Tap(*board.GetTile(tile)));
        checksums.push_back(Checksum(board));
        // The cast needs a board made with a NotingView, as playSeed does. With a lag the copy may
        // differ from the board after the tap, so the two are compared only without one.
        if (!static_cast<const NotingView*>(board.View())->lag) EXPECT_EQ(Checksum(*copy), checksums.back());
    }
    return checksums;
}

class LevelWithSettingsTest : public testing::TestWithParam<const char*> {};

TEST_P(LevelWithSettingsTest, PassesTheChecksAndIsWonAlikeByEveryPlayOfASeed) {
    engine::FrameLoop loop(engine::MakeVirtualClock());
    const auto game = std::make_shared<FrameworkGame>();
    const std::string level =
        engine::ReadFile(SourceFolder() / "tests/board/levels" / (GetParam() + std::string(".json"))).value();
    const LoggedErrors errors;
    StillBoard still(game);
    ASSERT_EQ(JsonSerializationManager::Load(still, level).message, "");
    EXPECT_THAT(LevelVerifyUtility::CheckLevel(still).errorMessages, testing::IsEmpty());

    int wins = 0;
    const auto playSeed = [&](int seed, double lag) {
        NotingView view;
        view.lag = lag;
        PlayGameController board(game, {.view = &view, .seed = seed});
        EXPECT_EQ(JsonSerializationManager::Load(board, level).message, "");
        const std::vector<uint64_t> checksums = PlayByHints(board);
        wins += board.IsMissionCompleted();
        return checksums;
    };
    // Each seed is played three times, twice without lag and once with it. One win among the nine
    // plays is enough for the count below.
    for (int seed = 1; seed <= 3; ++seed) {
        EXPECT_EQ(playSeed(seed, 0), playSeed(seed, 0));
        playSeed(seed, 0.2);
    }
    EXPECT_GT(wins, 0);
    EXPECT_EQ(errors.Text(), "");
}

// Each value is both the level's file name without its ending and the suffix of the test's name,
// so it may hold only letters, digits and underscores.
INSTANTIATE_TEST_SUITE_P(Framework, LevelWithSettingsTest,
                         testing::Values("boss", "boss_entry", "camera_areas", "camera_chase", "mystery",
                                         "reverse_gravity", "spreaders"),
                         [](const auto& level) { return std::string(level.param); });

}  // namespace
}  // namespace board
