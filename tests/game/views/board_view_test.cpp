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

TEST(BoardViewTest, APlayThatEndsAtAnyMomentLeavesNothingBehind) {
    BoardStage stage(groups);
    for (int tenths = 0; tenths < 12; ++tenths) {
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
