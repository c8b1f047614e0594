/*
 * Plays short scenes with one or a few blockers each and checks what matches, hits and moves do to
 * them. A test stages a picture, puts blockers and goals on it, calls Start, then taps or hits
 * tiles and reads durabilities, counts and goals. In the pictures the first string is the top row,
 * while y counts from the bottom. The board reaches beyond the picture, behind a wall in the next
 * column, which gives tests a place for moves that do not touch the scene.
 */
#include "../support/blocker_play.h"
#include "board/level/model/creator_parameter.h"
#include "game/board/abilities/blockers/custom_spread_piece_abilities.h"
#include "game/board/pieces/blockers/color_blockers.h"
#include "game/board/pieces/blockers/custom_mission_entity_spreader.h"
#include "game/board/pieces/blockers/custom_treasure_piece.h"
#include "game/board/pieces/blockers/group_blockers.h"
#include "game/board/pieces/blockers/rect_blockers.h"
#include "game/board/pieces/blockers/simple_blockers.h"
#include "game/board/pieces/locks/custom_normal_shade.h"
#include "game/board/pieces/locks/locks.h"
#include "game/board/setup/custom_color_index.h"

#include <gtest/gtest.h>

namespace game {
namespace {

using namespace board;
using namespace CustomColorIndex;
using enum EntityIndex;

// With the instant view and with a slow one.
class BlockersTest : public testing::TestWithParam<double> {
protected:
    // Each call ends the play staged before, so a reference from an earlier call must not be used
    // after it. The lag is set here, before the test calls Start.
    BlockerPlay& Stage(const std::vector<std::string_view>& picture, const BoardOptions& options = {}) {
        staged.reset();
        staged.emplace(picture, options).view.lag = GetParam();
        return *staged;
    }

    std::optional<BlockerPlay> staged;
};

TEST_P(BlockersTest, EachCountsTheMatchesAndHitsThatItShould) {
    struct Case {
        const char* name;
        EntityIndex kind;
        int durability;
        ColorIndex color;
        // The durability expected after the two cubes beside the blocker are matched.
        int afterRedMatch;
    };
    const Case cases[]{
        {"waffle of that colour", FIXED_COLOR_BLOCKER_PIECE, 3, RED, 2},
        {"waffle of another", FIXED_COLOR_BLOCKER_PIECE, 1, BLUE, 1},
        {"pot of that colour", MIXED_COLOR_BLOCKER_PIECE, 2, RED, 1},
        {"pot of another", MIXED_COLOR_BLOCKER_PIECE, 2, BLUE, 2},
        {"last layer of a pot", MIXED_COLOR_BLOCKER_PIECE, 1, BLUE, 0},
        {"outer toast", MIXED_BLOCKER_PIECE, 2, {}, 2},
        {"inner toast", MIXED_BLOCKER_PIECE, 1, {}, 0},
        {"rabbit", MOVABLE_SPECIAL_BLOCKER_PIECE, 1, {}, 1},
        {"biscuit", MOVABLE_BLOCKER_PIECE, 3, {}, 2},
    };
    for (const Case& each : cases) {
        SCOPED_TRACE(each.name);
        BlockerPlay& play = Stage({"0.", "0."});
        Entity& blocker = *play.board->CreateEntity(each.kind);
        blocker.As<IDurability>()->SetDurability(each.durability);
        // Kinds without a colour skip this, so the empty colour in their rows is never used.
        if (IColor* const colored = blocker.As<IColor>()) colored->SetColor(each.color);
        play.Put(1, 0, blocker);
        play.Start();
        play.Tap(0, 0);
        EXPECT_EQ(play.Durability(1, 0), each.afterRedMatch);
        play.Hit(1, 0, HitType::FLY_AWAY);
        // The direct hit takes one from whatever the match has left and stops at 0: the first
        // waffle goes 3, 2, 1, the rabbit 1, 1, 0, and the inner toast is at 0 already.
        EXPECT_EQ(play.Durability(1, 0), std::max(each.afterRedMatch - 1, 0));
    }
}

TEST_P(BlockersTest, ToastAndStrongMousseFallWhileFridgeAndWeakMousseStay) {
    using Mousse = CustomHitReactionMobilityChangeableBlockerPiece;
    BlockerPlay& play = Stage({".....", ".....", "00000"});
    play.Put<CustomMixedBlockerPiece>(0, 1, 2, CustomMixedBlockerPiece::Type::TOAST, 1, 1);
    play.Put<Mousse>(1, 1, 3);
    play.Put<Mousse>(2, 1, 2);
    play.Put<CustomMixedBlockerPiece>(3, 1, 6, CustomMixedBlockerPiece::Type::FRIDGE, 2, 2);
    play.Start();
    play.Tap(4, 0);
    // The tap clears the bottom row. The toast and the first mousse are then found at y 0, having
    // fallen, and the second mousse and the fridge still at y 1. The toast keeps its 2, as its
    // outer layer ignores matches, while the mousses go from 3 to 2 and from 2 to 1.
    EXPECT_EQ(play.Durability(0, 0), 2);
    EXPECT_EQ(play.Durability(1, 0), 2);
    EXPECT_EQ(play.Durability(2, 1), 1);
    EXPECT_EQ(play.Durability(3, 1), 5) << "one match counts once";
    EXPECT_FALSE(play.Has(3, 0, MIXED_BLOCKER_PIECE));
}

TEST_P(BlockersTest, AMuffinBoxCountsEachMatchAndEachBlastOnce) {
    struct Case {
        const char* name;
        std::vector<std::string_view> picture;
        int tapX;
    };
    const Case cases[]{
        {"match", {"....0", "....0"}, 4},
        {"rocket", {".....", "....H"}, 4},
        {"bomb over the whole box", {".....", "....B"}, 4},
        {"two merged rockets", {".....", "...HH"}, 4},
    };
    // The count must not depend on whether the view shows the hits.
    for (const bool showsHits : {true, false}) {
        for (const Case& each : cases) {
            SCOPED_TRACE(each.name);
            BlockerPlay& play = Stage(each.picture);
            play.view.showsHits = showsHits;
            // The box is two tiles wide and must touch the piece that is tapped. With "...HH" it
            // stands on columns 1 and 2, beside the rocket in column 3; with "....H" on columns 2
            // and 3.
            const bool isWide = each.picture[1][3] != '.';
            const int x = isWide ? 1 : 2;
            play.Put<CustomSpinHitPiece>(x, 0, 10, 10, 2, 2);
            play.Start();
            play.Tap(each.tapX, 0);
            EXPECT_EQ(play.Durability(x, 0), 9);
        }
    }
}

TEST_P(BlockersTest, AKettleLaysBubblesThatItsOwnBlastSpares) {
    BlockerPlay& play = Stage({"1212", "H.12"});
    play.Put<CustomDestroyWithShadeBlockerPiece>(1, 0, 1, 1, 1, 1);
    play.Put<CustomBlockerLock>(2, 1, 2);
    play.Start();
    play.Tap(0, 0);
    // The kettle reaches one tile around (1, 0), which on this picture is columns 0 to 2 of both
    // rows, six tiles. The locked one gets no bubble, which leaves five, and none of them may have
    // burst in the rocket's blast.
    EXPECT_EQ(play.Count(NORMAL_SHADE), 5);
    EXPECT_FALSE(play.Has(2, 1, NORMAL_SHADE));
}

TEST_P(BlockersTest, ABubbleBurstsUnderACubeButNotUnderABlocker) {
    BlockerPlay& play = Stage({"...", "1.."});
    play.Put<CustomMovableBlockerPiece>(1, 0, 1, CustomMovableBlockerPiece::Type::MACARON);
    for (int x = 0; x < 3; ++x)
        play.Put<CustomNormalShade>(x, 0, 1);
    play.Start();
    for (int x = 0; x < 3; ++x)
        play.Hit(x, 0);
    EXPECT_FALSE(play.Has(0, 0, NORMAL_SHADE));
    // The bubble under the blocker stays, and so does the one on the empty tile, though both were
    // hit.
    EXPECT_EQ(play.Count(NORMAL_SHADE), 2);
}

TEST_P(BlockersTest, CubesFallThroughPassableLocksAndOnlyGelatoFeelsAMatch) {
    BlockerPlay& play = Stage({"12", "..", "..", "00"});
    play.Put<CustomPassableBlockerLock>(0, 2, 1);
    play.Put<CustomSpecialPassableBlockerLock>(0, 1, 1);
    const auto& lower = play.Put<CustomPassableBlockerLock>(1, 1, 1);
    const auto& upper = play.Put<CustomPassableBlockerLock>(1, 2, 1);
    play.Start();
    // Of two locks in one column only the upper is the top; once it breaks, the role passes to the
    // lower.
    EXPECT_TRUE(upper.IsTop() && !lower.IsTop());
    play.Hit(1, 2);
    EXPECT_TRUE(lower.IsTop());

    play.Tap(0, 0);
    // The last string of the picture is the bottom row: the cubes have fallen from y 3 to y 0.
    // Only the first two columns belong to this scene.
    EXPECT_EQ(play.Picture()[3].substr(0, 2), "12");
    // Both locks at y 1 were next to the match. The special one holds, the other breaks.
    EXPECT_TRUE(play.Has(0, 1, SPECIAL_PASSABLE_BLOCKER_LOCK));
    EXPECT_FALSE(play.Has(1, 1, PASSABLE_BLOCKER_LOCK));
}

TEST_P(BlockersTest, TheBlastThatBreaksACupLeavesItsLocksAlone) {
    BlockerPlay& play = Stage({"1212", "B.12"});
    play.Put<CustomDestroyWithPassableBlockerLockPiece>(1, 0, 1, 1, 1, 1);
    play.Start();
    play.Tap(0, 0);
    EXPECT_EQ(play.Count(PASSABLE_BLOCKER_LOCK), 6);
    // A later hit does break a lock, so the six survived the bomb because its blast spared them,
    // not because they cannot be hurt.
    play.Hit(2, 0);
    EXPECT_EQ(play.Count(PASSABLE_BLOCKER_LOCK), 5);
}

TEST_P(BlockersTest, TheFirstGumThatBreaksTakesItsGroupAlong) {
    BlockerPlay& play = Stage({"0...", "0..."});
    play.Put<CustomGroupBlockerPiece>(1, 0, 1);
    // The other two gums keep the group they were made with. The first breaks beside the match and
    // takes the third along despite its 5 layers, while this one, in group 1, is not even
    // scratched.
    play.Put<CustomGroupBlockerPiece>(2, 0, 5).SetGroup(1);
    play.Put<CustomGroupBlockerPiece>(3, 0, 5);
    const Mission& goal = play.Goal(MissionIndex::DESTROY_ENTITY, GROUP_BLOCKER_PIECE);
    play.Start();
    play.Tap(0, 0);
    EXPECT_EQ(play.Count(GROUP_BLOCKER_PIECE), 1);
    EXPECT_EQ(play.Durability(2, 0), 5);
    EXPECT_EQ(goal.GetRemainCount(*play.board), 1);
}

TEST_P(BlockersTest, ARollUpCountsAsOneAndHoldsUpWhatFalls) {
    BlockerPlay& play = Stage({"1..", "...", "..."});
    play.Drag(ROLL_UP, {{0, 1}, {1, 1}, {2, 1}});
    const Mission& goal = play.Goal(MissionIndex::ELIMINATE_ENTITY, ROLL_UP);
    play.Start();
    for (int length = 3; length > 0; --length) {
        EXPECT_EQ(play.Count(ROLL_UP), length);
        EXPECT_EQ(goal.GetRemainCount(*play.board), 1);
        EXPECT_TRUE(play.Has(0, 2, NORMAL_PIECE));
        // The roll gets shorter at its far end: down to length 1 it still covers (0, 1), which is
        // why the cube above has not fallen.
        play.Hit(0, 1);
    }
    EXPECT_TRUE(play.play.HasWon());
}

TEST_P(BlockersTest, TheDispenserThrowsOnlyWhileTheGoalNeedsMore) {
    BlockerPlay& play = Stage({"121", ".12"});
    play.Put(0, 0, *play.board->CreateEntity(MISSION_ENTITY_SPREADER));
    play.Goal(MissionIndex::DESTROY_ENTITY, MOVABLE_BLOCKER_PIECE, 2);
    play.Start();
    // The third hit throws nothing, because the two pieces on the board already cover the goal of
    // 2.
    for (const int thrown : {1, 2, 2}) {
        play.Hit(0, 0);
        EXPECT_EQ(play.Count(MOVABLE_BLOCKER_PIECE), thrown);
    }
    const auto cube =
        std::ranges::find_if(play.board->Tiles(), [](Tile* tile) { return tile->HasEntity(NORMAL_PIECE); });
    play.Hit((*cube)->X(), (*cube)->Y());
    // With nothing more to throw, the dispenser is gone after a hit elsewhere.
    EXPECT_EQ(play.Count(MISSION_ENTITY_SPREADER), 0);
}

TEST_P(BlockersTest, TheMatchThatMakesADispenserThrowSparesWhatIsThrown) {
    // Where the piece lands depends on the seed, so several are tried; one that landed beside the
    // match and broke would bring the count to 0.
    for (int seed = 1; seed <= 10; ++seed) {
        BlockerPlay& play = Stage({"01", "02", "0."}, {.seed = seed});
        play.Put(1, 0, *play.board->CreateEntity(MISSION_ENTITY_SPREADER));
        play.Goal(MissionIndex::DESTROY_ENTITY, MOVABLE_BLOCKER_PIECE, 5);
        play.Start();
        play.Tap(0, 2);
        EXPECT_EQ(play.Count(MOVABLE_BLOCKER_PIECE), 1) << seed;
    }
}

TEST_P(BlockersTest, CakesThrownOnTheLastMoveWinTheLevel) {
    // The tap spends the only move, so the cakes must count before the level can be called lost.
    BlockerPlay& play = Stage({"...", "0..", "0.."}, {.moves = 1});
    play.Put<CustomDestroyWithSpreadTreasurePiece>(1, 0, 1, 5, 2, 2);
    play.Goal(MissionIndex::DESTROY_ENTITY, TREASURE_PIECE, 3);
    play.Start();
    // With nothing but empty tiles to land on.
    for (Tile* tile : play.board->Tiles()) {
        // Clears the pieces from the part of the board beyond the wall in column 3.
        if (tile->X() > 3) tile->RemoveEntity(Layer::PIECE);
    }
    play.Tap(0, 0);
    EXPECT_TRUE(play.play.HasWon());
}

TEST_P(BlockersTest, NothingIsThrownWhereTheMatchLeavesItsSpecialPiece) {
    for (int seed = 1; seed <= 10; ++seed) {
        BlockerPlay& play = Stage({"0000", "0..1", "0..2"}, {.seed = seed});
        play.Put<CustomDestroyWithSpreadTreasurePiece>(1, 0, 1, 5, 2, 2);
        play.Start();
        play.Tap(0, 2);
        // A cake may break after it lands, so those on the board and those broken are added up.
        // Had one landed where the line piece appears, this sum or the count below could fall
        // short.
        EXPECT_EQ(play.Count(TREASURE_PIECE) + play.view.CountBroken(TREASURE_PIECE), 3) << seed;
        EXPECT_EQ(play.Count(LINE_PIECE), 1) << seed;
    }
}

TEST_P(BlockersTest, CreatorsDropNoMoreCakesThanTheGoalNeeds) {
    BlockerPlay& play = Stage({"C", "1", "2", "3"});
    auto& options =
        *play.RecordOf<CreatorParameter>(*play.At(0, 3).GetEntity(DEFAULT_CREATOR)).creatorSelections;
    options[7].selected = true;
    play.Goal(MissionIndex::DESTROY_ENTITY, TREASURE_PIECE, 2);
    // A goal that stays open, so the level goes on after the second cake instead of being won.
    play.Goal(MissionIndex::DESTROY_ENTITY, BOMB_PIECE, 99);
    play.Start();
    // Eight hits at the bottom call for far more new pieces than the two cakes allowed.
    for (int turn = 0; turn < 8; ++turn)
        play.Hit(0, 0);
    EXPECT_EQ(play.view.CountBroken(TREASURE_PIECE), 2);
    EXPECT_EQ(play.Count(TREASURE_PIECE), 0);
}

TEST_P(BlockersTest, ASpreadOfPiecesSparesOneGroupAndThrowsNothingIntoTheAir) {
    BlockerPlay& play = Stage({"...", "...", "001"});
    play.Start();
    const CustomMovableSpecialBlockerPiece rabbit(1);
    // Asks for 99 rabbits, more than there is room for, so every tile still without one was passed
    // over by rule. The top row stays empty, since it has only empty tiles beneath it, and the
    // pair of 0 cubes is kept.
    play.Fire<CustomSpreadPieceAbility>(2, 0, 99, rabbit);
    EXPECT_EQ(play.Picture()[0].substr(0, 3), "...");
    EXPECT_EQ(play.Picture()[1], "XXX#XX");
    EXPECT_EQ(play.Picture()[2], "001#XX");
}

TEST_P(BlockersTest, AMoveWithoutDamageGrowsHealsAndSwitchesButAHammerIsNoMove) {
    BlockerPlay& play = Stage({"..#.#.", ".1#.#.", ".2#.#."});
    play.Put<CustomGrowPiece>(0, 0, 1, 1);
    play.Put<CustomRegenerateBlockerPiece>(3, 0, RegenerateType::RegenerateAll, 2);
    const auto& tart = play.Put<CustomMovableTurnInvincibleBlockerPiece>(5, 0, true, 1);
    play.Start();
    // Hits made directly are no moves: they do damage, but nothing grows and the tart does not
    // switch.
    play.Hit(3, 0);
    play.Hit(5, 0);
    EXPECT_EQ(play.Count(GROW_PIECE), 1);
    EXPECT_TRUE(tart.IsInvincible());

    play.TapElsewhere();
    EXPECT_EQ(play.Count(GROW_PIECE), 2);
    EXPECT_EQ(play.Durability(3, 0), 1) << "he was hurt since the last move";
    EXPECT_FALSE(tart.IsInvincible());

    // Breaks one of the two chocolates. That damage also stops the growth in the next move, so one
    // is left, while the regenerating blocker, unhurt this time, heals from 1 to 2.
    play.Hit(0, 0);
    play.TapElsewhere();
    EXPECT_EQ(play.Count(GROW_PIECE), 1);
    EXPECT_EQ(play.Durability(3, 0), 2);
    EXPECT_TRUE(tart.IsInvincible());

    play.TapElsewhere();
    EXPECT_EQ(play.Count(GROW_PIECE), 1) << "a new piece sits out a turn";
    play.TapElsewhere();
    EXPECT_EQ(play.Count(GROW_PIECE), 2);
}

TEST_P(BlockersTest, TheTurnLastsUntilTheChocolateHasGrown) {
    BlockerPlay& play = Stage({"#", "#", "1", "."});
    play.Put<CustomGrowPiece>(0, 0, 1, 1);
    play.Start();
    // Gives the input to the board itself and advances only until the state is READY, so the check
    // sees the first moment at which a player could move again. If growth came after that, the
    // chocolate would not yet be at (0, 1).
    play.board->HandleUserInput(play.At(2, 0).AsSpan());
    while (play.board->GetCurrentStateIndex() != GameStateIndex::READY)
        play.play.Advance();
    EXPECT_TRUE(play.Has(0, 1, GROW_PIECE));
}

// Runs each test twice, with a lag of 0 and of 0.5, so no result may depend on how long the view
// takes.
INSTANTIATE_TEST_SUITE_P(Lag, BlockersTest, testing::Values(0, 0.5));

}  // namespace
}  // namespace game
