/*
 * Plays one small board for each special piece and checks what it breaks, swallows, creates or
 * turns into. Some pieces act when they are hit or matched, others when a cube falls onto them,
 * and boosters are placed by a step that runs once the game starts. Several results depend on
 * global settings, which the tests change before Start. Boards are also cloned in the middle of an
 * action to show that a copy carries the state it needs to finish alone.
 */
#include "board/entities/paths/reverse_gravity_panel.h"
#include "board/entities/specials/check_booster_step.h"
#include "board/entities/specials/cross_pieces.h"
#include "board/entities/specials/fill_pieces.h"
#include "board/entities/specials/mystery_piece.h"
#include "board/entities/specials/rainbow_piece.h"
#include "board/entities/specials/time_bomb_piece.h"
#include "board/level/model/global_settings.h"
#include "board/model/controller/after_play_game_state.h"
#include "board/model/grid/normal_piece.h"
#include "support/framework_play.h"
#include "support/logged_errors.h"

#include <map>

#include <gmock/gmock.h>

namespace board {
namespace {

using testing::ElementsAre;

// Neighbours always differ in colour, so a tap or a hit sets off no match that would blur the
// shape.
const std::vector<std::string_view> withoutGroups{"01010", "10101", "01010", "10101", "01010"};

TEST(CrossPiecesTest, EachBlowsUpItsShape) {
    FrameworkPlay cross(withoutGroups);
    cross.Put<CrossPiece>(1, 1, ColorIndex::NO_COLOR);
    cross.Start();
    cross.Tap(1, 1);
    // The cross runs along both diagonals to the edge of the board, up to (4, 4).
    EXPECT_THAT(cross.BrokenPicture(), ElementsAre("....x", "...x.", "x.x..", ".x...", "x.x.."));

    FrameworkPlay blocker(withoutGroups);
    blocker.Put<CrossExplosionPiece>(1, 1, 2);
    blocker.Start();
    blocker.Hit(1, 1);
    EXPECT_TRUE(blocker.view.broken.empty());
    blocker.Hit(1, 1);
    // The second hit sets it off. It reaches two tiles along the diagonals, so (3, 3) breaks and
    // (4, 4) does not.
    EXPECT_THAT(blocker.BrokenPicture(), ElementsAre(".....", "...x.", "x.x..", ".x...", "x.x.."));
}

TEST(CrossPiecesTest, AShortCrossGoesOffInAMatchOfItsColourButNotByATapAlone) {
    FrameworkPlay play({"3.3", "2.1", "454"});
    auto& piece = play.Put<ShortCrossPiece>(1, 1, ColorIndex::NO_COLOR);
    play.Start();
    play.Tap(1, 1);
    EXPECT_TRUE(play.view.broken.empty());
    piece.SetColor(ColorIndex(2));
    // The groups are found again after the colour changed, so that the tap on the 2 includes the
    // piece beside it.
    play.board->FindColorGroups();
    play.Tap(0, 1);
    // Its four direct neighbours are hit, but (1, 2) is empty and leaves no mark.
    EXPECT_THAT(play.BrokenPicture(), ElementsAre("...", "xxx", ".x."));
}

TEST(TimeBombPieceTest, TakesTheLevelsCountWhenMadeInPlayAndTheEditorsWhenScrolled) {
    FrameworkPlay play({"0."});
    play.Setting<TimeBombGlobalSettingParameter>(GlobalSettingIndex::TIME_BOMB).creationTimeCount = 5;
    play.Start();
    // The bomb is put down after Start, so the 5 of the level replaces the 9 given here.
    auto& bomb = play.Put<TimeBombPiece>(1, 0, ColorIndex(0), 9);
    EXPECT_EQ(bomb.TimeCount(), 5);
    EXPECT_FALSE(bomb.OnWheelScrollCombination(*play.board, play.At(1, 0), 1, 'b'));
    // 5 - 7 would be negative; the count stops at 0.
    EXPECT_TRUE(bomb.OnWheelScrollCombination(*play.board, play.At(1, 0), -7, 't'));
    EXPECT_EQ(bomb.TimeCount(), 0);
    // The bomb has the colour of the cube beside it and goes with it in the match.
    play.Tap(0, 0);
    EXPECT_THAT(play.Picture(), ElementsAre(".."));
}

TEST(FillColorPieceTest, SwallowsThreeOfItsColourAndThenClearsThatColour) {
    for (const double lag : {0.0, 0.5}) {
        FrameworkPlay play({"0#0", "0#1", "1#2", "0#0", ".#1"}, {.goal = 10, .wanted = ColorIndex(0)});
        auto& piece = play.Put<FillColorPiece>(0, 0, ColorIndex(0));
        play.view.lag = lag;
        play.Start();
        // The 0 above the piece falls in during Start, which brings its durability from 3 to 2.
        EXPECT_EQ(piece.Durability(), 2);
        play.Hit(0, 0);
        EXPECT_EQ(piece.Durability(), 2);

        // Breaking the 1 lets the two remaining 0s of the column fall in. The durability reaches
        // 0, and the burst clears the 0s of the other column.
        play.Hit(0, 1);

        EXPECT_THAT(play.Picture(), ElementsAre(".#.", ".#.", ".#1", ".#2", ".#1"));
        // What it has swallowed counts for nothing.
        EXPECT_EQ(play.board->GetTotalRemainMissionCount(), 8);
    }
}

TEST(FillColorPieceTest, BurstsOnACopyThatWasTakenDuringItsLastSwallow) {
    FrameworkPlay play({"1#", ".0"});
    play.Put<FillColorPiece>(0, 0, ColorIndex(0)).SetDurability(1);
    play.Start();
    // The lag is set only now, so that Start settles at once but the swallow below is still under
    // way when the board is cloned.
    play.view.lag = 1;
    play.Put<NormalPiece>(0, 1, ColorIndex(0));
    play.board->PushState(GameStateIndex::PLAY);
    const auto copy = play.board->Clone();
    EXPECT_TRUE(HeadlessPlay(*copy).Settle());
    // The copy finishes the swallow and the burst by itself, which also clears the 0 at (1, 0).
    EXPECT_THAT(Picture(*copy), ElementsAre(".#", ".."));
}

TEST(ReverseGravityFillPieceTest, WidensTheAreaWhenItIsMatched) {
    FrameworkPlay play({".0", "12", "34"});
    play.Put<ReverseGravityFillPiece>(0, 2, ColorIndex(0));
    for (const int x : {0, 1})
        play.Put<ReverseGravityPanel>(x, 0);
    play.Start();
    play.Tap(1, 2);
    // Two panels in the bottom row become four, one more row.
    EXPECT_EQ(play.Count(EntityIndex::REVERSE_GRAVITY_PANEL), 4);
}

// What a mystery piece leaves when the first outcomes of the game have these weights.
EntityIndex Outcome(const std::vector<int>& weights, int seed) {
    FrameworkPlay play({"."}, {.seed = seed});
    auto& outcomes = play.Setting<MysteryParameter>(GlobalSettingIndex::MYSTERY).generatableEntities;
    for (size_t place = 0; place < weights.size(); ++place)
        outcomes[place].probability = weights[place];
    play.Put<MysteryPiece>(0, 0, ColorIndex(0), 2);
    play.Start();
    play.Hit(0, 0);
    EXPECT_TRUE(play.Has(0, 0, EntityIndex::MYSTERY_PIECE));
    play.Hit(0, 0);
    return play.At(0, 0).Piece() ? play.At(0, 0).Piece()->Index() : EntityIndex::NONE;
}

TEST(MysteryPieceTest, TurnsIntoWhatTheWeightsDraw) {
    std::map<EntityIndex, int> counts;
    for (int seed = 0; seed < 40; ++seed)
        ++counts[Outcome({0, 3, 1}, seed)];
    // Weights of 3 and 1 suggest about 30 and 10 of the 40 draws, so the bounds are loose, and the
    // fixed seeds make the counts repeatable. The matcher wants exactly these two kinds, so a
    // weight of 0 must never be drawn.
    EXPECT_THAT(counts, ElementsAre(testing::Pair(EntityIndex::LINE_PIECE, testing::Gt(20)),
                                    testing::Pair(EntityIndex::BOMB_PIECE, testing::Gt(2))));
    EXPECT_EQ(Outcome({0, 0, 0}, 1), EntityIndex::NONE);

    const LoggedErrors errors;
    EXPECT_EQ(Outcome({2, -1, 1}, 1), EntityIndex::NONE);
    // The message lists the running sums: 2, then 2 - 1 = 1, then 1 + 1 = 2. A sum that falls is
    // refused, and no piece is made.
    EXPECT_THAT(errors.Text(), testing::HasSubstr("INVALID VALUE: accumulated: 2, (2,1,2"));
}

// Searches the steps of the state after a move and returns the one the board itself uses, so that
// boosters added to it are placed in play. It throws if there is none.
CheckBoosterStep& BoosterStep(PlayGameController& board) {
    const auto& steps = static_cast<AfterPlayGameState*>(board.State(GameStateIndex::AFTER_PLAY))->Steps();
    for (const auto& step : steps) {
        if (auto* const found = dynamic_cast<CheckBoosterStep*>(step.get())) return *found;
    }
    throw std::logic_error("the game has no booster step");
}

TEST(CheckBoosterStepTest, PlacesItsQueueInOrderOnLooseCubesAndKeepsTheRest) {
    FrameworkPlay play({"2H2"}, {.goal = 10});
    Arena& arena = play.board->Arena();
    CheckBoosterStep& step = BoosterStep(*play.board);
    auto& bomb = *arena.Make<BombPiece>(ColorIndex::RANDOM);
    step.AddBooster(bomb);
    step.AddBooster(*arena.Make<FlyAwayPiece>(ColorIndex::NO_COLOR));
    step.AddBooster(*arena.Make<CrossPiece>(ColorIndex::NO_COLOR));
    play.Start();
    // There are two cubes for three boosters, and the line piece is no place for one. The bomb and
    // the fly-away piece are placed on either side, and the cross waits.
    EXPECT_THAT(play.Picture()[0], testing::AnyOf("BHF", "FHB"));
    // The bomb was queued with a RANDOM colour and takes that of the cube it replaced.
    EXPECT_EQ(bomb.Color(), ColorIndex(2));
    // Only the colourless one has collected its cube.
    EXPECT_EQ(play.board->GetTotalRemainMissionCount(), 9);

    const auto copy = play.board->Clone();
    const Entity* const waiting = step.GetCreateEntity(*play.board, play.At(0, 0));
    // The copy must hold the waiting cross too, but as an object of its own, or both boards would
    // place the same entity.
    const Entity* const copied = BoosterStep(*copy).GetCreateEntity(*copy, *copy->GetTile(0));
    EXPECT_EQ(copied->Index(), EntityIndex::CROSS_PIECE);
    EXPECT_NE(copied, waiting);
}

TEST(CheckBoosterStepTest, ARainbowNeverTakesTheLastMove) {
    // On 00 the pair is the only move, so the rainbow has no place. On 001 it may take the 1, and
    // the pair stays.
    for (const auto& [row, placed] : {std::pair("00", 0), std::pair("001", 1)}) {
        FrameworkPlay play({row});
        BoosterStep(*play.board).AddBooster(*play.board->Arena().Make<RainbowPiece>());
        play.Start();
        EXPECT_EQ(play.Count(EntityIndex::RAINBOW_PIECE), placed);
        EXPECT_TRUE(play.Has(0, 0, EntityIndex::NORMAL_PIECE) && play.Has(1, 0, EntityIndex::NORMAL_PIECE));
    }
}

}  // namespace
}  // namespace board
