/*
 * Checks what locks and covers let through to the piece below, how they wear, and when they fall
 * with it. A hit made through PlayTileExtension leaves the board unsettled, so a second one can
 * follow before any frame passes; several tests use this to see which entities count both. Copies
 * and captives are covered too, since a lock's behaviour can depend on the piece it holds.
 */
#include "board/entities/locks/locks.h"

#include "board/entities/blockers/durable_blockers.h"
#include "board/entities/blockers/grow_pieces.h"
#include "board/entities/locks/capture.h"
#include "board/entities/locks/covers.h"
#include "board/model/controller/play_tile_extension.h"
#include "support/framework_play.h"

#include <gmock/gmock.h>

namespace board {
namespace {

using testing::ElementsAre;

TEST(Locks, ShieldTheirCubeAndDifferInWhatReachesAndMovesIt) {
    // CubeLeaves means that the cube drops out and its lock does not go with it.
    enum Fall { Stays, CubeLeaves, BothFall };
    const struct {
        EntityIndex kind;
        bool matches, takesSplash;
        Fall fall;
    } cases[]{
        {EntityIndex::BLOCKER_LOCK, false, true, Stays},
        {EntityIndex::PASSABLE_BLOCKER_LOCK, false, true, CubeLeaves},
        {EntityIndex::FIXED_MATCH_LOCK, true, false, Stays},
        {EntityIndex::UNMOVABLE_MATCH_LOCK, true, true, Stays},
        {EntityIndex::MOVABLE_MATCH_LOCK, true, false, BothFall},
        {EntityIndex::PASS_THROUGH_MATCH_LOCK, true, false, CubeLeaves},
        {EntityIndex::FIXED_CHANGEABLE_LOCK, true, false, Stays},
        {EntityIndex::CAPTURE_LOCK, false, true, Stays},
        {EntityIndex::MOVABLE_CAPTURE_LOCK, false, true, BothFall},
        {EntityIndex::DURABLE_COVER, true, false, BothFall},
    };
    for (const auto& [kind, matches, takesSplash, fall] : cases) {
        SCOPED_TRACE(Name(kind));
        FrameworkPlay play({"..#..#1", "12#00#.", "#3#12##"});
        // One lock for each question: (0, 1) stands over a hole and shows matching and a direct
        // hit, (3, 0) lies under the pair of 0s and shows splash, and (6, 2) has an empty tile
        // below and shows falling.
        for (const auto& [x, y] : {std::pair{0, 1}, {3, 0}, {6, 2}})
            play.Put(x, y, *play.board->CreateEntity(kind));
        play.Start();
        EXPECT_EQ(play.At(0, 1).CanMatch(), matches);
        EXPECT_EQ(play.At(6, 2).Piece() != nullptr, fall == Stays);
        EXPECT_EQ(play.Has(6, 1, kind), fall == BothFall);

        play.Hit(0, 1);
        EXPECT_THAT(play.At(0, 1).GetLayers(), ElementsAre(Layer::PIECE));
        play.Tap(3, 1);
        EXPECT_EQ(play.Has(3, 0, kind), !takesSplash);
        EXPECT_TRUE(play.At(3, 0).Piece());
    }
}

TEST(Locks, AHitThatComesWhileTheLastIsShownCountsOnlyForSome) {
    FrameworkPlay play({"012"});
    const IDurability* const locks[]{&play.Put<BlockerLock>(0, 0, 3),
                                     &play.Put<PassThroughMatchLock>(1, 0, 3),
                                     &play.Put<DurableCover>(2, 0, 3)};
    play.Start();
    play.view.lag = 1;
    // Each lock is hit twice, in the order 0, 1, 2, 0, 1, 2, with no frame in between. The blocker
    // lock counts one of its hits and ends at 3 - 1 = 2, the other two count both and end at 1.
    for (int hit = 0; hit < 6; ++hit)
        PlayTileExtension::Hit(play.At(hit % 3, 0), *play.board, HitType::ABILITY, nullptr, false);
    play.Settle();
    EXPECT_THAT((std::array{locks[0]->Durability(), locks[1]->Durability(), locks[2]->Durability()}),
                ElementsAre(2, 1, 1));
    EXPECT_THAT(play.Picture(), ElementsAre("012"));
}

// The same kind of lock takes no splash on a cube. Here it does, because the blocker under it
// would, and the blocker itself comes through the blast unharmed. The first board is destroyed
// before the tap, so the copy may not lean on anything that board owns.
TEST(Locks, AChangeableLockIsSplashedLikeItsPieceAlsoOnACopyThatOutlivesTheBoard) {
    FrameworkPlay play({"00."});
    play.Put<FixedBlockerPiece>(2, 0, 1);
    play.Put<FixedChangeableLock>(2, 0, 1);
    play.Start();
    const std::unique_ptr<PlayGameController> copy = play.board->Clone();
    play.board.reset();

    ASSERT_TRUE(HeadlessPlay(*copy).Tap(*copy->GetTile(0)));
    EXPECT_THAT(copy->GetTile(2)->GetLayers(), ElementsAre(Layer::PIECE));
}

TEST(Locks, NoSplashWearsAChangeableLockOnAPieceThatMakesGrowth) {
    FrameworkPlay play({"00."});
    play.Put<MakeGrowPiece>(2, 0, 2);
    play.Put<FixedChangeableLock>(2, 0, 1);
    play.Start();
    play.Tap(0, 0);
    EXPECT_TRUE(play.Has(2, 0, EntityIndex::FIXED_CHANGEABLE_LOCK));
}

// The captive without a lock is collected at the start, so one of the two remains. The lock then
// needs hits in two different frames, and breaking it collects the second captive and wins.
TEST(Locks, ACaptiveIsCollectedWhenItsLockBreaksOrWhenItHasNone) {
    FrameworkPlay play({"..."});
    play.Put<CapturePiece>(0, 0);
    play.Put<CapturePiece>(2, 0);
    const auto& lock = play.Put<CaptureLock>(2, 0, 2);
    const Mission& mission = play.Goal(MissionIndex::DESTROY_ENTITY, EntityIndex::CAPTURE_PIECE);
    play.Start();
    EXPECT_EQ(mission.GetRemainCount(*play.board), 1);

    PlayTileExtension::Hit(play.At(2, 0), *play.board, HitType::ABILITY, nullptr, false);
    play.Hit(2, 0);
    EXPECT_EQ(lock.Durability(), 1) << "two hits in one frame";
    play.Hit(2, 0);
    EXPECT_TRUE(play.play.HasWon());
}

// The cover on the empty tile is gone once the board starts. Two hits in one frame take the shade
// from 3 to 2, and another in a later frame takes it to 1.
TEST(Covers, AShadeLosesOneLayerAFrameAndACoverNeedsACube) {
    FrameworkPlay play({"0."});
    const auto& shade = play.Put<NormalShade>(0, 0, 3);
    play.Put<DurableCover>(1, 0, 1);
    play.Start();
    EXPECT_EQ(play.Count(EntityIndex::DURABLE_COVER), 0);

    PlayTileExtension::Hit(play.At(0, 0), *play.board, HitType::LINE, nullptr, false);
    play.Hit(0, 0);
    EXPECT_EQ(shade.Durability(), 2);
    play.Hit(0, 0);
    EXPECT_EQ(shade.Durability(), 1);
}

TEST(Covers, AConversionBreaksAllDownToThePieceAndHitsWhatNeverBreaksOnce) {
    FrameworkPlay play({".."});
    play.Put<NormalShade>(0, 0, 1);
    play.Put<FixedBlockerPiece>(0, 0, 3);
    play.Put<BlockerLock>(0, 0, 2);
    play.Put<PermanentBlockerPiece>(1, 0);
    play.Start();

    // One call goes through the lock of 2 and the blocker of 3 and stops at the shade. A blocker
    // that cannot break would keep a loop of hits going forever, so it must give a single result.
    DestroyPieceHitValidator validator;
    PlayTileExtension::HitWithValidator(play.At(0, 0), *play.board, HitType::RAINBOW, nullptr, false,
                                        validator);
    EXPECT_THAT(play.At(0, 0).GetLayers(), ElementsAre(Layer::SHADE));
    PlayTileExtension::HitWithValidator(play.At(1, 0), *play.board, HitType::RAINBOW, nullptr, false,
                                        validator);
    EXPECT_EQ(validator.HitResults().size(), 1u);
}

}  // namespace
}  // namespace board
