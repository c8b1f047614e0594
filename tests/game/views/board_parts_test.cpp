/*
 * Tests the outline pieces around a board, the mask texture over its visible cells, and two
 * animations that move or scale a piece. Boards are written as rows of text whose last string is
 * row 0, so y counts upwards. A test runs the stage's loop for some seconds to reach the moment it
 * wants to look at.
 */
#include "board/view/mask_generator.h"
#include "engine/graphics/texture.h"
#include "game/views/board/board_bounds.h"
#include "game/views/board/custom_tile_extension.h"
#include "game/views/board/custom_tile_view.h"
#include "support/board_stage.h"

#include <gmock/gmock.h>

namespace game {
namespace {

struct Frame {
    std::vector<std::string_view> board;
    int pieces;
};

TEST(BoardBoundsTest, DrawsCornersAndEdgesWhereTheBoardEnds) {
    const std::vector<Frame> frames{
        {{"###", "001"}, 4 + 2 + 2},          // a row: the last tile has no edge of its own
        {{"00#", "120"}, 5 + 1 + 1 + 2 + 1},  // five corners outward, one inward, edges above, below and left
    };
    for (const Frame& frame : frames) {
        BoardStage stage(frame.board);
        auto& bounds = stage.view->Object().Add<BoardBounds>();
        bounds.Redraw(*stage.view);
        EXPECT_EQ(bounds.PieceCount(), frame.pieces) << frame.board[0];
        // A second Redraw has to replace the pieces of the first, not add to them, so the count
        // stays at 8 or 10.
        bounds.Redraw(*stage.view);
        EXPECT_EQ(bounds.PieceCount(), frame.pieces);
        bounds.Abandon();
        EXPECT_EQ(bounds.PieceCount(), 0);
    }
}

TEST(MaskGeneratorTest, CoversVisibleCellsWithABorderAndCutsOuterCorners) {
    // The middle cell of nine.
    const std::vector<bool> middle{false, false, false, false, true, false, false, false, false};
    const auto alphaAt = [](const engine::Texture& texture, int x, int yFromBelow) {
        // Rows are stored from the top, four bytes a pixel with alpha last: in a texture 124 high,
        // y 0 from below is row 123.
        const auto place = static_cast<size_t>((texture.Height() - 1 - yFromBelow) * texture.Width() + x);
        return texture.Pixels()[place * 4 + 3];
    };
    using enum board::MaskGenerator::Corners;
    // Three cells and a border of 2 on both sides give 3 * 38 + 4 = 118 by 3 * 40 + 4 = 124. The
    // middle cell starts at (40, 42); with its border it covers x 38 to 79 and y 40 to 83.
    const auto sharp = board::MaskGenerator::CreateMaskTexture(2, 38, 40, 3, 3, middle, Sharp);
    EXPECT_EQ(sharp->Width(), 118);
    EXPECT_EQ(sharp->Height(), 124);
    EXPECT_EQ(alphaAt(*sharp, 38, 40), 255);
    EXPECT_EQ(alphaAt(*sharp, 79, 83), 255);
    EXPECT_EQ(alphaAt(*sharp, 37, 40), 0);
    EXPECT_EQ(alphaAt(*sharp, 80, 83), 0);

    // Without a border the middle cell covers x 76 to 151 and y 80 to 159. Seven pixels above the
    // cut corner its left edge is full again.
    const auto rounded = board::MaskGenerator::CreateMaskTexture(0, 76, 80, 3, 3, middle, Rounded);
    EXPECT_EQ(alphaAt(*rounded, 76, 80), 0);
    EXPECT_EQ(alphaAt(*rounded, 151, 159), 0);
    EXPECT_EQ(alphaAt(*rounded, 76, 87), 255);
    EXPECT_EQ(alphaAt(*rounded, 82, 87), 255);
}

TEST(ShockWaveTest, PushesAPieceAwayAndLetsItComeBack) {
    BoardStage stage({"012", "120", "201"});
    board::Tile& origin = *stage.board->GetTile(0, 1);
    board::Tile& tile = *stage.board->GetTile(1, 1);
    const board::EntityView& piece = *stage.view->GetEntityView(tile, *tile.Piece());
    // The wave starts one tile to the left, so the piece is pushed towards larger x.
    const engine::Task<> push = CustomTileExtension::DoShockWaveMove(tile, *stage.view, &origin, 1, 1);
    stage.loop.RunFor(0.1);
    EXPECT_GT(piece.Object().LocalPosition().x, 10);
    EXPECT_TRUE(tile.IsLockedDrop());
    stage.loop.RunFor(0.4);
    EXPECT_TRUE(push.IsDone());
    EXPECT_EQ(piece.Object().LocalPosition().x, 0);
    EXPECT_FALSE(tile.IsLockedDrop());
}

// A rainbow's beam shakes what it reaches, also a piece that its own match has just made.
TEST(RainbowBeamTest, APieceThatStillPopsUpComesToItsSize) {
    // Seconds between the start of the pop-up and the start of the beam.
    for (const double poppingUp : {0.0, 0.12, 0.25, 1.0}) {
        BoardStage stage({"012", "120", "201"});
        board::Tile& tile = *stage.board->GetTile(1, 1);
        board::EntityView& piece = *stage.view->GetEntityView(tile, *tile.Piece());
        stage.loop.RunFor(0.5);
        const engine::Task<> making = piece.OnMakeEntity(tile, *tile.Piece(), board::MakeEntityReason::MATCH);
        stage.loop.RunFor(poppingUp);
        dynamic_cast<CustomTileView&>(*stage.view->GetTileView(tile)).AnimateRainbow();
        stage.loop.RunFor(4);
        EXPECT_EQ(piece.Object().LocalScale(), engine::Vec3(1, 1, 1)) << poppingUp;
    }
}

}  // namespace
}  // namespace game
