/*
 * Plays blockers whose state changes between hits: they regain durability, open and close with the
 * moves, start or stop falling, or leave the board as a group. Direct hits, matches and passed
 * turns are mixed on purpose, since these blockers don't treat them alike. The group tests go on
 * to hidden tiles and to the editor's wheel and painting.
 */
#include "board/entities/blockers/changing_blockers.h"

#include "board/entities/blockers/group_blockers.h"
#include "board/model/controller/play_tile_extension.h"
#include "support/framework_play.h"

#include <gmock/gmock.h>

namespace board {
namespace {

using testing::ElementsAre;

TEST(ChangingBlockers, HealAfterATurnInWhichTheyWereLeftAlone) {
    FrameworkPlay play({".."});
    const auto& byOne = play.Put<RegenerateBlockerPiece>(0, 0, RegenerateType::RegenerateByOne, 3);
    const auto& all = play.Put<RegenerateBlockerPiece>(1, 0, RegenerateType::RegenerateAll, 3);
    play.Start();
    for (int hit = 0; hit < 4; ++hit)
        play.Hit(hit % 2, 0);
    // Two hits each have brought both from 3 to 1. The first turn heals nothing because they were
    // hit in it. The next gives 2 and 3, and after that both stay at their full 3.
    for (const auto& [first, second] : {std::pair{1, 1}, {2, 3}, {3, 3}, {3, 3}}) {
        play.PassTurn();
        EXPECT_EQ(byOne.Durability(), first);
        EXPECT_EQ(all.Durability(), second);
    }
}

// The opening hit and the first match take nothing. The second match and the hit after it take one
// point between them, 3 to 2, where a blocker open to both would be down to 1.
TEST(ChangingBlockers, AnInvincibleOneIsOpenEverySecondMoveAndAHammerIsNoMove) {
    FrameworkPlay play({"00.11"});
    const auto& blocker = play.Put<MovableTurnInvincibleBlockerPiece>(2, 0, true, 3);
    play.Start();
    play.Hit(2, 0);
    play.Tap(0, 0);
    EXPECT_EQ(blocker.Durability(), 3);
    play.Tap(3, 0);
    play.Hit(2, 0);
    EXPECT_EQ(blocker.Durability(), 2);
}

TEST(ChangingBlockers, EachHitLetsOneFallOrStopsIt) {
    FrameworkPlay play({".", ".", "0"});
    play.Put<HitReactionMobilityChangeableBlockerPiece>(0, 2, false, 3);
    play.Start();
    EXPECT_THAT(play.Picture(), ElementsAre("X", ".", "0"));
    // This hit lets the blocker drop one tile, onto the cube. The next one stops it again, so it
    // hangs in the middle when the cube below is broken.
    play.Hit(0, 2);
    play.Hit(0, 1);
    play.Hit(0, 0);
    EXPECT_THAT(play.Picture(), ElementsAre(".", "X", "."));
}

// Groups are 0, 0, 1 on both sides of the wall. Breaking the blocker at 4 takes its partner at 5
// along despite its 2 points, but not the switches of the same number. Those wait until the one at
// 1 is on too.
TEST(GroupBlockers, GoTogetherWhenAllAreOnOrWhenOneBreaks) {
    FrameworkPlay play({"...#..."});
    play.view.lag = 0.5;
    for (int x = 0; x < 3; ++x) {
        play.Put<TurnOnPiece>(x, 0, 1).SetGroup(x / 2);
        play.Put<GroupBlockerPiece>(4 + x, 0, 1 + x).SetGroup(x / 2);
    }
    play.Start();
    play.Hit(0, 0);
    play.Hit(0, 0);
    play.Hit(4, 0);
    EXPECT_THAT(play.Picture(), ElementsAre("XXX#..X"));
    play.Hit(1, 0);
    EXPECT_THAT(play.Picture(), ElementsAre("..X#..X"));
}

// Tile 0 is on when it is hidden, so its group is complete once 1 is hit, and it goes when it is
// restored. Tile 2 is hidden while still off, which holds back 3.
TEST(GroupBlockers, AHiddenOneKeepsItsGroupWaitingOrFollowsItLater) {
    FrameworkPlay play({"...."});
    for (int x = 0; x < 4; ++x)
        play.Put<TurnOnPiece>(x, 0, 1).SetGroup(x / 2);
    play.Start();
    play.Hit(0, 0);
    for (const int x : {0, 2})
        play.At(x, 0).HideEntities();
    play.Hit(1, 0);
    play.Hit(3, 0);
    for (const int x : {0, 2})
        play.At(x, 0).RestoreEntities(*play.board);
    EXPECT_THAT(play.Picture(), ElementsAre("..XX"));
}

TEST(GroupBlockers, TheEditorScrollsTheGroupAndKeepsItWhenItPaintsOver) {
    FrameworkPlay play({"."});
    auto& old = play.Put<GroupBlockerPiece>(0, 0, 1);
    play.Start();
    Tile& tile = play.At(0, 0);
    EXPECT_FALSE(old.OnWheelScrollCombination(*play.board, tile, 1, 'd'));
    // The group ends at 2, as it does when -3 stops at 0 and 2 is then added. A plain sum from 0
    // would give -1.
    for (const int scrolled : {-3, 2})
        EXPECT_TRUE(old.OnWheelScrollCombination(*play.board, tile, scrolled, 't'));
    GroupBlockerPiece(4).Apply(*play.board, &tile);
    EXPECT_EQ(tile.GetEntity<GroupBlockerPiece>()->Durability(), 4);
    EXPECT_EQ(tile.GetEntity<GroupBlockerPiece>()->Group(), 2);
}

}  // namespace
}  // namespace board
