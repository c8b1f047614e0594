#include "engine/core/files.h"
#include "engine/core/frame_loop.h"
#include "support/folders.h"
#include "tools/play/board_session.h"

#include <cstdlib>
#include <sstream>

#include <fmt/format.h>
#include <gtest/gtest.h>

// Plays that were recorded once, turn by turn: a rule that changes by accident shows here at once. When it
// was meant to change, record them anew and look at what became different:
//
//     RECORD_PLAYS=1 build/test/tools_tests --gtest_filter='*RecordedPlay*'
//
// Each lies in a file of its own beside the level, which stays as it is when the game's own level changes: a
// line for the start and one for each turn, with the tapped tile and the checksum of the board.

namespace tools {
namespace {

constexpr int seed = 20;

std::filesystem::path File(const std::string& name) {
    return SourceFolder() / "tests/tools/play/recorded" / name;
}

std::string Line(int tile, const LevelPlay& play) {
    return fmt::format("{} {:016x}\n", tile, board::Checksum(play.board));
}

void Record(const LevelSource& level, const std::filesystem::path& file) {
    const auto play = level.NewPlay(seed);
    play->headless.Start();
    std::string lines = Line(-1, *play);
    while (!play->headless.HasEnded()) {
        board::Tile& tile = *play->board.GetBestInteraction()->InputTiles()[0];
        ASSERT_TRUE(play->headless.Tap(tile));
        lines += Line(tile.Index(), *play);
    }
    ASSERT_FALSE(engine::ReplaceFile(file, lines));
}

class RecordedPlay : public testing::TestWithParam<int> {};

TEST_P(RecordedPlay, GoesAsItWent) {
    engine::FrameLoop loop(engine::MakeVirtualClock());
    const auto level = LevelSource::Read(File(fmt::format("{}.json", GetParam())));
    ASSERT_EQ(level.message, "");
    const std::filesystem::path recorded = File(fmt::format("{}.play", GetParam()));
    if (std::getenv("RECORD_PLAYS")) Record(level.data, recorded);

    std::istringstream lines(engine::ReadFile(recorded).value_or(""));
    const auto play = level.data.NewPlay(seed);
    int turn = 0;
    for (std::string line; std::getline(lines, line); ++turn) {
        const int tile = std::stoi(line);
        if (turn == 0) {
            play->headless.Start();
        } else {
            ASSERT_TRUE(play->headless.Tap(*play->board.GetTile(tile))) << "turn " << turn;
        }
        ASSERT_EQ(Line(tile, *play), line + "\n") << "turn " << turn;
    }
    EXPECT_GT(turn, 1);
    EXPECT_TRUE(play->headless.HasEnded());
}

INSTANTIATE_TEST_SUITE_P(Levels, RecordedPlay, testing::Values(5, 12, 20), testing::PrintToStringParamName());

}  // namespace
}  // namespace tools
