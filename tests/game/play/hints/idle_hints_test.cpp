/*
 * Lets a board stand idle for measured times and counts the hint objects shown on it: glows, merge
 * marks, gravity arrows and bubble alarms. Times run from the moment the board has settled, except
 * for the arrows, which are awaited from the start. Several tests then check that the board looks
 * as it should once the hint has gone, because a hint changes the look of cubes that stay in play.
 */
#include "support/page_stage.h"

#include <gmock/gmock.h>

namespace game {
namespace {

TEST(IdleHintsTest, TheBestGroupPulsesAfterFiveSecondsUntilAFingerComesDown) {
    PageStage stage({"CCCC", "0123", "1111", "2030"});
    ASSERT_TRUE(stage.Settle());
    stage.loop.RunFor(3.5);
    EXPECT_EQ(stage.ShownCount("GlowEffect"), 0);
    stage.loop.RunFor(1);
    // The hint comes between 3.5 and 4.5 seconds after Settle returns. The group has five cubes,
    // the row of four 1s and the 1 above its second cube, and each gets a glow.
    EXPECT_EQ(stage.ShownCount("GlowEffect"), 5);
    EXPECT_THAT(stage.Differences(), testing::Contains(testing::HasSubstr("distorted")));
    EXPECT_EQ(stage.ShownCount("GravityArrow"), 0);

    stage.TapScreen({340, 0});
    EXPECT_EQ(stage.ShownCount("GlowEffect"), 0);
    EXPECT_THAT(stage.Differences(), testing::IsEmpty());
}

TEST(IdleHintsTest, AMergeIsMarkedAndNothingOfItOutlivesThePlay) {
    PageStage stage({"CCCC", "0123", "1aB1", "2030"});
    ASSERT_TRUE(stage.Settle());
    // Counted before the hint comes, so that the same number after the replay shows that its
    // objects were given back.
    const size_t used = stage.UsedObjects();
    stage.loop.RunFor(4.5);
    EXPECT_EQ(stage.ShownCount("SpecialHint"), 1);
    stage.SaveScreen("hint_merge");
    stage.page->ReplayGame();
    ASSERT_TRUE(stage.Settle());
    EXPECT_EQ(stage.UsedObjects(), used);
    EXPECT_THAT(stage.Differences(), testing::IsEmpty());
}

TEST(IdleHintsTest, WaitingForAHintChangesNoCubeThatComes) {
    // Plays the same level with one tap after a given wait. Six seconds are enough for a hint to
    // show, so one that took random numbers from the play would make other cubes fall in than no
    // wait does.
    const auto boardAfterThinking = [](double seconds) {
        PageStage stage(4);
        stage.Settle();
        stage.loop.RunFor(seconds);
        stage.TapBestTile();
        stage.Settle();
        return board::Picture(stage.Board());
    };
    EXPECT_EQ(boardAfterThinking(0), boardAfterThinking(6));
}

TEST(IdleHintsTest, ArrowsFollowOddGravityOnceOverEachTile) {
    // The left column runs into the right one.
    PageStage stage({"CC", "01", "11"}, {.prepare = [](board::PlayGameController& play) {
                        play.GetTile(0, 0)->SetDropDirections({board::Direction::RIGHT});
                    }});
    ASSERT_TRUE(stage.loop.RunUntil([&] { return stage.ShownCount("GravityArrow") > 0; }, 3));
    stage.loop.RunFor(0.5);
    EXPECT_EQ(stage.ShownCount("GravityArrow"), 4);
    stage.SaveScreen("hint_gravity");
    stage.loop.RunFor(2);
    EXPECT_EQ(stage.ShownCount("GravityArrow"), 0);
    EXPECT_THAT(stage.Differences(), testing::IsEmpty());
}

TEST(IdleHintsTest, OnlyTheLastFewBubblesRing) {
    PageStage stage(26);
    ASSERT_TRUE(stage.Settle());
    const auto bubbles = stage.Board().GetTilesByEntityIndex(board::EntityIndex::NORMAL_SHADE);
    ASSERT_GE(bubbles.size(), 6);
    EXPECT_FALSE(stage.loop.RunUntil([&] { return stage.ShownCount("LayerAlarm") > 0; }, 5));

    // The first three bubbles stay and the others are destroyed, which brings the number down to
    // where the alarm starts. Three alarms then mean one for each bubble left.
    for (board::Tile* tile : std::span(bubbles).subspan(3))
        tile->DestroyEntityForce(tile->GetEntity(board::EntityIndex::NORMAL_SHADE)->Layer());
    ASSERT_TRUE(stage.loop.RunUntil([&] { return stage.ShownCount("LayerAlarm") == 3; }, 5.1));
    stage.loop.RunFor(0.5);
    stage.SaveScreen("hint_bubbles");
    stage.loop.RunFor(3.1);
    EXPECT_EQ(stage.ShownCount("LayerAlarm"), 0);
}

}  // namespace
}  // namespace game
