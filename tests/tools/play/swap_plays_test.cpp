/*
 * Plays small swap levels to their end twice, under RuleSet::Swap and RuleSet::SwapByJob, and
 * expects the same last board from both. PlayOut does one such play and checks that the level is
 * valid and the board came to rest. A separate test drives a BoardSession through its text
 * commands.
 */
#include "board/level/verify/level_verify.h"
#include "board/model/rules/interaction_strategy.h"
#include "engine/core/frame_loop.h"
#include "support/folders.h"
#include "tools/play/board_session.h"
#include "tools/play/solve.h"

#include <algorithm>

#include <gmock/gmock.h>

namespace tools {
namespace {

class SwapPlays : public testing::TestWithParam<std::string> {
protected:
    // The checksum of its last board.
    uint64_t PlayOut(RuleSet rules, Skill skill, int seed) {
        const auto level =
            LevelSource::Read(SourceFolder() / "tests/board/swap/levels" / (GetParam() + ".json"), rules);
        if (level.HasError()) throw std::runtime_error(level.message);
        const auto play = level.data.NewPlay(seed);
        EXPECT_THAT(board::LevelVerifyUtility::CheckLevel(play->board).errorMessages, testing::IsEmpty());
        // Best gets two moves here, while Hint plays with as many as the level gives.
        if (skill == Skill::Best) play->board.SetAllowedMove(2);

        Solve(*play, *MakeSolver(skill));

        EXPECT_TRUE(play->headless.HasEnded());
        EXPECT_GT(play->board.UsedMove(), 0);
        EXPECT_TRUE(std::ranges::none_of(play->board.Tiles(), &board::Tile::IsLocked));
        EXPECT_FALSE(play->board.Initializer().InteractionStrategy().IsUnstable(
            play->board, play->board.CreateCurrentCameraBoardArea()));
        return board::Checksum(play->board);
    }

    engine::FrameLoop loop{engine::MakeVirtualClock()};
};

TEST_P(SwapPlays, EndAndGoAlikeWithEitherStrategy) {
    for (int seed = 1; seed <= 3; ++seed) {
        const Skill skill = seed == 1 ? Skill::Best : Skill::Hint;
        // Skill and seed are the same in both calls, so the rule set is the one argument that
        // differs.
        EXPECT_EQ(PlayOut(RuleSet::Swap, skill, seed), PlayOut(RuleSet::SwapByJob, skill, seed)) << seed;
    }
}

INSTANTIATE_TEST_SUITE_P(Levels, SwapPlays,
                         testing::Values("open", "holes", "side_drops", "walls_and_locks", "camera"),
                         [](const auto& level) { return level.param; });

TEST(SwapSession, AHintIsACommandThatUsesAMove) {
    const engine::FrameLoop loop(engine::MakeVirtualClock());
    BoardSession session(LevelSource::Blank(6, 7, RuleSet::Swap).data.NewPlay(1));
    const std::string hints = session.Answer("hints");
    // A hint stands in the answer as a quoted command, so the text from "swap" up to the next
    // quote can be sent back as it is.
    const size_t start = hints.find("swap");

    // The board is 6 wide, so its last column is 5.
    EXPECT_THAT(session.Answer("swap 0 0 6 0"), testing::HasSubstr("no cell at 6 0"));
    EXPECT_THAT(session.Answer("tap 0 0"), testing::HasSubstr(R"("moves":30)"));
    EXPECT_THAT(session.Answer(hints.substr(start, hints.find('"', start) - start)),
                testing::HasSubstr(R"("moves":29)"));
}

}  // namespace
}  // namespace tools
