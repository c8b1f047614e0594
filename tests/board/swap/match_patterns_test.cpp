/*
 * Checks which tiles a match of each shape clears and which piece it leaves. A shape is given as
 * steps from the middle tile, drawn once as cubes and once as the broken tiles that are expected,
 * and tried in four rotations. The match is created at the middle tile, so the new piece is looked
 * for there.
 */
#include "board/entities/special_pieces.h"
#include "swap_play.h"

#include <gmock/gmock.h>

namespace board {
namespace {

using Cells = std::vector<Coordinate>;

// The cubes lie around the middle of the board; turned by so many quarters.
std::vector<std::string> ShapePicture(const Cells& cells, int quarters, char symbol) {
    // An x marks a broken tile among dots, as BrokenPicture draws it; any other symbol stands
    // among holes, so nothing can fall in or join the match.
    std::vector<std::string> rows(7, std::string(7, symbol == 'x' ? '.' : '#'));
    rows[3][3] = symbol;
    for (auto [x, y] : cells) {
        // A quarter turns (x, y) into (-y, x): (0, 2) becomes (-2, 0), which is letter 1 of row 3.
        // Cells must stay within three tiles of the middle.
        for (int turn = 0; turn < quarters; ++turn)
            x = -std::exchange(y, x);
        rows[static_cast<size_t>(3 - y)][static_cast<size_t>(3 + x)] = symbol;
    }
    return rows;
}

TEST(MatchPatternsTest, EachClearsItsTilesAndLeavesItsPieceInEveryRotation) {
    using enum EntityIndex;
    using enum SwapOptions::Crossing;
    struct Case {
        Cells cells;
        EntityIndex made;
        SwapOptions::Crossing crossing = Cross;
    };
    // Five cubes in a T, whose piece depends on the crossing rule.
    const Cells tee{{0, 1}, {0, -1}, {-1, 0}, {-2, 0}};
    const Case cases[]{{{{0, 1}, {0, 2}}, NONE},
                       {{{0, 1}, {0, 2}, {0, -1}}, LINE_PIECE},
                       {{{0, 1}, {0, 2}, {0, -1}, {0, -2}}, RAINBOW_PIECE},
                       {{{0, 1}, {1, 0}, {1, 1}, {0, -1}}, FLY_AWAY_PIECE},
                       {{{0, 1}, {0, 2}, {-1, 0}, {-2, 0}}, BOMB_PIECE},
                       {tee, CROSS_PIECE},
                       {tee, BOMB_PIECE, ThreeDouble}};
    for (const Case& shape : cases) {
        for (int quarters = 0; quarters < 4; ++quarters) {
            const std::vector<std::string> rows = ShapePicture(shape.cells, quarters, '2');
            SCOPED_TRACE(testing::PrintToString(rows));
            SwapPlay play({rows.begin(), rows.end()}, {.crossing = shape.crossing});
            // Loading without a start leaves the standing match alone until it is pushed below.
            play.Load();
            Interactions match;
            match.push_back(play.game->InteractionStrategy().CreateMatchData(play.board, play.At(3, 3),
                                                                             MatchOrigin::Input));
            play.board.PushState(GameStateIndex::PLAY, std::move(match));

            EXPECT_EQ(play.view.BrokenPicture(play.board), ShapePicture(shape.cells, quarters, 'x'));
            Entity* const made = play.At(3, 3).Piece();
            ASSERT_EQ(made ? made->Index() : NONE, shape.made);
            if (made && shape.made != RAINBOW_PIECE) EXPECT_EQ(made->GetColor(), ColorIndex(2));
            // The line piece lies across its match: an upright row of four gives H, a level one V.
            if (shape.made == LINE_PIECE) EXPECT_EQ(play.Picture()[3][3], quarters % 2 ? 'V' : 'H');
        }
    }
}

TEST(MatchPatternsTest, ASquareOnlyClearsInAGameWithoutFlyAways) {
    SwapPlay play({"00", "00"});
    play.game->templates.erase(EntityIndex::FLY_AWAY_PIECE);

    ASSERT_TRUE(play.Start());
    EXPECT_THAT(play.Picture(), testing::ElementsAre("..", ".."));
}

}  // namespace
}  // namespace board
