#include "board/model/controller/headless_play.h"
#include "board/model/controller/instant_view.h"
#include "support/plain_game.h"

#include <fmt/format.h>
#include <gtest/gtest.h>

namespace board {
namespace {

struct Turn {
    int x, y;
    uint64_t checksum;
};

// A play as it was recorded: after every tap the board must be the same, in every build. When a rule has
// changed on purpose, look at the boards and take over the turns that the failure prints.
const std::vector<Turn> recorded{
    {3, 0, 0x3b6d9cb43f73b72c}, {8, 5, 0xe993a5a89409f0b},  {4, 2, 0x6f06db075898f4b8},
    {4, 2, 0x76e038547b6dc7df}, {1, 3, 0x563ad0010c2940a4}, {0, 8, 0x4c61854630b90539},
    {8, 7, 0x1a715953bebd7d5c}, {7, 4, 0xb01a268e6bb02c85}, {7, 2, 0xb01a268e6bb02c85},
    {5, 6, 0xc864e256ac193f0},  {6, 0, 0xc864e256ac193f0},  {3, 3, 0xc864e256ac193f0},
    {8, 8, 0x444b3dea102a75dc}, {0, 3, 0x95f6a27c9d934a39}, {8, 3, 0x95f6a27c9d934a39},
    {8, 0, 0x542943954ead8d78}, {3, 2, 0x3b26ba338f502327}, {5, 5, 0x7f22f979aae6e732},
    {0, 8, 0x3d7505db13ad06de}, {1, 1, 0xd8f1ff76ec170f7b}, {5, 8, 0xe6472476bb76c9ca},
    {3, 0, 0xe6472476bb76c9ca}, {0, 2, 0xe6472476bb76c9ca}, {4, 7, 0xe6472476bb76c9ca},
};

TEST(RecordedPlayTest, GoesAsItWentBefore) {
    InstantView view;
    const auto board = LoadBoard(std::make_shared<PlainGame>(), FullBoardPicture(),
                                 {.moves = 40, .seed = 20260, .view = &view});
    HeadlessPlay play(*board);
    ASSERT_TRUE(play.Start());
    bool isSame = true;
    std::string turns;
    for (const Turn& turn : recorded) {
        ASSERT_TRUE(play.Tap(*board->GetTile(turn.x, turn.y)));
        const uint64_t checksum = Checksum(*board);
        isSame = isSame && checksum == turn.checksum;
        turns += fmt::format("    {{{}, {}, {:#x}}},\n", turn.x, turn.y, checksum);
    }
    EXPECT_TRUE(isSame) << "it went like this:\n" << turns;
}

}  // namespace
}  // namespace board
