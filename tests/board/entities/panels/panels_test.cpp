/*
 * Checks panels and pieces that act once a move is over: they make special pieces, change colours,
 * rotate pieces, count down or lay covers. PassTurn brings on these effects without a match, so
 * most tests compare the board before and after it. Settings that are faulty must be logged rather
 * than stop the game, and LoggedErrors has to be in place before the step that reports them.
 */
#include "board/entities/locks/covers.h"
#include "board/entities/locks/locks.h"
#include "board/entities/panels/color_changers.h"
#include "board/entities/panels/special_piece_panel.h"
#include "board/entities/panels/switch_panel.h"
#include "board/entities/paths/treasure.h"
#include "board/entities/special_pieces.h"
#include "board/entities/specials/time_bomb_piece.h"
#include "support/framework_play.h"
#include "support/logged_errors.h"

#include <set>

#include <gmock/gmock.h>

namespace board {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

// On the first tile, in a game whose special pieces are a line of any direction and a bomb.
void PutSpecialPiecePanel(FrameworkPlay& play, const std::vector<int>& weights) {
    // A weight belongs to the special piece at the same index, since its own entity is null: {0,
    // 5} makes bombs alone. Call this before Start, when the panel first makes a piece.
    play.game->specialPieceEntities = {
        {"Line", play.game->arena.Make<LinePiece>(ColorIndex::NO_COLOR, LineDirection::RANDOM), 1, ""},
        {"Bomb", play.game->arena.Make<BombPiece>(ColorIndex::NO_COLOR), 1, ""}};
    auto& panel = play.Put<CreateSpecialPiecePanel>(0, 0, std::vector<CreatorDetail>());
    for (const int weight : weights)
        FrameworkPlay::RecordOf<MysteryParameter>(panel).generatableEntities.push_back({nullptr, weight});
}

TEST(SpecialPiecePanelTest, FillsItsTileAtTheStartAndAfterAMove) {
    FrameworkPlay play({"1", "#", "#", "."});
    PutSpecialPiecePanel(play, {0, 5});
    play.Start();
    EXPECT_TRUE(play.Has(0, 0, EntityIndex::BOMB_PIECE));
    play.Hit(0, 0);
    EXPECT_FALSE(play.At(0, 0).Piece());
    play.PassTurn();
    EXPECT_TRUE(play.Has(0, 0, EntityIndex::BOMB_PIECE));
}

// Weights that are all zero count as no preference. The line is made with a random direction, so
// twenty fixed seeds must bring up H and V as well as the bomb.
TEST(SpecialPiecePanelTest, WithoutWeightsMakesAnyOfThem) {
    std::set<std::string> made;
    for (int seed = 0; seed < 20; ++seed) {
        FrameworkPlay play({"."}, {.seed = seed});
        PutSpecialPiecePanel(play, {0, 0});
        play.Start();
        made.insert(play.Picture().front());
    }
    EXPECT_THAT(made, ElementsAre("B", "H", "V"));
}

// The error does not stop the panel while a usable weight is left. In {0, 1, 9} the third is extra
// and the second still makes the bomb, and in {-4, 1} the negative one gives the line no chance.
// An empty list makes nothing.
TEST(SpecialPiecePanelTest, TellsOfWeightsThatFitNoSpecialPiece) {
    const struct {
        std::vector<int> weights;
        const char* error;
    } cases[]{
        {{0, 1, 9}, "(0, 0) has 3 weights for 2"}, {{}, "nothing to make"}, {{-4, 1}, "a weight of -4"}};
    for (const auto& [weights, error] : cases) {
        FrameworkPlay play({"."});
        PutSpecialPiecePanel(play, weights);
        const LoggedErrors errors;
        play.Start();
        EXPECT_THAT(errors.Text(), HasSubstr(error));
        EXPECT_EQ(play.Has(0, 0, EntityIndex::BOMB_PIECE), !weights.empty());
    }
}

// Nothing changes at the start. Over ten moves the first cube is 3 each time and the bomb stays
// colourless, while the ALL panel and the last piece, which has no panel, show several real
// colours.
TEST(ColorChangersTest, ChangeColoursAfterEachMoveAndSpareTheColourless) {
    FrameworkPlay play({"0B00"});
    play.Put<ChangeColorPanel>(0, 0, ColorIndex(3));
    play.Put<ChangeColorPanel>(1, 0, ColorIndex(3));
    play.Put<ChangeColorPanel>(2, 0, ColorIndex::ALL);
    play.Put<PlumethPiece>(3, 0, ColorIndex(0));
    play.Start();
    EXPECT_THAT(play.Picture(), ElementsAre("0B0X"));
    std::vector<std::set<int>> seen(4);
    for (int turn = 0; turn < 10; ++turn) {
        play.PassTurn();
        for (size_t x = 0; x < seen.size(); ++x)
            seen[x].insert(play.At(static_cast<int>(x), 0).Piece()->GetColor().Value());
    }
    const auto several = testing::AllOf(testing::SizeIs(testing::Gt(1)), testing::Each(testing::Ge(0)));
    EXPECT_THAT(seen,
                ElementsAre(ElementsAre(3), ElementsAre(ColorIndex::NO_COLOR.Value()), several, several));
}

// A piece moves to the tile of the next order and the last one returns to the first, so 012
// becomes 201. Orders 1, 2, 4 break after 2, so just the first two swap. The lock and the wide
// treasure hold their whole groups still, and a group of one has nowhere to go.
TEST(SwitchPanelTest, RotatesEachGroupThatCanMoveAsFarAsItsOrdersRunOn) {
    FrameworkPlay play({"012#012#01#0..#0"});
    play.view.lag = 0.5;
    const std::vector<std::vector<int>> groups{{1, 2, 3}, {1, 2, 4}, {1, 2}, {1, 2, 3}, {1}};
    int x = 0;
    // The inner loop steps over the tiles of a group, and the outer ++x skips the hole after it.
    for (size_t group = 0; group < groups.size(); ++group, ++x) {
        for (const int order : groups[group])
            play.Put<SwitchPanel>(x++, 0, static_cast<int>(group)).SetOrder(order);
    }
    play.Put<BlockerLock>(9, 0, 1);
    play.Put<TreasurePiece>(12, 0, 2, 1);
    play.Start();
    play.PassTurn();
    EXPECT_THAT(play.Picture(), ElementsAre("201#102#01#0XX#0"));
}

TEST(TimeCountTest, BombAtZeroLosesTheLevelForGoodUntilItIsContinued) {
    FrameworkPlay play({"CCC", "012", "120"});
    play.view.lag = 0.5;
    const auto& first = play.Put<TimeBombPiece>(0, 0, ColorIndex(4), 2);
    const auto& second = play.Put<TimeBombPiece>(1, 0, ColorIndex(5), 4);
    play.Start();
    play.Hit(2, 0);
    play.PassTurn();
    EXPECT_THAT(play.view.ends, testing::IsEmpty());
    // Brings on the next countdown without a move. The first bomb goes 2, 1, 0 and the second 4,
    // 3, 2, so the hit before has cost neither of them a count.
    play.board->PushState(GameStateIndex::AFTER_PLAY);
    while (play.view.ends.empty())
        play.play.Advance();
    // The loss has to last over further frames and still be told to the view just once.
    for (int frame = 0; frame < 10; ++frame) {
        EXPECT_TRUE(play.play.HasLost());
        play.play.Advance();
    }
    EXPECT_THAT(play.view.ends, ElementsAre(NotingView::End{.isWin = false, .isForced = false}));
    EXPECT_EQ(second.TimeCount(), 2);

    play.board->ContinueGame(5);
    play.Settle();
    EXPECT_FALSE(play.play.HasEnded());
    EXPECT_EQ(first.TimeCount(), 5);
}

// The same move clears the two cubes of the goal and would bring the bomb from 1 to 0.
TEST(TimeCountTest, MoveThatWinsComesFirst) {
    FrameworkPlay play({"00."}, {.goal = 2});
    play.Put<TimeBombPiece>(2, 0, ColorIndex(4), 1);
    play.Start();
    play.Tap(0, 0);
    EXPECT_THAT(play.view.ends, ElementsAre(NotingView::End{.isWin = true, .isForced = false}));
}

// The bomb and the empty tile get no cover, and the 1 keeps its old one, so two covers are on the
// board.
TEST(CoverPanelTest, CoversABareCubeAndNeedsTheCoversTemplate) {
    FrameworkPlay play({"0B1."});
    for (int x = 0; x < 4; ++x)
        play.Put<MakeDurableCoverPanel>(x, 0);
    const auto& old = play.Put<DurableCover>(2, 0, 3);
    play.Start();
    play.PassTurn();
    EXPECT_TRUE(play.Has(0, 0, EntityIndex::DURABLE_COVER) && play.At(2, 0).HasEntity(old));
    EXPECT_EQ(play.Count(EntityIndex::DURABLE_COVER), 2);

    play.At(0, 0).RemoveEntity(Layer::COVER);
    play.game->templates.erase(EntityIndex::DURABLE_COVER);
    const LoggedErrors errors;
    play.PassTurn();
    EXPECT_THAT(errors.Text(), HasSubstr("DURABLE_COVER"));
}

}  // namespace
}  // namespace board
