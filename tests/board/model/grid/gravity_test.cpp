/*
 * Checks how tiles find the neighbours that pieces fall to and come from, and what stops a fall:
 * walls, locks and other pieces. The fixture gives each test an empty board of three by three
 * tiles, with y = 0 as the bottom row. The tests change it and ask the tiles and the checkers
 * directly; no turn is played, so nothing moves between the questions.
 */
#include "board/model/grid/rect.h"
#include "support/plain_game.h"
#include "support/test_kinds.h"

#include <gmock/gmock.h>

namespace board {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class GravityTest : public testing::Test {
protected:
    Tile& At(int x, int y) { return *board->GetTile(x, y); }
    void PutWall(int x, int y, Layer side) {
        const EntityIndex index = side == Layer::TOP_WALL ? EntityIndex::TOP_WALL : EntityIndex::RIGHT_WALL;
        At(x, y).AddOrUpdateEntity(*board->Arena().Make<Thing>(index, side, Rules(), Trait::Wall));
    }

    std::unique_ptr<PlayGameController> board =
        LoadBoard(std::make_shared<PlainGame>(), {"...", "...", "..."});
};

TEST_F(GravityTest, FallsDownAndComesFromAbove) {
    EXPECT_THAT(At(1, 1).GravityDirectionTiles(), ElementsAre(&At(1, 0)));
    EXPECT_THAT(At(1, 1).GravityRiseDirectionTiles(), ElementsAre(&At(1, 2)));
    EXPECT_THAT(At(1, 2).GravityRiseDirectionTiles(), IsEmpty());
    // These are tile numbers, not positions: 0, 1 and 2 are the bottom row.
    EXPECT_THAT(board->DropEndTiles(), ElementsAre(0, 1, 2));
}

TEST_F(GravityTest, APanelTurnsItRound) {
    At(1, 1).SetEntity(*board->Arena().Make<Thing>(EntityIndex::REVERSE_GRAVITY_PANEL, Layer::PANEL, Rules(),
                                                   Trait::ReverseGravityPanel));
    EXPECT_THAT(At(1, 1).GravityDirections(), ElementsAre(Direction::UP));
    EXPECT_TRUE(At(1, 0).IsRightBeforeReverseGravity());
}

TEST_F(GravityTest, CompetingSourcesTakeTurns) {
    Tile& a = At(0, 2);
    Tile& b = At(2, 2);
    Tile& receiver = At(1, 1);
    receiver.SetLastDropFromTile(a);
    EXPECT_EQ(receiver.SelectDropFromTile(std::array{&a, &b}), &b);
    receiver.SetLastDropFromTile(b);
    EXPECT_EQ(receiver.SelectDropFromTile(std::array{&a, &b}), &a);
    // The last source is taken again when no other competes with it.
    EXPECT_EQ(receiver.SelectDropFromTile(std::array{&b}), &b);
    EXPECT_EQ(receiver.SelectDropFromTile({}), nullptr);
}

TEST_F(GravityTest, WallsStandBetweenNeighbours) {
    // A wall belongs to one tile but closes the edge from both sides, which the swapped arguments
    // check.
    PutWall(0, 0, Layer::RIGHT_WALL);
    PutWall(1, 1, Layer::TOP_WALL);
    EXPECT_TRUE(WallChecker::HasWall(At(0, 0), At(1, 0)));
    EXPECT_TRUE(WallChecker::HasWall(At(1, 0), At(0, 0)));
    EXPECT_FALSE(WallChecker::HasWall(At(1, 0), At(2, 0)));
    EXPECT_TRUE(WallChecker::HasWall(At(1, 1), At(1, 2)));
    EXPECT_FALSE(WallChecker::HasWall(At(1, 1), At(1, 0)));
}

TEST_F(GravityTest, TwoWallsCloseACorner) {
    struct Wall {
        int x, y;
        Layer side;
    };
    // A diagonal step can go round the corner by two ways, each over two edges, and is closed when
    // each way has a wall. From (0, 0) to (1, 1) one way crosses the right of (0, 0) and the top
    // of (1, 0), the other the top of (0, 0) and the right of (0, 1). So top and right of (0, 0)
    // close it, while top of (0, 0) and right of (0, 1) lie on the same way and leave it open.
    struct Case {
        std::vector<Wall> walls;
        bool ascending;   // (0,0) to (1,1)
        bool descending;  // (0,1) to (1,0)
    };
    constexpr Layer top = Layer::TOP_WALL, right = Layer::RIGHT_WALL;
    const std::vector<Case> cases{
        {{{0, 0, top}}, false, false},
        {{{0, 0, top}, {1, 0, top}}, true, true},
        {{{0, 0, right}, {0, 1, right}}, true, true},
        {{{0, 0, top}, {0, 0, right}}, true, false},
        {{{1, 0, top}, {0, 1, right}}, true, false},
        {{{0, 0, top}, {0, 1, right}}, false, true},
        {{{1, 0, top}, {0, 0, right}}, false, true},
    };
    for (size_t number = 0; number < cases.size(); ++number) {
        board = LoadBoard(std::make_shared<PlainGame>(), {"..", ".."});
        for (const Wall& wall : cases[number].walls)
            PutWall(wall.x, wall.y, wall.side);
        EXPECT_EQ(WallChecker::HasWall(At(0, 0), At(1, 1)), cases[number].ascending) << number;
        EXPECT_EQ(WallChecker::HasWall(At(1, 1), At(0, 0)), cases[number].ascending) << number;
        EXPECT_EQ(WallChecker::HasWall(At(0, 1), At(1, 0)), cases[number].descending) << number;
        EXPECT_EQ(WallChecker::HasWall(At(1, 0), At(0, 1)), cases[number].descending) << number;
    }
}

TEST_F(GravityTest, ALargeEntityNeedsRoomForAllOfIt) {
    At(0, 1).SetEntity(*board->Arena().Make<Crate>(2, 2));
    // Moving down by one, the crate needs (0, 0) and (1, 0); the row it already fills itself does
    // not count against it. Asking from (1, 1) means the same move.
    EXPECT_TRUE(RectChecker::HasSpace(*board, At(0, 1), At(0, 0)));
    EXPECT_TRUE(RectChecker::HasSpace(*board, At(1, 1), At(1, 0)));
    At(1, 0).Lock();
    EXPECT_FALSE(RectChecker::HasSpace(*board, At(0, 1), At(0, 0)));
    At(1, 0).Unlock();
    At(1, 0).SetEntity(*board->Arena().Make<NormalPiece>(ColorIndex(0)));
    EXPECT_FALSE(RectChecker::HasSpace(*board, At(0, 1), At(0, 0)));
}

TEST_F(GravityTest, ARingOfDropDirectionsEnds) {
    // Four tiles that fall into each other in a circle.
    At(0, 0).SetDropDirections({Direction::RIGHT});
    At(1, 0).SetDropDirections({Direction::UP});
    At(1, 1).SetDropDirections({Direction::LEFT});
    At(0, 1).SetDropDirections({Direction::DOWN});
    board->InitializeAfterLoad();
    for (Tile* tile : board->Tiles())
        tile->SetEntity(*board->Arena().Make<NormalPiece>(ColorIndex(0)));
    EXPECT_TRUE(At(0, 0).IsStable());
    EXPECT_TRUE(At(0, 0).CanDropFromGravityRiseDirection());
    // Each tile of the ring is counted once, the start among them; a walk that did not notice its
    // own start would go round forever.
    EXPECT_EQ(At(0, 0).DropDirectionTilesInARow().size(), 4u);
}

}  // namespace
}  // namespace board
