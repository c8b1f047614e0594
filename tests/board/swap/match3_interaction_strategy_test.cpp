/*
 * Checks what a swap does from the input to the board at rest: two pieces merge, a match stands,
 * or both go back. The tests send tiles through SwapPlay, play on, and compare the picture, the
 * swaps shown and the moves used. One calls Interact itself, to look at the interactions before
 * they are played. A lag is set where something has to happen while an animation is still being
 * shown.
 */
#include "board/entities/locks/locks.h"
#include "board/entities/paths/walls.h"
#include "board/entities/specials/cross_pieces.h"
#include "board/entities/specials/rainbow_piece.h"
#include "board/model/grid/tile_lock.h"
#include "board/model/rules/interaction_helper.h"
#include "support/logged_errors.h"
#include "swap_play.h"

#include <gmock/gmock.h>

namespace board {
namespace {

using testing::ElementsAre;

TEST(SwapTest, ASwapMergesStandsOrGoesBack) {
    struct Case {
        bool mergesWithSwap;
        const char* row;  // its first two change places
        size_t swaps, interactions;
    };
    // The swaps are those shown: none when the pieces merge where they stand, one when the swap
    // stays, two when it goes back. With mergesWithSwap, 0R00 yields two interactions: the
    // rainbow's, and the match of the moved 0 with the two others.
    const Case cases[]{{false, "BH00", 0, 1}, {false, "0R00", 0, 1}, {false, "0100", 1, 1},
                       {false, "0123", 2, 0}, {true, "BH00", 0, 1},  {true, "0R00", 1, 2},
                       {true, "0R12", 1, 1},  {true, "0100", 1, 1},  {true, "0123", 2, 0}};
    for (const Case& one : cases) {
        SCOPED_TRACE(testing::Message() << one.row << one.mergesWithSwap);
        SwapPlay play({one.row}, {.enableMergeWithSwap = one.mergesWithSwap});
        if (one.row[1] == 'R') play.Put<RainbowPiece>(1, 0);
        ASSERT_TRUE(play.Start());
        const std::vector<std::string> before = play.Picture();

        const std::array tiles{&play.At(0, 0), &play.At(1, 0)};
        auto interacting = play.board.Interact(tiles);
        // Without lag the task is done when Interact returns, so its result is there at once.
        Interactions interactions = std::move(*interacting.Result());
        EXPECT_EQ(interactions.size(), one.interactions);
        EXPECT_EQ(play.view.swaps.size(), one.swaps);
        EXPECT_EQ(play.board.UsedMove(), one.interactions > 0);

        play.board.PushState(GameStateIndex::PLAY, std::move(interactions));
        ASSERT_TRUE(play.play.Settle());
        EXPECT_EQ(play.Picture() == before, one.interactions == 0);
        EXPECT_EQ(play.board.GetEntityCount(EntityIndex::RAINBOW_PIECE), 0);
    }
}

// 110100 becomes 111000, two matches for one of the 30 moves.
TEST(SwapTest, TwoMatchesOfOneSwapBothClear) {
    SwapPlay play({"110100"});
    ASSERT_TRUE(play.Start());
    ASSERT_TRUE(play.Swap(2, 0, 3, 0));

    EXPECT_THAT(play.Picture(), ElementsAre("......"));
    EXPECT_EQ(play.board.AllowedMove(), 29);
}

// The first 0 moved into the gap makes .000, which clears; refused, it leaves the row as it was.
TEST(SwapTest, APieceMovesIntoAGapOnlyWhereTheGameAllowsIt) {
    for (const bool isAllowed : {false, true}) {
        SwapPlay play({"0.00"}, {.enableEmptySwap = isAllowed});
        ASSERT_TRUE(play.Start() && play.Swap(0, 0, 1, 0));
        EXPECT_THAT(play.Picture(), ElementsAre(isAllowed ? "...." : "0.00"));
    }
}

TEST(SwapTest, WrongInputChangesNothing) {
    // Some of the inputs would match if they were let through: 0 and 1 give 1000 in the bottom
    // row, 4 and 5 give 0111 above it, and 1 and 3 give 0001. So the unchanged checksum shows that
    // the wall, the lock and the distance stop them.
    SwapPlay play({"2345", "1011", "0100"});
    play.Put<RightWall>(0, 0);
    play.Put<UnmovableMatchLock>(0, 1, 1);
    ASSERT_TRUE(play.Start());
    const uint64_t before = Checksum(play.board);
    // Across the wall, with the lock, diagonal, apart; then none, a plain cube, twice, three, off the board.
    const std::vector<std::vector<int>> inputs{{0, 1}, {4, 5}, {0, 5},    {1, 3}, {},
                                               {1},    {1, 1}, {1, 5, 2}, {1, 99}};
    for (const std::vector<int>& indices : inputs) {
        std::vector<Tile*> tiles;
        for (const int index : indices)
            tiles.push_back(play.board.GetTile(index));
        play.board.HandleUserInput(tiles);

        ASSERT_TRUE(play.play.Settle());
        EXPECT_EQ(Checksum(play.board), before) << testing::PrintToString(indices);
    }
    EXPECT_TRUE(play.view.swaps.empty());
}

TEST(SwapTest, EveryPairOfSpecialPiecesMergesAndIsSpent) {
    using enum EntityIndex;
    constexpr std::array kinds{LINE_PIECE, BOMB_PIECE, CROSS_PIECE, FLY_AWAY_PIECE, RAINBOW_PIECE};
    for (const EntityIndex first : kinds) {
        for (const EntityIndex second : kinds) {
            SCOPED_TRACE(std::string(Name(first)) + " " + Name(second));
            const LoggedErrors errors;
            SwapPlay play({"012340", "234012", "40..34", "123401", "340123"});
            std::vector<Entity*> pieces;
            for (const EntityIndex kind : {first, second}) {
                Entity& piece = *pieces.emplace_back(play.board.CreateEntity(kind));
                if (IColor* const colored = piece.As<IColor>()) colored->SetColor(ColorIndex(1));
                // The size is 1 for the first piece and 2 for the second, which puts them into the
                // gaps at columns 2 and 3.
                play.At(1 + static_cast<int>(pieces.size()), 2).AddOrUpdateEntity(piece);
            }
            ASSERT_TRUE(play.Start());
            play.view.lag = 0.2;
            ASSERT_TRUE(play.Swap(2, 2, 3, 2));

            EXPECT_EQ(play.board.UsedMove(), 1);
            EXPECT_GT(play.view.CountBroken(NORMAL_PIECE), 0);
            // Each piece is asked for its tile after it was spent, so it has to outlive its place
            // on the board.
            for (Entity* piece : pieces)
                EXPECT_EQ(piece->GetTile(play.board), nullptr);
            EXPECT_EQ(errors.Text(), "");
        }
    }
}

TEST(SwapTest, OffersComeInOrderAndLeaveTheBoardAlone) {
    SwapPlay play({"0100#HB"});
    ASSERT_TRUE(play.Start());
    const uint64_t before = Checksum(play.board);

    const Interactions offers = play.Offers();
    // The area holds only 0100, so the special pieces beyond the hole cannot be the answer here.
    EXPECT_TRUE(InteractionHelper::IsInteractable(play.board, BoardArea{0, 3, 0, 0}));

    ASSERT_EQ(offers.size(), 4u);
    EXPECT_THAT(offers[0]->InputTiles(), ElementsAre(&play.At(5, 0)));
    EXPECT_THAT(offers[2]->InputTiles(), ElementsAre(&play.At(5, 0), &play.At(6, 0)));
    // The tile where the 0 lands comes first, then the one it left; the targets are the cubes it
    // joins.
    EXPECT_THAT(offers[3]->InputTiles(), ElementsAre(&play.At(1, 0), &play.At(0, 0)));
    EXPECT_THAT(offers[3]->TargetTiles(), ElementsAre(&play.At(2, 0), &play.At(3, 0)));
    EXPECT_EQ(Checksum(play.board), before);
}

// The swap of 2 and 3 makes no match and has to come back. The second input would match, as 0100
// becomes 1000, but is refused while the first swap is under way. When the play ends instead, the
// locks must be gone at once, without another frame.
TEST(SwapTest, NothingThatComesBetweenASwapAndItsWayBackCostsOrLocks) {
    enum Intruder { SecondInput, BrokenView, EndOfPlay };
    for (const Intruder intruder : {SecondInput, BrokenView, EndOfPlay}) {
        SwapPlay play({"23#0100"});
        ASSERT_TRUE(play.Start());
        play.view.lag = 1;
        play.view.isBroken = intruder == BrokenView;
        play.BeginSwap(0, 0, 1, 0);
        if (intruder == SecondInput) play.BeginSwap(3, 0, 4, 0);
        if (intruder == EndOfPlay) {
            play.board.DestroySelf();
        } else {
            ASSERT_TRUE(play.play.Settle());
            EXPECT_THAT(play.Picture(), ElementsAre("23#0100"));
        }
        EXPECT_EQ(play.board.UsedMove(), 0);
        EXPECT_FALSE(play.HasLock());
    }
}

// The first swap uses one of two moves and is already playing when the second begins. The third
// comes before the second is settled and finds no move left, so 4544 stays.
TEST(SwapTest, TwoSwapsWhileTheBoardMovesDoNotShareTheLastMove) {
    SwapPlay play({"0100#2322#4544"}, {}, {.moves = 2});
    ASSERT_TRUE(play.Start());
    play.view.lag = 1;
    play.BeginSwap(0, 0, 1, 0);
    while (play.board.GetCurrentStateIndex() != GameStateIndex::PLAY)
        play.play.Advance();
    play.BeginSwap(5, 0, 6, 0);
    ASSERT_TRUE(play.Swap(10, 0, 11, 0));

    EXPECT_THAT(play.Picture(), ElementsAre("1...#3...#4544"));
    EXPECT_EQ(play.board.AllowedMove(), 0);
}

TEST(SwapTest, AMatchWaitsForALockedTileThatItTouches) {
    SwapPlay play({"0000"});
    play.Load();
    // Taken between load and start, so that the standing match meets the lock from the first frame
    // on.
    TileLock lock(play.At(3, 0));
    play.board.StartGame();
    for (int frame = 0; frame < 10; ++frame)
        play.play.Advance();
    EXPECT_THAT(play.Picture(), ElementsAre("0000"));

    lock.Release();
    ASSERT_TRUE(play.play.Settle());
    // Four in a row leave a line piece; a match of only the three free cubes would have left none.
    EXPECT_THAT(play.Picture(), ElementsAre("V..."));
}

}  // namespace
}  // namespace board
