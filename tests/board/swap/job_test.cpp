/*
 * Compares the match search that runs as a job with the plain enumeration, and tests the bit board
 * on its own. Offers are turned into lines of text, so order, priority and tiles are compared at
 * once. Tile indices run along the bottom row first, then up row by row.
 */
#include "board/entities/paths/walls.h"
#include "board/model/grid/normal_piece.h"
#include "board/model/grid/tile_lock.h"
#include "board/swap/job/bit_board.h"
#include "board/swap/job/match3_interaction_strategy_to_job.h"
#include "engine/core/random.h"
#include "swap_play.h"

#include <gmock/gmock.h>

namespace board {
namespace {

constexpr SwapOptions byJob{.matcher = SwapOptions::Matcher::Job};

// Input tiles come first, then targets: "2 : 21 20 : 22 23" is priority 2, a swap of 21 and 20,
// and the cubes 22 and 23 that complete the match.
std::vector<std::string> Described(const Interactions& offers) {
    std::vector<std::string> lines;
    for (const InteractionPtr& offer : offers) {
        std::string& line = lines.emplace_back(std::to_string(offer->Priority()));
        for (const std::span<Tile* const> tiles : {offer->InputTiles(), offer->TargetTiles()}) {
            line += " :";
            for (const Tile* tile : tiles)
                line += " " + std::to_string(tile->Index());
        }
    }
    return lines;
}

TEST(MatchJobTest, FindsWhatThePlainEnumerationFindsInTheSameOrder) {
    for (int seed = 0; seed < 24; ++seed) {
        engine::Random random(seed);
        // At least three rows of five letters leave room for the wall at (2, 1) and for the letter
        // that each row may change.
        std::vector<std::string> rows(static_cast<size_t>(random.Next(3, 14)),
                                      std::string(static_cast<size_t>(random.Next(5, 14)), '?'));
        for (std::string& row : rows)
            row[static_cast<size_t>(random.Next(0, 5))] = "?#."[random.Next(0, 3)];
        std::vector<std::string> found[2];
        for (const bool isJob : {false, true}) {
            // The seed is the same for both, so they search the same random board and differ in
            // the matcher only.
            SwapPlay play({rows.begin(), rows.end()}, isJob ? byJob : SwapOptions{}, {.seed = seed});
            play.SetColorCount(4);
            play.Put<RightWall>(2, 1);
            play.Load();
            found[isJob] = Described(play.Offers());
        }
        EXPECT_EQ(found[true], found[false]) << seed;
        EXPECT_FALSE(found[true].empty());
    }
}

TEST(MatchJobTest, KnowsAnyNumberOfColoursAndTheMovedPiece) {
    const std::string row(24, '0');
    SwapPlay play({row}, byJob);
    // Cubes 0 to 21 have a colour each, 22 and 23 repeat colour 20. Only moving the cube at 20 to
    // 21 makes three, and the lock on 23 makes that offer temporary.
    for (int x = 0; x < 24; ++x)
        play.Put<NormalPiece>(x, 0, ColorIndex(x > 21 ? 20 : x));
    play.Load();
    const TileLock lock(play.At(23, 0));

    const Interactions offers = play.Offers();
    ASSERT_THAT(Described(offers), testing::ElementsAre("2 : 21 20 : 22 23"));
    const auto& match = static_cast<const MatchInteraction&>(*offers[0]);
    EXPECT_EQ(match.SelectedPiece(), play.At(20, 0).Piece());
    EXPECT_TRUE(match.Temporary());
}

TEST(MatchJobTest, WithoutASwapItFindsStandingMatchesInsideTheArea) {
    SwapPlay play({"0001", "1222"});
    play.Load();
    const auto count = [&](const std::optional<BoardArea>& area, std::vector<int> indices) {
        return Match3InteractionStrategyToJob::GenerateMatchInteractionDataInJob(play.board, area, indices,
                                                                                 MatchOrigin::Scan)
            .size();
    };
    // The bottom row holds 222 from tile 1 and the top row 000 from tile 4. An area that ends at
    // column 2 cuts the first short, so one is left.
    EXPECT_EQ(count({}, {0, 1, 4, 7}), 2u);
    EXPECT_EQ(count(BoardArea{-1, 2, 0, 9}, {0, 1, 4, 7}), 1u);
    EXPECT_EQ(count({}, {}), 0u);
}

TEST(BitBoardTest, MovesAcrossChunksAndDumpsFromTheTop) {
    BitBoard wide(8, 8);
    wide.CreateField(3);
    wide.CreateField(-1);
    wide.SetBits(-1, 31);
    // No field was made for type 7, so tile 31 stays of type -1.
    wide.SetBits(7, 31);
    wide.Move(31, 32);
    EXPECT_EQ(wide.TypeAt(31), std::nullopt);
    EXPECT_EQ(wide.TypeAt(32), -1);

    BitBoard small(2, 2);
    small.CreateField(3);
    small.SetBits(3, small.ToIndex({0, 1}));
    EXPECT_EQ(small.ToString(), "type == 3\n10\n00\n\n");
}

}  // namespace
}  // namespace board
