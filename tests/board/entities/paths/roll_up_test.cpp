/*
 * Lays strips that are rolled up from the far end and checks how hits shorten them. A hit on some
 * tile of a strip is passed on to its end, which is removed, and the tile before it becomes the
 * new end. A strip therefore needs a path that leads to an end; without one it logs an error and
 * stays whole.
 */
#include "board/entities/paths/roll_up.h"

#include "board/model/controller/play_tile_extension.h"
#include "support/framework_play.h"
#include "support/logged_errors.h"

#include <gmock/gmock.h>

namespace board {
namespace {

TEST(RollUpTest, LosesOneTileFromItsFarEndToWhateverHitsIt) {
    const struct {
        const char* name;
        std::string_view row;
        void (*hit)(FrameworkPlay&);
    } cases[]{
        {"a hit on its begin", "#....#",
         [](FrameworkPlay& play) {
             PlayTileExtension::Hit(play.At(1, 0), *play.board, HitType::ABILITY, nullptr, false);
             play.Settle();
         }},
        {"a line from its begin", "H....#", [](FrameworkPlay& play) { play.Tap(0, 0); }},
        {"a line from its end", "#....H", [](FrameworkPlay& play) { play.Tap(5, 0); }},
        {"a match along it", "#....#", [](FrameworkPlay& play) { play.Tap(2, 1); }},
    };
    for (const auto& [name, row, hit] : cases) {
        for (const double lag : {0.0, 0.5}) {
            SCOPED_TRACE(name);
            FrameworkPlay play({"#0000#", row});
            play.view.lag = lag;
            play.Drag(EntityIndex::ROLL_UP, {{1, 0}, {2, 0}, {3, 0}, {4, 0}});
            play.Start();
            hit(play);
            // The lines and the match each touch several tiles of the strip, yet it loses just
            // one: four tiles become three, and (3, 0) is the new end.
            EXPECT_EQ(play.Count(EntityIndex::ROLL_UP), 3) << lag;
            EXPECT_EQ(play.At(3, 0).GetEntity<RollUp>()->Type(), PathType::END);
        }
    }
}

TEST(RollUpTest, EndsAsOneTileAndIgnoresOtherSplashes) {
    FrameworkPlay play({"0##", "..."});
    play.Drag(EntityIndex::ROLL_UP, {{0, 0}, {1, 0}, {2, 0}});
    play.Start();
    // The reference stays valid through the first two hits because the strip shrinks from the
    // other side. The third removes this very tile, so only the count is read after it.
    const RollUp& begin = *play.At(0, 0).GetEntity<RollUp>();
    const auto hitBegin = [&] {
        PlayTileExtension::Hit(play.At(0, 0), *play.board, HitType::ABILITY, nullptr, false);
    };
    // A line that breaks the cube above the begin is no match, so its splash leaves the distance
    // to the end at 2.
    play.Hit(0, 1, HitType::LINE);
    EXPECT_EQ(begin.DistanceFromEnd(*play.board, play.At(0, 0)), 2);
    hitBegin();
    hitBegin();
    EXPECT_EQ(begin.Type(), PathType::SINGLE);
    hitBegin();
    EXPECT_EQ(play.Count(EntityIndex::ROLL_UP), 0);
}

TEST(RollUpTest, NewEndResistsWhileTheFormerIsShownButNotOnACopy) {
    FrameworkPlay play({"..."});
    play.view.lag = 1;
    play.Drag(EntityIndex::ROLL_UP, {{0, 0}, {1, 0}, {2, 0}});
    play.Start();
    // Nothing settles the board after this hit, so with a lag of 1 the old end is still being
    // shown when the new end is asked.
    PlayTileExtension::Hit(play.At(2, 0), *play.board, HitType::LINE, nullptr, false);
    RollUp& newEnd = *play.At(1, 0).GetEntity<RollUp>();
    EXPECT_TRUE(newEnd.HasResistance(HitType::LINE, nullptr));
    // The clone has no such display to wait for, so its new end can be hit at once.
    EXPECT_FALSE(
        play.board->Clone()->GetTile(1, 0)->GetEntity<RollUp>()->HasResistance(HitType::LINE, nullptr));
    // Once its match state is READY, the tile takes hits on the shown board too.
    newEnd.SetMatchState(MatchState::READY);
    EXPECT_FALSE(newEnd.HasResistance(HitType::LINE, nullptr));
}

TEST(RollUpTest, WithoutAnEndIsAnErrorAndStays) {
    // LEFT leads back to the first tile and makes a ring, while RIGHT leads off the board. Both
    // searches must stop, log the error and give the distance -1.
    for (const Direction lastOutput : {Direction::LEFT, Direction::RIGHT}) {
        FrameworkPlay play({".."});
        const auto& first = play.Put<RollUp>(0, 0, PathType::MIDDLE, Direction::RIGHT, Direction::RIGHT);
        play.Put<RollUp>(1, 0, PathType::MIDDLE, Direction::LEFT, lastOutput);
        play.Start();
        const LoggedErrors errors;
        PlayTileExtension::Hit(play.At(0, 0), *play.board, HitType::ABILITY, nullptr, false);
        EXPECT_THAT(errors.Text(), testing::HasSubstr("(0, 0) has no end"));
        EXPECT_EQ(play.Count(EntityIndex::ROLL_UP), 2);
        EXPECT_EQ(first.DistanceFromEnd(*play.board, play.At(0, 0)), -1);
    }
}

TEST(RollUpTest, IsUndoneAsAWholeAndLeavesTheStripBesideIt) {
    FrameworkPlay play({"00000"});
    play.Drag(EntityIndex::ROLL_UP, {{0, 0}, {1, 0}, {2, 0}});
    play.Drag(EntityIndex::ROLL_UP, {{3, 0}});
    play.Start();
    EXPECT_EQ(play.At(3, 0).GetEntity<RollUp>()->Type(), PathType::SINGLE);
    // Undo starts from the middle tile and follows the strip both ways, but does not cross into
    // the single tile at (3, 0).
    play.board->CreateEntity(EntityIndex::ROLL_UP)->UndoApply(*play.board, &play.At(1, 0));
    EXPECT_EQ(play.Count(EntityIndex::ROLL_UP), 1);
    // The freed tiles get a piece of RANDOM colour back, so Piece() is not null here.
    for (int x = 0; x < 3; ++x)
        EXPECT_EQ(play.At(x, 0).Piece()->GetColor(), ColorIndex::RANDOM);
}

}  // namespace
}  // namespace board
