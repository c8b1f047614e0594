/*
 * Checks what happens when a rainbow piece is merged with a special piece, or is fired alone.
 * Plain abilities convert or hit the cubes of one colour, while the dynamic ones send beams to
 * them and let the new pieces go off. Most tests draw a single row, fire a merge of its first two
 * tiles and compare the row left after everything has settled. The colour comes from the rainbow
 * piece, from a setter or from the game's strategy, and several tests are about that choice.
 */
#include "board/abilities/rainbow/dynamic_rainbow_abilities.h"
#include "board/abilities/rainbow/dynamic_rainbow_ability_handler.h"
#include "board/abilities/rainbow/rainbow_convert_abilities.h"
#include "board/abilities/rainbow/rainbow_convert_strategy.h"
#include "board/abilities/rainbow/rainbow_hit_abilities.h"
#include "board/abilities/rainbow/rainbow_random_ability.h"
#include "board/entities/locks/locks.h"
#include "board/entities/specials/cross_pieces.h"
#include "board/model/grid/normal_piece.h"
#include "support/framework_play.h"

#include <gmock/gmock.h>

namespace board {
namespace {

using testing::ElementsAre;

// A merge of the first two tiles of a row, on the second.
std::array<Tile*, 3> MergeTargets(const FrameworkPlay& play) {
    return {&play.At(1, 0), &play.At(0, 0), &play.At(1, 0)};
}

void FireMerge(FrameworkPlay& play, Ability& ability) {
    // Such an ability does not read its colour from the merged pieces here, so it must be set
    // before the ability is used.
    if (IRainbowByMergeAbility* const byMerge = ability.AsRainbowByMerge()) {
        byMerge->SetColor(play.At(0, 0).Piece()->GetColor());
    }
    play.board->UseAbility(ability, MergeTargets(play));
    play.Settle();
}

// Every case runs with and without a lag in the view, and the result must be the same.
TEST(RainbowMergeTest, ConvertsOrHitsItsColourAlikeOnScreenAndWithout) {
    struct Case {
        std::shared_ptr<Ability> ability;
        std::string_view before;
        std::string after;
    };
    // The last tile holds a cross of colour 0, which finds no diagonal in a row.
    const std::vector<Case> cases{
        {std::make_shared<RainbowBombAbility>(), "aB01230.", ".aB123B."},
        {std::make_shared<RainbowFlyAwayAbility>(), "aF01230.", ".aF123F."},
        {std::make_shared<RainbowByMergeAbility>(), "aH01230.", ".H.123.."},
        {std::make_shared<DynamicRainbowByMergeAbility>(false), "aH01230.", ".H.123.X"},
        // These go off, and reach two tiles each way.
        {std::make_shared<DynamicRainbowBombAbility>(), "aB1230121231.", ".a1.....1231X"},
        {std::make_shared<RainbowTargetColorAbility>(ColorIndex(2), RainbowRandomAbility::LastBeam::Hits),
         "1a02312.", "1.0.31.X"},
    };
    // In the dynamic bomb's row the only cube of colour 0 is on x 5. It turns into a bomb that
    // clears x 3 to x 7, so the cubes on x 2 and from x 8 on remain. In the last case colour 2 is
    // hit on x 3 and x 6, the rainbow on x 1 goes as well, and the cross stays.
    for (const Case& test : cases) {
        for (const double lag : {0.0, 0.3}) {
            FrameworkPlay play({test.before});
            play.Put<CrossPiece>(play.board->Width() - 1, 0, ColorIndex(0));
            play.Start();
            play.view.lag = lag;
            // The table's abilities are models: each play gets its own clone, so no run starts
            // with what an earlier one left behind.
            FireMerge(play, *test.ability->Clone(play.board->Arena()));
            EXPECT_THAT(play.Picture(), ElementsAre(test.after)) << test.before;
        }
    }
}

// The cubes on x 2 and x 4 become lines. They keep colour 0, and the goal stays at 10 because
// converting a cube does not collect it.
TEST(RainbowMergeTest, ATapOnARainbowBesideALineMakesLinesThatStandForTheirCubes) {
    FrameworkPlay play({"aH010"}, {.goal = 10, .wanted = ColorIndex(0)});
    play.Put<FixedMatchLock>(3, 0, 1);
    play.Start();
    play.Tap(0, 0);
    EXPECT_EQ(play.Count(EntityIndex::LINE_PIECE), 2);
    EXPECT_EQ(play.At(4, 0).Piece()->GetColor(), ColorIndex(0));
    EXPECT_EQ(play.board->GetTotalRemainMissionCount(), 10);
}

TEST(RainbowMergeTest, CanBeUsedOnlyWithSomethingToConvert) {
    struct Case {
        std::string_view row;
        ColorIndex color;
        bool canUse;
    };
    // With a colour set, a cube of just that colour is needed. Without one any cube will do, but a
    // line piece does not count.
    for (const Case& test :
         {Case{"aB0", ColorIndex(0), true}, Case{"aB1", ColorIndex(0), false},
          Case{"aB2", ColorIndex::NO_COLOR, true}, Case{"aBH", ColorIndex::NO_COLOR, false}}) {
        FrameworkPlay play({test.row});
        play.Start();
        play.At(0, 0).Piece()->As<IColor>()->SetColor(test.color);
        EXPECT_EQ(RainbowCrossAbility().CanUseAbility(*play.board, MergeTargets(play)), test.canUse);
        EXPECT_EQ(DynamicRainbowLineAbility().CanUseAbility(*play.board, MergeTargets(play)), test.canUse);
    }
}

TEST(RainbowMergeTest, LeavesBothPiecesWhenThereIsNoColourToTake) {
    struct Colourless : DefaultRainbowConvertStrategy {
        // The default value carries no colour, as if the game had found none to offer.
        ColorIndex PickColor(PlayGameController&, std::span<const ColorIndex>) const override { return {}; }
    } strategy;
    FrameworkPlay play({"aB0"});
    play.game->rainbowConvertStrategy = &strategy;
    play.Start();
    play.At(0, 0).Piece()->As<IColor>()->SetColor(ColorIndex::NO_COLOR);
    // Both merges run on the same board, so the first has to leave the pair untouched for the
    // second.
    FireMerge(play, *play.board->Arena().Make<RainbowBombAbility>());
    FireMerge(play, *play.board->Arena().Make<DynamicRainbowBombAbility>());
    EXPECT_TRUE(play.Has(0, 0, EntityIndex::RAINBOW_PIECE) && play.Has(1, 0, EntityIndex::BOMB_PIECE));
}

// Colour 0 stands on x 0, 2 and 4, but the piece on x 2, from which the ability is fired, is
// spared.
TEST(RainbowHitAbilityTest, ClearsTheColourOfAPieceThatStays) {
    FrameworkPlay play({"01020"});
    play.Start();
    play.Fire<RainbowHitAbility>(2, 0);
    EXPECT_THAT(play.Picture(), ElementsAre(".102."));
}

// Colours 1 and 2 have two cubes each, and 2 is expected. The rainbows are of colour 0 elsewhere
// in these tests but add nothing to its one cube here. The span lists colours to avoid, yet
// avoiding all of them must still give a real colour.
TEST(RainbowConvertStrategyTest, PicksTheColourOfWhichThereIsMost) {
    FrameworkPlay play({"21210aaa"});
    play.Start();
    const PickMostColorRainbowConvertStrategy strategy;
    EXPECT_EQ(strategy.PickColor(*play.board, {}), ColorIndex(2));
    EXPECT_EQ(strategy.PickColor(*play.board, std::array{ColorIndex(2)}), ColorIndex(1));
    EXPECT_TRUE(strategy.PickColor(*play.board, std::array{ColorIndex(0), ColorIndex(1), ColorIndex(2)})
                    .IsRealColor());
}

// A second for each beam.
struct BeamView : InstantView, IDynamicRainbowAbilityHandler {
    IDynamicRainbowAbilityHandler* AsDynamicRainbowHandler() override { return this; }
    engine::Task<> OnAppearDynamicRainbow(DynamicRainbowAbility&) override { return {}; }
    engine::Task<> OnDisappearDynamicRainbow(DynamicRainbowAbility&) override { return {}; }
    engine::Task<> OnRainbowBeam(RainbowBeamData beam) override {
        // Noted before the wait, so the list shows the order in which the beams set out.
        columns.push_back(beam.TargetTile->X());
        co_await engine::Delay(1);
        // Fails only after its second, when the ability already holds the tiles.
        if (beam.Order == failingBeam) throw std::runtime_error("the animation broke");
    }

    std::vector<int> columns;
    int failingBeam = -1;
};

TEST(DynamicRainbowTest, FindsACubeThatArrivesWhileItBeams) {
    BeamView view;
    FrameworkPlay play({"aH.010"}, {.view = &view});
    play.Start();
    auto& ability = *play.board->Arena().Make<DynamicRainbowByMergeAbility>(false);
    ability.SetColor(ColorIndex(0));
    play.board->UseAbility(ability, MergeTargets(play));
    play.RunFor(1.5);
    // The first beam has landed by now, but the cubes stay until the beaming is over.
    EXPECT_THAT(play.Picture(), ElementsAre(".H.010"));
    // The search for targets goes on between beams, so this cube gets the third beam and is
    // cleared together with the others.
    play.Put<NormalPiece>(2, 0, ColorIndex(0));
    play.Settle();
    EXPECT_THAT(view.columns, ElementsAre(3, 5, 2));
    EXPECT_THAT(play.Picture(), ElementsAre(".H..1."));
}

TEST(DynamicRainbowTest, LetsGoOfItsTilesWhenABeamFails) {
    BeamView view;
    // Beams count from 1, so this is the second one.
    view.failingBeam = 2;
    FrameworkPlay play({"aB010"}, {.view = &view});
    play.Start();
    FireMerge(play, *play.board->Arena().Make<DynamicRainbowBombAbility>());
    // The first beam has made a bomb on x 2, which stays and does not go off. The cube of the
    // failed beam on x 4 is unchanged.
    EXPECT_THAT(play.Picture(), ElementsAre(".aB10"));
    for (const Tile* tile : play.board->Tiles())
        EXPECT_FALSE(tile->IsLocked() || tile->IsLockedDrop());
}

}  // namespace
}  // namespace board
