/*
 * Plays small boards to check the entities that react to cubes of a colour: a piece that loses
 * colours, locks that count cubes, a blocker that clears a line, and a panel that swallows a cube.
 * The tests place entities, start the board, tap or hit, then compare durabilities and the
 * picture. The last string of a picture is row y = 0. Several tests run with and without a lag in
 * the view, because the outcome must not depend on how long the view takes.
 */
#include "board/entities/blockers/durable_blockers.h"
#include "board/entities/blockers/rect_blockers.h"
#include "board/entities/boss/boss_piece.h"
#include "board/entities/collectors/collect_color_lock.h"
#include "board/entities/collectors/collect_color_piece.h"
#include "board/entities/collectors/direction_clear_blocker_piece.h"
#include "board/entities/collectors/eat_color.h"
#include "board/entities/locks/covers.h"
#include "board/entities/paths/treasure.h"
#include "board/entities/special_pieces.h"
#include "support/framework_play.h"
#include "support/logged_errors.h"

#include <gmock/gmock.h>

namespace board {
namespace {

using testing::ElementsAre;

CollectColorLock& PutCollectLock(FrameworkPlay& play, int x, int durability, int color, int order) {
    auto& lock = play.Put<CollectColorLock>(x, 0, durability, ColorIndex(color));
    lock.SetOrder(order);
    return lock;
}

// The piece wants colours 0 and 2, the indices set to true. Neither the direct hit nor the 1s
// matched beside it change that. The 0s leave it with 2 alone, and the 2s then set off the hit on
// everything, which also takes the 3 that no match touched.
TEST(CollectColorPieceTest, LosesItsColoursToMatchesAndHitsEverythingWithTheLast) {
    FrameworkPlay play({"#11#3", "00.22"});
    auto& piece = play.Put<CollectColorPiece>(2, 0, play.game->ColorNames(), 1, 1);
    FrameworkPlay::RecordOf<ColorListAndRectParameter>(piece).colors = {true, false, true};
    play.Start();
    play.Hit(2, 0);
    play.Tap(1, 1);
    EXPECT_THAT(piece.ColorIndices(), ElementsAre(0, 2));
    play.Tap(0, 0);
    EXPECT_THAT(piece.ColorIndices(), ElementsAre(2));
    play.Tap(3, 0);
    EXPECT_THAT(play.Picture(), ElementsAre("#..#.", "....."));
}

// The direct hit does not count, so the five cubes split as 2 for order 2 and 3 for order 5, which
// leaves 4 - 3 = 1. Order 7 gets nothing while an earlier lock still needs cubes. The lock with
// order 0 comes first of all but wants another colour. Gaps between orders do no harm.
TEST(CollectColorLockTest, EachCubeGoesToOneLockOfItsColourInTheirOrder) {
    for (const double lag : {0.0, 0.5}) {
        SCOPED_TRACE(lag);
        FrameworkPlay play({"00000#4444"});
        play.view.lag = lag;
        PutCollectLock(play, 6, 2, 0, 2);
        const auto& second = PutCollectLock(play, 7, 4, 0, 5);
        const auto& third = PutCollectLock(play, 8, 1, 0, 7);
        const auto& other = PutCollectLock(play, 9, 1, 1, 0);
        play.Start();
        play.Hit(6, 0);
        play.Tap(0, 0);
        EXPECT_THAT(play.At(6, 0).GetLayers(), ElementsAre(Layer::PIECE));
        EXPECT_THAT((std::vector{second.Durability(), third.Durability(), other.Durability()}),
                    ElementsAre(1, 1, 1));
    }
}

TEST(CollectColorLockTest, CountsNoBossOfItsColour) {
    FrameworkPlay play({"012"});
    const auto& lock = PutCollectLock(play, 0, 2, 0, 0);
    play.Start();
    auto& boss = play.Put<BossPiece>(1, 0, ColorIndex(0), 1, 1);
    play.At(1, 0).DestroyEntity(&boss);
    play.Settle();
    EXPECT_EQ(play.Count(EntityIndex::BOSS_PIECE), 0);
    EXPECT_EQ(lock.Durability(), 2);
}

// A lock that opened while the line was still running would leave its 4 bare to the blast, so both
// 4s must survive. With a single move allowed, the win also has to count although no moves are
// left.
TEST(CollectColorLockTest, OpensAfterTheBlastThatFilledItAndWinsOnTheLastMove) {
    for (const double lag : {0.0, 0.5}) {
        SCOPED_TRACE(lag);
        FrameworkPlay play({"H044"}, {.moves = 1});
        play.view.lag = lag;
        play.Drag(EntityIndex::COLLECT_COLOR_LOCK, {{3, 0}, {2, 0}});
        play.At(2, 0).GetEntity<CollectColorLock>()->SetDurability(1);
        play.Goal(MissionIndex::DESTROY_ENTITY, EntityIndex::COLLECT_COLOR_LOCK);
        play.Start();
        play.Tap(0, 0);
        EXPECT_THAT(play.Picture(), ElementsAre("..44"));
        EXPECT_TRUE(play.play.HasWon());
    }
}

TEST(CollectColorLockTest, StaggersTheFlightsOfOneFrame) {
    // Notes the count shown and the place in the frame for each flight, and returns an empty task
    // so that the board has nothing to wait for. It is declared before the play that points to it
    // and so outlives it.
    struct OrderView : InstantView {
        engine::Task<> OnCollectEntity(Tile&, Entity&, Tile&, Entity&, int shown, int order) override {
            flights.emplace_back(shown, order);
            return {};
        }
        std::vector<std::pair<int, int>> flights;
    } view;
    FrameworkPlay play({"00#0#4"}, {.view = &view});
    PutCollectLock(play, 5, 9, 0, 0);
    play.Start();
    play.Tap(0, 0);
    play.Hit(3, 0);
    // Two cubes leave in one frame, so 9 drops to 8 and 7 with places 0 and 1. The later single
    // cube starts again at place 0.
    EXPECT_THAT(view.flights, ElementsAre(std::pair(8, 0), std::pair(7, 1), std::pair(6, 0)));
}

TEST(CollectColorLockTest, CopyTakenInMidFlightGoesOnAloneAndThePlayMayEndThen) {
    FrameworkPlay play({"00#00#44"});
    play.view.lag = 1;
    PutCollectLock(play, 6, 2, 0, 0);
    const auto& second = PutCollectLock(play, 7, 2, 0, 1);
    play.Start();
    // The input goes straight to the board, and half of the lag is then run, so that both cubes
    // are still in flight when the copy is made.
    play.board->HandleUserInput(play.At(0, 0).AsSpan());
    play.RunFor(0.5);
    ASSERT_EQ(play.Count(EntityIndex::COLLECT_COLOR_LOCK), 2);

    const auto copy = play.board->Clone();
    play.board->DestroySelf();
    HeadlessPlay copyPlay(*copy);
    // The copy has to land its own two flights first, which open its first lock. The tap on the
    // other pair then opens the second.
    ASSERT_TRUE(copyPlay.Settle() && copyPlay.Tap(*copy->GetTile(3, 0)));
    EXPECT_EQ(copy->GetEntityCount(EntityIndex::COLLECT_COLOR_LOCK), 0);
    EXPECT_EQ(play.Count(EntityIndex::COLLECT_COLOR_LOCK), 2);
    EXPECT_EQ(second.Durability(), 2);
}

TEST(CollectColorLockTest, RepeatedOrderIsAnErrorAndBothStillOpen) {
    FrameworkPlay play({"00#44"});
    PutCollectLock(play, 3, 1, 0, 1);
    PutCollectLock(play, 4, 1, 0, 1);
    // Must exist before Start, where the repeated order is reported.
    const LoggedErrors errors;
    play.Start();
    EXPECT_THAT(errors.Text(), testing::HasSubstr("(4, 0) repeats the order 1"));
    // Two cubes for two locks of durability 1: despite the equal order, neither lock takes both.
    play.Tap(0, 0);
    EXPECT_EQ(play.Count(EntityIndex::COLLECT_COLOR_LOCK), 0);
}

// The blocker covers (3, 0) and (4, 0), so the hit lands on its second tile. Two cubes fill it,
// and it clears everything to its right, even the blocker of durability 5. The treasure stays, and
// the 2 behind it still goes.
TEST(DirectionClearBlockerTest, IgnoresHitsAndClearsItsLineWhenItIsFull) {
    for (const double lag : {0.0, 0.5}) {
        SCOPED_TRACE(lag);
        FrameworkPlay play({"00#..1..2"});
        play.view.lag = lag;
        const auto& blocker =
            play.Put<DirectionClearBlockerPiece>(3, 0, 2, ColorIndex(0), Direction::RIGHT, 2, 1);
        play.Put<FixedBlockerPiece>(6, 0, 5);
        play.Put<TreasurePiece>(7, 0);
        play.Start();
        play.Hit(4, 0);
        EXPECT_EQ(blocker.Durability(), 2);
        play.Tap(0, 0);
        EXPECT_THAT(play.Picture(), ElementsAre("..#....X."));
    }
}

// The blocker starts on the centre and the tile to its right, facing UP. One notch faces it RIGHT
// and swings its body below the centre. With a hole there it goes on a quarter, to DOWN with the
// body on the left. With holes on three sides it comes full circle, and the scroll still returns
// true.
TEST(DirectionClearBlockerTest, TurnsByAsFewQuartersAsFindRoom) {
    const struct {
        std::vector<std::string_view> picture;
        int notches;
        std::vector<std::string> turned;
        Direction direction;
    } cases[]{
        {{"...", "...", "..."}, 1, {"...", ".X.", ".X."}, Direction::RIGHT},
        {{"...", "...", "..."}, -1, {".X.", ".X.", "..."}, Direction::LEFT},
        {{"...", "...", ".#."}, 1, {"...", "XX.", ".#."}, Direction::DOWN},
        {{".#.", "#..", ".#."}, 1, {".#.", "#XX", ".#."}, Direction::UP},
    };
    for (const auto& [picture, notches, turned, direction] : cases) {
        FrameworkPlay play(picture);
        auto& blocker = play.Put<DirectionClearBlockerPiece>(1, 1, 2, ColorIndex(0), Direction::UP, 2, 1);
        play.Start();
        EXPECT_TRUE(blocker.OnWheelScrollCombination(*play.board, play.At(1, 1), notches, 'r'));
        EXPECT_EQ(play.Picture(), turned);
        EXPECT_EQ(blocker.Direction(), direction);
    }
}

// The lower 0 of the first column is swallowed, and the upper one then falls by one tile. The line
// keeps the colour, and the goal of 9 does not count the swallowed cube. The 1, the coloured line
// and the covered 0 are all refused and stay above their panels.
TEST(EatColorPanelTest, SwallowsOneBareCubeOfItsColourAndBecomesALine) {
    for (const double lag : {0.0, 0.5}) {
        SCOPED_TRACE(lag);
        FrameworkPlay play({"0###", "0100", "...."}, {.goal = 9});
        play.view.lag = lag;
        for (int x = 0; x < 4; ++x)
            play.Put<EatColorPanel>(x, 0, ColorIndex(0));
        play.Put<LinePiece>(2, 1, ColorIndex(0), LineDirection::VERTICAL);
        play.Put<DurableCover>(3, 1, 1);
        play.Start();
        EXPECT_THAT(play.Picture(), ElementsAre(".###", "01V0", testing::MatchesRegex("[HV]\\.\\.\\.")));
        EXPECT_EQ(play.At(0, 0).Piece()->GetColor(), ColorIndex(0));
        EXPECT_EQ(play.Count(EntityIndex::EAT_COLOR_PIECE), 3);
        EXPECT_EQ(play.board->GetTotalRemainMissionCount(), 9);
    }
}

TEST(EatColorPanelTest, EatsNothingWhileALargePieceStandsOnIt) {
    FrameworkPlay play({"0.", "..", ".."});
    play.Put<EatColorPanel>(0, 1, ColorIndex(0));
    // Covers two by two tiles, the panel's among them, so the 0 right above must stay.
    play.Put<SpinHitPiece>(0, 0, 3, 3, 2, 2);
    play.Start();
    EXPECT_THAT(play.Picture(), ElementsAre("0.", "XX", "XX"));
}

}  // namespace
}  // namespace board
