/*
 * Lets followers walk along roads and checks where they stop, what they hit and how they earn
 * their moves. A hit count is the store of moves: it is set directly or earned from hits and
 * senders, and it is spent along the road when the turn passes. Most cases run with a view lag of
 * 0 and of 0.5 and expect the same result from both.
 */
#include "board/entities/paths/followers.h"

#include "board/entities/blockers/durable_blockers.h"
#include "board/entities/paths/roads.h"
#include "support/framework_play.h"

#include <gmock/gmock.h>

namespace board {
namespace {

using testing::ElementsAre;

// The places run from left to right, so the road begins at x = 0 and ends at the last column.
void LayRoadToTheRight(FrameworkPlay& play, EntityIndex kind) {
    std::vector<Coordinate> places;
    for (int x = 0; x < play.board->Width(); ++x)
        places.push_back({x, 0});
    play.Drag(kind, places);
}

TEST(FollowerTest, WalksItsRoadHitsWhatIsInItsWayAndLeavesWithItsGoal) {
    for (const double lag : {0.0, 0.5}) {
        SCOPED_TRACE(lag);
        FrameworkPlay play({".1.2."});
        play.view.lag = lag;
        LayRoadToTheRight(play, EntityIndex::REMOVABLE_ROAD);
        auto& follower = play.Put<FollowerReceiverPiece>(0, 0);
        const auto& blocker = play.Put<FixedBlockerPiece>(2, 0, 2);
        play.Put<FollowerGoal>(4, 0);
        play.Goal(MissionIndex::DESTROY_ENTITY, EntityIndex::FOLLOWER_RECEIVER_PIECE, 1);
        play.Start();

        follower.SetHitCount(2);
        play.PassTurn();
        // Of two moves, the first swaps the follower with the 1 and the second is spent on the
        // blocker, whose durability falls from 2 to 1. The removable road behind it is gone, so
        // (1, 0) is the new begin.
        EXPECT_THAT(play.Picture(), ElementsAre("1XX2."));
        EXPECT_EQ(blocker.Durability(), 1);
        EXPECT_FALSE(play.Has(0, 0, EntityIndex::REMOVABLE_ROAD));
        EXPECT_EQ(play.At(1, 0).GetEntity<Road>()->Type(), PathType::BEGIN);

        // One hit finishes the blocker and three steps lead to x = 4, so nine is more than enough.
        // The goal, the road and the follower all leave that tile.
        follower.SetHitCount(9);
        play.PassTurn();
        EXPECT_THAT(play.Picture(), ElementsAre("1.2.."));
        EXPECT_TRUE(play.At(4, 0).Entities().empty());
        EXPECT_TRUE(play.play.HasWon());
    }
}

TEST(FollowerTest, EarnsAMoveForEachHitOrEachSender) {
    for (const double lag : {0.0, 0.5}) {
        FrameworkPlay play({"00#####", "0.##.#."});
        play.view.lag = lag;
        const auto& blocker = play.Put<FollowerBlockerPiece>(1, 0);
        const auto& receiver = play.Put<FollowerReceiverPiece>(4, 0);
        play.Put<FollowerSenderPiece>(0, 0, ColorIndex(0));
        play.Put<FollowerSenderPiece>(0, 1, ColorIndex(0));
        play.Start();
        // The group holds both senders and touches the blocker from two sides. The blocker still
        // earns only one move, while the distant receiver earns one for each sender; the direct
        // hit on it adds none.
        play.Tap(0, 0);
        play.Hit(4, 0);
        // Without a road they keep them.
        EXPECT_EQ(blocker.HitCount(), 1) << lag;
        EXPECT_EQ(receiver.HitCount(), 2) << lag;
    }
}

TEST(FollowerTest, TwoThatFaceEachOtherComeToRestAndBothRemain) {
    for (const double lag : {0.0, 0.5}) {
        FrameworkPlay play({"01"});
        play.view.lag = lag;
        // Each road leads onto the other tile, so the walk has to end by itself even though both
        // followers have moves to spend.
        play.Put<PermanentRoad>(0, 0, Direction::LEFT, Direction::RIGHT);
        play.Put<PermanentRoad>(1, 0, Direction::RIGHT, Direction::LEFT);
        play.Put<FollowerBlockerPiece>(0, 0).SetHitCount(2);
        play.Put<FollowerBlockerPiece>(1, 0).SetHitCount(2);
        play.Start();
        play.PassTurn();
        EXPECT_EQ(play.Count(EntityIndex::FOLLOWER_BLOCKER_PIECE), 2);
    }
}

TEST(FollowerTest, DragAcrossARoadJoinsItWithoutChangingItsType) {
    FrameworkPlay play({"00", "00"});
    LayRoadToTheRight(play, EntityIndex::PERMANENT_ROAD);
    play.Drag(EntityIndex::PERMANENT_ROAD, {{1, 0}, {1, 1}});
    EXPECT_EQ(play.At(0, 0).GetEntity<Road>()->ToString(), "[Road(BEGIN, LEFT, RIGHT)]");
    // The second drag turns the output from RIGHT to UP but leaves the type END, so the joined
    // road has two tiles of that type.
    EXPECT_EQ(play.At(1, 0).GetEntity<Road>()->ToString(), "[Road(END, LEFT, UP)]");
    EXPECT_EQ(play.At(1, 1).GetEntity<Road>()->ToString(), "[Road(END, DOWN, UP)]");
}

}  // namespace
}  // namespace board
