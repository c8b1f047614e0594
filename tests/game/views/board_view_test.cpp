/*
 * Plays short turns on a BoardStage and compares what the view shows with what the board holds,
 * then checks that views and pooled objects are given back. Boards are text with row 0 last.
 * Settle plays a turn to its end, while RunFor stops at a chosen moment, also in the middle of
 * one.
 */
#include "engine/scene/drawing/sprite_drawer.h"
#include "resources/pool/pool.h"
#include "support/board_stage.h"

#include <gmock/gmock.h>

namespace game {
namespace {

using testing::IsEmpty;

const std::vector<std::string_view> groups{
    "CCCCCC",  //
    "121212",  //
    "000021",  //
    "212012",  //
    "333121",  //
};

// What the pools have handed out.
std::vector<std::string> LeftOvers() {
    std::vector<std::string> names;
    for (const engine::SceneObject* object : resources::Pool::GetUsingItems())
        names.push_back(object->FullName());
    return names;
}

TEST(BoardViewTest, ShowsTheBoardAsItIsAfterEachTurn) {
    BoardStage stage(groups);
    EXPECT_EQ(stage.ShownPicture(), stage.BoardPicture());
    // One group that merges and one that breaks.
    for (const int x : {1, 0}) {
        // The tap at (1, 2) meets five joined 0 cubes, four in its row and one below the fourth.
        // The tap at (0, 0) meets the three 3 cubes of the bottom row, which the first turn leaves
        // in place.
        stage.Tap(x, x == 1 ? 2 : 0);
        ASSERT_TRUE(stage.Settle());
        EXPECT_EQ(stage.ShownPicture(), stage.BoardPicture());
    }
}

TEST(BoardViewTest, DrawsTheLevelsThatShipWithTheGame) {
    BoardStage stage(groups);
    for (const int level : {1, 12, 20}) {
        stage.Close();
        stage.OpenLevel(level);
        EXPECT_EQ(stage.ShownPicture(), stage.BoardPicture()) << "level " << level;
    }
}

std::string SpriteAt(const BoardStage& stage, int x, int y) {
    const board::Tile& tile = *stage.board->GetTile(x, y);
    return stage.view->GetEntityView(tile, *tile.Piece())
        ->Object()
        .Get<engine::SpriteDrawer>()
        ->Shown()
        ->name;
}

TEST(BoardViewTest, CubesShowWhatTheirGroupWouldLeave) {
    // From the top, the rows start with groups of 4, 5, 7, 8 and 9 cubes. Four keep the plain
    // block, five promise a flyaway, seven a rocket, eight a bomb and nine a rainbow.
    const BoardStage stage({"000021212", "111110301", "222222213", "333333330", "444444444"});
    const std::vector<std::string> fromBelow{"rainbow_p", "bomb_b", "rocket_g", "flyaway_y", "block_r"};
    for (int y = 0; y < 5; ++y)
        EXPECT_EQ(SpriteAt(stage, 0, y), fromBelow[static_cast<size_t>(y)]);
}

TEST(BoardViewTest, ACubeThatLandsJoinsItsGroupBeforeTheTurnEnds) {
    BoardStage stage({"0####", "1####", "10000"});
    // The two 1 cubes go, the 0 above them falls to (0, 0) and makes the four 0 cubes a group of
    // five.
    stage.Tap(0, 0);
    // Holds the turn open, so the new sprite at the far end of the group can't come from the
    // turn's end.
    const InputLock turnGoesOn(*stage.board);
    stage.RunFor(1);
    ASSERT_EQ(stage.board->GetCurrentStateIndex(), board::GameStateIndex::PLAY);
    EXPECT_EQ(SpriteAt(stage, 4, 0), "flyaway_r");
}

TEST(BoardViewTest, AnEntityOnATileWithoutAViewGoesWithoutAFailure) {
    BoardStage stage(groups);
    stage.view->ClearAll();
    board::Tile& tile = *stage.board->GetTile(0, 0);
    const engine::Task<> destroyed = stage.view->OnDestroyEntity(tile, *tile.Piece(), {});
    EXPECT_TRUE(destroyed.IsDone());
    EXPECT_FALSE(destroyed.Error());
}

TEST(BoardViewTest, APlayThatEndsAtAnyMomentLeavesNothingBehind) {
    BoardStage stage(groups);
    for (int tenths = 0; tenths < 12; ++tenths) {
        // The first round uses the board from the constructor; later ones need a new board because
        // Close ended the last.
        if (tenths > 0) stage.Open(groups);
        stage.Tap(1, 2);
        stage.RunFor(tenths * 0.1);
        stage.Close();
        EXPECT_THAT(LeftOvers(), IsEmpty()) << "after " << tenths << " tenths";
        // What was under way must not come back either.
        stage.RunFor(0.5);
        EXPECT_THAT(LeftOvers(), IsEmpty()) << "after " << tenths << " tenths";
    }
}

}  // namespace
}  // namespace game
