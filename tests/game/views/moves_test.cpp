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

TEST(FallTest, TakesAsLongAtAnyFrameRate) {
    const auto secondsOfFall = [](double timeScale) {
        BoardStage stage({"0", "1", "2", "3", "4", "0", "1", "1"});
        stage.loop.SetTimeScale(timeScale);
        board::Tile& top = *stage.board->GetTile(0, 7);
        const board::EntityView& piece = *stage.view->GetEntityView(top, *top.Piece());
        const engine::Task<> moving = stage.view->OnMove(top, *stage.board->GetTile(0, 0));
        const double start = stage.loop.Time();
        while (piece.MovingState() == board::MovingState::MOVING) {
            stage.loop.RunFrame();
            stage.view->BeforeGameUpdate();
        }
        return stage.loop.Time() - start;
    };
    EXPECT_NEAR(secondsOfFall(0.1), secondsOfFall(1), 0.025);
}

TEST(FallTest, AWayThatLeadsBackIntoItselfIsWalkedOnce) {
    BoardStage stage({"00", "12"});
    board::Tile& lower = *stage.board->GetTile(0, 0);
    board::Tile& upper = *stage.board->GetTile(0, 1);
    lower.SetDropDirections({board::Direction::RIGHT});
    stage.board->GetTile(1, 0)->SetDropDirections({board::Direction::UP});
    stage.board->GetTile(1, 1)->SetDropDirections({board::Direction::LEFT});
    for (board::Tile* tile : stage.board->Tiles()) {
        tile->CalculateRiseDirections();
        tile->CalculateRiseDirectionTiles();
        ASSERT_EQ(tile->RiseDirectionTiles().size(), 1u);
    }

    // The landing tells all that lie above.
    const board::EntityView& piece = *stage.view->GetEntityView(upper, *upper.Piece());
    const engine::Task<> moving = stage.view->OnMove(upper, lower);
    for (int frame = 0; frame < 60; ++frame) {
        stage.view->BeforeGameUpdate();
        stage.view->AfterGameUpdate();
        stage.loop.RunFrame();
    }
    EXPECT_EQ(piece.MovingState(), board::MovingState::READY);
}

TEST(FallTest, AWrongTapOnABouncingCubeLeavesItInItsPlace) {
    BoardStage stage({"CCC", "012", "331", "120"});
    stage.Tap(0, 1);
    board::Tile& tile = *stage.board->GetTile(0, 1);
    const auto bounces = [&] {
        const board::EntityView* const cube =
            tile.Piece() ? stage.view->GetEntityView(tile, *tile.Piece()) : nullptr;
        return cube && cube->MovingState() == board::MovingState::READY &&
               cube->Object().LocalPosition().y > 1;
    };
    for (int frame = 0; !bounces(); ++frame) {
        ASSERT_LT(frame, 60);
        stage.RunFor(1.0 / 60);
    }
    stage.view->OnMatchFailed(tile);
    ASSERT_TRUE(stage.Settle());
    EXPECT_EQ(stage.ShownPicture(), stage.BoardPicture());
}

}  // namespace
}  // namespace game
