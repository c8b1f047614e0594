#include "support/board_stage.h"

#include <gmock/gmock.h>

namespace game {
namespace {

const std::vector<std::string_view> board3x3{"012", "120", "201"};

struct Way {
    const char* name;
    int x, y;  // of the tile to go to, from the middle
};

class MoveTest : public testing::TestWithParam<Way> {};

TEST_P(MoveTest, APieceGlidesFromTileToTileAndArrives) {
    BoardStage stage(board3x3);
    board::Tile& start = *stage.board->GetTile(1, 1);
    board::Tile& end = *stage.board->GetTile(1 + GetParam().x, 1 + GetParam().y);
    board::EntityView& piece = *stage.view->GetEntityView(start, *start.Piece());
    const engine::Vec3 from = stage.view->GetTilePosition(start);
    const engine::Vec3 way = stage.view->GetTilePosition(end) - from;

    const engine::Task<> moving = stage.view->OnMove(start, end);
    EXPECT_TRUE(start.Piece()->IsMoving());
    float travelled = 0;
    for (int frame = 0; frame == 0 || piece.MovingState() != board::MovingState::READY; ++frame) {
        ASSERT_LT(frame, 60) << "never arrives";
        stage.view->BeforeGameUpdate();
        const engine::Vec3 place = stage.view->CameraOffset().PointFromWorld(piece.Object().WorldPosition());
        const float now = (place - from).Flat().Length();
        EXPECT_GE(now, travelled);
        EXPECT_LE(now - travelled, 40) << "jumps in frame " << frame;
        travelled = now;
        stage.view->AfterGameUpdate();
        stage.loop.RunFrame();
    }
    EXPECT_NEAR(travelled, way.Flat().Length(), 0.01f);
    EXPECT_FALSE(start.Piece()->IsMoving());
}

INSTANTIATE_TEST_SUITE_P(Ways, MoveTest,
                         testing::Values(Way{"Down", 0, -1}, Way{"Up", 0, 1}, Way{"Left", -1, 0},
                                         Way{"Right", 1, 0}, Way{"Diagonal", 1, -1}, Way{"Nowhere", 0, 0}),
                         [](const auto& info) { return info.param.name; });

TEST(FallTest, NoPieceOvertakesTheOneBelow) {
    BoardStage stage({"CCC", "012", "120", "331", "331", "012"});
    stage.Tap(0, 1);
    // From the tray's upper edge up nobody sees them.
    const float top = 5 * 80;
    int falling = 0;
    for (int frame = 0; frame < 90; ++frame) {
        stage.RunFor(1.0 / 60);
        for (int x = 0; x < 3; ++x) {
            float below = -100;
            for (int y = 0; y < 5; ++y) {
                const board::Tile& tile = *stage.board->GetTile(x, y);
                if (!tile.Piece()) continue;
                const board::EntityView* const piece = stage.view->GetEntityView(tile, *tile.Piece());
                ASSERT_TRUE(piece);
                falling += piece->MovingState() == board::MovingState::MOVING;
                const float height =
                    stage.view->CameraOffset().PointFromWorld(piece->Object().WorldPosition()).y;
                // A landed piece bounces a little into the next one.
                if (height < top) {
                    EXPECT_GT(height - below, 60) << "column " << x << ", row " << y << ", frame " << frame;
                }
                below = height;
            }
        }
    }
    EXPECT_GT(falling, 0);
    EXPECT_TRUE(stage.Settle());
}

}  // namespace
}  // namespace game
