#include "engine/core/files.h"
#include "engine/core/frame_loop.h"
#include "support/folders.h"
#include "support/kind_levels.h"
#include "tools/play/board_session.h"
#include "tools/play/entity_words.h"

#include <cstdlib>
#include <sstream>

#include <fmt/format.h>
#include <gtest/gtest.h>
#include <nlohmann/json.hpp>

// Plays that were recorded once, turn by turn: a rule that changes by accident shows here at once. When it
// was meant to change, record them anew and look at what became different:
//
//     RECORD_PLAYS=1 build/test/tools_tests --gtest_filter='*RecordedPlay*'
//
// Each lies in a file of its own beside the level, which stays as it is when the game's own level changes: a
// line for the start and one for each turn, with the tapped tile, the checksum of the board and that of
// the fields of all that stands or hides on it. The levels with names lie with the tests of the game's rules.

namespace tools {
namespace {

constexpr int seed = 20;

std::filesystem::path File(const std::string& name) {
    return SourceFolder() / "tests/tools/play/recorded" / name;
}

foundation::QorviResult<LevelSource> ReadLevel(const std::string& name) {
    if (name == "swap") return LevelSource::Read(File("swap.json"), RuleSet::Swap);
    const bool isNumber = std::isdigit(static_cast<unsigned char>(name.front()));
    return LevelSource::Read(isNumber ? File(name + ".json") : game::KindLevelFile(name));
}

uint64_t FieldsChecksum(board::PlayGameController& board) {
    std::string fields;
    for (const board::Tile* tile : board.Tiles()) {
        for (const board::Entity* entity : tile->Entities()) {
            // Cubes have nothing but their colour, and creators never change.
            if (!entity->Has(board::Trait::NormalPiece) && !entity->Has(board::Trait::Creator))
                fields += DescribeEntity(board, *entity).dump();
        }
        for (const board::Entity* entity : tile->HiddenEntities())
            fields += "hidden" + DescribeEntity(board, *entity).dump();
        fields += ';';
    }
    fields += std::to_string(board.GetTotalRemainMissionCount());
    uint64_t sum = 0;
    for (const char letter : fields)
        sum = sum * 1099511628211ull + static_cast<unsigned char>(letter);
    return sum;
}

// One tile for a tap; two for a swap, with a comma between them.
bool Touch(LevelPlay& play, std::string_view indices) {
    std::vector<board::Tile*> tiles;
    for (const std::string_view index : SplitWords(indices, ","))
        tiles.push_back(play.board.GetTile(Number(index)));
    return play.board.HandleUserInput(tiles) && play.headless.Settle();
}

std::string Line(std::string_view touched, const LevelPlay& play) {
    return fmt::format("{} {:016x} {:016x}\n", touched, board::Checksum(play.board),
                       FieldsChecksum(play.board));
}

// Nothing when the lines are the same.
std::string Difference(std::string_view recorded, std::string_view now) {
    if (recorded == now) return "";
    const auto board = [](std::string_view line) { return line.substr(0, line.rfind(' ')); };
    return board(recorded) == board(now) ? "only fields of the pieces differ, the board is the same "
                                           "(docs/levels.md, \"When a rule changes\")"
                                         : "the board is another";
}

void Record(const LevelSource& level, const std::filesystem::path& file) {
    const auto play = level.NewPlay(seed);
    play->headless.Start();
    std::string lines = Line("-1", *play);
    while (!play->headless.HasEnded()) {
        std::string touched;
        for (const auto best = play->board.GetBestInteraction(); const board::Tile* tile : best->InputTiles())
            touched += (touched.empty() ? "" : ",") + std::to_string(tile->Index());
        ASSERT_TRUE(Touch(*play, touched));
        lines += Line(touched, *play);
    }
    ASSERT_FALSE(engine::ReplaceFile(file, lines));
}

class RecordedPlay : public testing::TestWithParam<std::string> {};

TEST_P(RecordedPlay, GoesAsItWent) {
    engine::FrameLoop loop(engine::MakeVirtualClock());
    const auto level = ReadLevel(GetParam());
    ASSERT_EQ(level.message, "");
    const std::filesystem::path recorded = File(fmt::format("{}.play", GetParam()));
    if (std::getenv("RECORD_PLAYS")) Record(level.data, recorded);

    const auto text = engine::ReadFile(recorded);
    ASSERT_TRUE(text) << recorded << " is missing; how to record it stands at the top of this test";
    std::istringstream lines(*text);
    const auto play = level.data.NewPlay(seed);
    int turn = 0;
    for (std::string line; std::getline(lines, line); ++turn) {
        const std::string touched = line.substr(0, line.find(' '));
        if (turn == 0) {
            play->headless.Start();
        } else {
            ASSERT_TRUE(Touch(*play, touched)) << "turn " << turn;
        }
        ASSERT_EQ(Difference(line + "\n", Line(touched, *play)), "") << "turn " << turn;
    }
    EXPECT_GT(turn, 1);
    EXPECT_TRUE(play->headless.HasEnded());
}

const auto byName = [](const testing::TestParamInfo<std::string>& level) { return level.param; };
INSTANTIATE_TEST_SUITE_P(Levels, RecordedPlay, testing::Values("5", "12", "20", "swap"), byName);
INSTANTIATE_TEST_SUITE_P(Kinds, RecordedPlay, testing::ValuesIn(game::KindLevels()), byName);

}  // namespace
}  // namespace tools
