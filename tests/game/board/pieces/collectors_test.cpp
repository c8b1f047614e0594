/*
 * Plays small boards on which locks, ray blockers and bean pieces gather cubes of a colour, and
 * reads off what is left of them. A board is drawn as text with its top row first while y counts
 * from the bottom, so (0, 0) is the first symbol of the last string. Pieces and goals are put in
 * before Start, and Tap or Hit then plays. The parameterized tests run with two view lags, because
 * the result must not hang on how long an animation takes.
 */
#include "../support/blocker_play.h"
#include "game/board/pieces/blockers/rect_blockers.h"
#include "game/board/pieces/collectors/custom_collect_color_lock.h"
#include "game/board/pieces/collectors/custom_collect_color_piece.h"
#include "game/board/pieces/collectors/custom_direction_clear_blocker_piece.h"
#include "game/board/setup/custom_color_index.h"

#include <gtest/gtest.h>

namespace game {
namespace {

using namespace board;
using namespace CustomColorIndex;
using enum EntityIndex;

// A count of 0 gives a lock that needs no cubes of its own and goes together with the jar of its
// group.
CustomCollectColorLock& PutJam(BlockerPlay& play, int x, int y, int group, int count) {
    auto& jam = play.Put<CustomCollectColorLock>(x, y, RED);
    jam.SetGroup(group);
    jam.SetDurability(count);
    return jam;
}

// The piece also takes up the tile above (x, y), so that one has to be on the board too.
CustomDirectionClearBlockerPiece& PutClear(BlockerPlay& play, int x, int y, int order, int count) {
    auto& blocker = play.Put<CustomDirectionClearBlockerPiece>(x, y, RED);
    blocker.SetOrder(order);
    blocker.SetDurability(count);
    return blocker;
}

// With the instant view and with a slow one.
class CollectorsTest : public testing::TestWithParam<double> {};

TEST_P(CollectorsTest, AJarTakesWhatItNeedsAndOnlyThenTheNextGroupCollects) {
    BlockerPlay play({"12###", "21#00", "#####", "00000"});
    play.view.lag = GetParam();
    const auto& top = PutJam(play, 0, 3, 1, 0);
    const auto& jar = PutJam(play, 0, 2, 1, 3);
    PutJam(play, 1, 2, 2, 3);
    play.Start();
    EXPECT_TRUE(top.IsTop() && !jar.IsTop() && jar.OnJam() && !top.OnJam());
    EXPECT_EQ(top.ScrollCount(), 1);
    EXPECT_EQ(jar.Height(), 2);
    // The lock takes the hit, so the cube under it must stay whole.
    play.Hit(0, 2);
    EXPECT_EQ(play.view.CountBroken(NORMAL_PIECE), 0);

    // Five red cubes burst and the jar needs 3. The two left over do not pass to group 2, which
    // still wants 3; the pair at (3, 2) then brings it down to 1.
    play.Tap(0, 0);
    EXPECT_EQ(play.Count(COLLECT_COLOR_LOCK), 1);
    EXPECT_EQ(play.Durability(1, 2, Layer::LOCK), 3);
    play.Tap(3, 2);
    EXPECT_EQ(play.Durability(1, 2, Layer::LOCK), 1);
}

TEST_P(CollectorsTest, AFullBlockerClearsItsRayAndTheNextOrderWaits) {
    BlockerPlay play({"1....", ".....", ".....", "#####", "00000"});
    play.view.lag = GetParam();
    PutClear(play, 0, 2, 1, 3);
    PutClear(play, 1, 2, 2, 3);
    play.Put(0, 4, *play.board->CreateEntity(FIXED_BLOCKER_PIECE));
    play.Start();
    // The first blocker is full after 3 of the five cubes, and its ray goes up column 0 into the
    // fixed blocker. Order 2 gets nothing of the surplus.
    play.Tap(0, 0);
    EXPECT_FALSE(play.Has(0, 2, DIRECTION_CLEAR_BLOCKER_PIECE) ||
                 play.Has(0, 3, DIRECTION_CLEAR_BLOCKER_PIECE));
    EXPECT_EQ(play.Count(FIXED_BLOCKER_PIECE), 0);
    EXPECT_EQ(play.Durability(1, 2), 3);
}

TEST_P(CollectorsTest, BlockersOfOneOrderShareTheCubes) {
    BlockerPlay play({"00#..", "0.#.."});
    play.view.lag = GetParam();
    PutClear(play, 3, 0, 0, 2);
    PutClear(play, 4, 0, 0, 5);
    play.Start();
    // Three cubes burst and are dealt out as 2 and 1, so 2 - 2 = 0 and 5 - 1 = 4.
    play.Tap(0, 0);
    EXPECT_EQ(play.Durability(3, 0), 0);
    EXPECT_EQ(play.Durability(4, 0), 4);
}

TEST_P(CollectorsTest, WhatLandsAfterTheLastMoveStillWins) {
    // The ray frees nothing but a red cube, and that one fills the jar.
    BlockerPlay play({"##0#.", "0#.#.", "0#.#1"}, {.moves = 1});
    play.view.lag = GetParam();
    PutClear(play, 2, 0, 0, 2);
    PutJam(play, 4, 0, 0, 3);
    play.Goal(MissionIndex::ELIMINATE_DURABILITY_ENTITY, COLLECT_COLOR_LOCK);
    play.Start();
    // The tapped pair counts for both pieces: 2 - 2 = 0 sets off the ray, and 3 - 2 = 1 is still
    // wanted by the jar. The only move is spent by then, so the game must wait for the cube at (2,
    // 2) before it decides.
    play.Tap(0, 0);
    EXPECT_EQ(play.view.ends, (std::vector<NotingView::End>{{.isWin = true, .isForced = false}}));
}

TEST_P(CollectorsTest, ACopyCollectsWithoutAViewWheneverItIsTaken) {
    // With the negative time the copy is taken before any tap and is tapped itself. With 0.2 the
    // original is tapped first, and the copy has to finish by itself whatever was under way.
    for (const double seconds : {-1.0, 0.2}) {
        BlockerPlay play({"0#.#.", "0#.#1"});
        play.view.lag = GetParam();
        PutClear(play, 2, 0, 0, 2);
        PutJam(play, 4, 0, 0, 2);
        play.Start();
        if (seconds > 0) play.board->HandleUserInput(play.At(0, 0).AsSpan());
        play.RunFor(seconds);
        const auto copy = play.board->Clone();
        HeadlessPlay ahead(*copy);
        ASSERT_TRUE(seconds > 0 ? ahead.Settle() : ahead.Tap(*copy->GetTile(0, 0)));
        EXPECT_EQ(
            copy->GetEntityCount(COLLECT_COLOR_LOCK) + copy->GetEntityCount(DIRECTION_CLEAR_BLOCKER_PIECE),
            0);
    }
}

INSTANTIATE_TEST_SUITE_P(Lag, CollectorsTest, testing::Values(0, 0.5));

TEST(JamTest, GelatoSparesTheJar) {
    BlockerPlay play({"...", "1.2"});
    PutJam(play, 0, 0, 0, 2);
    play.Put<CustomDestroyWithPassableBlockerLockPiece>(1, 0, 1, 1, 1, 1);
    play.Start();
    play.Hit(1, 0);
    EXPECT_TRUE(play.Has(0, 0, COLLECT_COLOR_LOCK));
    // The board has six tiles, and without the jar's own there are five.
    EXPECT_EQ(play.Count(PASSABLE_BLOCKER_LOCK), 5);
}

TEST(JamTest, TheEditorKeepsOneJarInAGroup) {
    BlockerPlay play({"..", "12"});
    const auto& first = PutJam(play, 0, 0, 4, 5);
    auto& second = PutJam(play, 1, 0, 4, 0);
    play.Start();
    Tile& tile = play.At(1, 0);
    // Scrolling on a lock without a count moves the jar to it: the 5 leaves the first lock and
    // arrives at the second.
    second.OnWheelScrollCombination(*play.board, tile, -1, 'k');
    EXPECT_EQ(std::pair(first.Durability(), second.Durability()), std::pair(0, 5));
    // 5 + 200 is cut to 99. The other key shifts the jar's offset and leaves the count alone.
    second.OnWheelScrollCombination(*play.board, tile, 200, 'k');
    second.OnWheelScrollCombination(*play.board, tile, -3, 'i');
    EXPECT_EQ(second.Durability(), 99);
    EXPECT_EQ(second.JarOffset(), (Coordinate{0, -1}));
    // Painting another colour over a lock replaces it but takes over its group.
    CustomCollectColorLock(BLUE).Apply(*play.board, &tile);
    EXPECT_EQ(tile.GetEntity<CustomCollectColorLock>()->Group(), 4);
}

TEST(DirectionClearTest, TheEditorTurnsItPastWhatIsNoTile) {
    BlockerPlay play({"1.1", "2.#", "121"});
    auto& blocker = PutClear(play, 1, 1, 0, 0);
    play.Start();
    // It points up at first. A quarter turn would need (2, 1), which is no tile, so it goes on to
    // DOWN, and the cube from (1, 0) moves to the tile that became free at (1, 2).
    EXPECT_TRUE(blocker.TryRotate(*play.board, RectTurn::Clockwise));
    EXPECT_EQ(blocker.Direction(), Direction::DOWN);
    EXPECT_TRUE(play.At(1, 0).HasEntity(blocker) && play.At(1, 1).HasEntity(blocker));
    EXPECT_TRUE(play.Has(1, 2, NORMAL_PIECE));
    // A diagonal direction has no next quarter turn, so the call has to refuse.
    blocker.SetDirection(Direction::UP_LEFT);
    EXPECT_FALSE(blocker.TryRotate(*play.board, RectTurn::Clockwise));
}

TEST(JellyBeansTest, AMatchEmptiesTheSlotOfItsColourAndAHitAnyOther) {
    BlockerPlay play({"0..0", "0..0"});
    const auto& beans = play.Put<CustomCollectColorPiece>(1, 0, 2, 3);
    play.Start();
    play.Tap(0, 0);
    EXPECT_EQ(beans.RemoveColorIndex(), RED.Value());
    // The red slot is already empty, so this second red match takes nothing and the durability
    // stays at 2.
    play.Tap(3, 0);
    EXPECT_EQ(beans.Durability(), 2);
    play.Hit(2, 1);
    EXPECT_EQ(beans.RemoveColorIndex(), YELLOW.Value());
    // It has more durability than slots.
    play.Hit(2, 1);
    EXPECT_EQ(play.Count(COLLECT_COLOR_PIECE), 0);
}

}  // namespace
}  // namespace game
