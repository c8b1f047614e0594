/*
 * Hits blockers that cover several tiles and checks that one event costs them one point, however
 * many of their tiles it touches. Later tests look at what they do when they break, change colour,
 * run out or pass hits to a mission. The parameterised ones run with two view lags, and the
 * outcome must not depend on the animation.
 */
#include "board/entities/blockers/rect_blockers.h"

#include "board/entities/blockers/durable_blockers.h"
#include "support/framework_play.h"

#include <gmock/gmock.h>

namespace board {
namespace {

using testing::ElementsAre;

// With a view that shows nothing, and with one that takes its time.
class RectBlockers : public testing::TestWithParam<double> {
protected:
    void Start(FrameworkPlay& play) const {
        play.view.lag = GetParam();
        play.Start();
    }
};

TEST_P(RectBlockers, EachLineOfATurnTakesOnePoint) {
    FrameworkPlay play({"#..#H", "H..#V"});
    const auto& blocker = play.Put<FixedSpecialRectBlockerPiece>(1, 0, 4, 4, 2, 2);
    Start(play);
    // The lower line crosses the blocker and sets off V at the far end, which sets off the upper
    // H, whose line crosses it again. That makes two lines and 4 - 2 = 2, though each passes over
    // two of its tiles.
    play.Hit(0, 0);
    EXPECT_EQ(blocker.Durability(), 2);
}

TEST_P(RectBlockers, AMatchThatTouchesThreeTilesTakesOnePoint) {
    using enum EntityIndex;
    for (const EntityIndex kind : {DESTROY_WITH_SHADE_BLOCKER_PIECE, HIT_ALL_PIECE, SPIN_HIT_PIECE,
                                   PERMANENT_RECHARGEABLE_BLOCKER_PIECE, FIXED_SPECIAL_RECT_BLOCKER_PIECE}) {
        FrameworkPlay play({"000", "0..", "0.."});
        Entity& blocker = *play.board->CreateEntity(kind);
        blocker.As<IDurability>()->SetDurability(5);
        play.Put(1, 0, blocker);
        Start(play);
        // The five cubes lie along the left and upper sides of the blocker. Four of the kinds lose
        // one point, and the special one ignores matches.
        play.Tap(0, 0);
        EXPECT_EQ(blocker.As<IDurability>()->Durability(), kind == FIXED_SPECIAL_RECT_BLOCKER_PIECE ? 5 : 4)
            << Name(kind);
    }
}

TEST_P(RectBlockers, BreakingOneHitsAllOrTheRingOrLaysShade) {
    FrameworkPlay play({"..1234.."});
    play.Put<SpinHitPiece>(0, 0, 1, 1, 2, 1);
    play.Put<HitAllPiece>(6, 0, 1, 1, 2, 1);
    play.Put<DestroyWithShadeBlockerPiece>(5, 0, 1, 1, 1, 1);
    Start(play);
    // The hit lands on the second tile of the blocker and still breaks it. Its ring reaches two
    // tiles out, so the cubes at 2 and 3 go and the one at 4 stays.
    play.Hit(1, 0);
    EXPECT_THAT(play.Picture(), ElementsAre("....3XXX"));
    play.Hit(7, 0);
    EXPECT_THAT(play.Picture(), ElementsAre("........"));
    EXPECT_TRUE(play.Has(5, 0, EntityIndex::NORMAL_SHADE));
}

// The blocker stands two tiles away, the limit of the ring, and falls from 3 to 1 by the two
// rounds.
TEST(SpinHitPiece, HitsItsRingTwice) {
    FrameworkPlay play({"..."});
    play.Put<SpinHitPiece>(0, 0, 1, 1, 1, 1);
    const auto& blocker = play.Put<FixedBlockerPiece>(2, 0, 3);
    play.Start();
    play.Hit(0, 0);
    EXPECT_EQ(blocker.Durability(), 1);
}

TEST_P(RectBlockers, AColourChangerTakesItsColourOfTheTurnAndClearsItWhenItBreaks) {
    FrameworkPlay play({"00..11#1#0"});
    auto& blocker = play.Put<ChangeColorBlockerPiece>(2, 0, ColorIndex(1), 1, 2, 1);
    using enum NormalPieceColorPriority;
    // Just two colours may be chosen, so a change leads from 1 to 0 and then back to 1. The match
    // of colour 1 can then break the blocker, which also clears the lone 1 at 7 and spares the 0
    // at 9.
    play.Setting<NormalPieceGlobalSettingParameter>(GlobalSettingIndex::NORMAL_PIECE).colorPriorities = {
        LOW, LOW, NONE, NONE, NONE, NONE};
    Start(play);
    play.Tap(0, 0);
    EXPECT_EQ(blocker.Color(), ColorIndex(0));
    play.PassTurn();
    play.Tap(4, 0);
    EXPECT_THAT(play.Picture(), ElementsAre("......#.#0"));
}

TEST_P(RectBlockers, ARechargeableOneRunsOutAndStays) {
    FrameworkPlay play({".."});
    const auto& blocker = play.Put<PermanentRechargeableBlockerPiece>(0, 0, 2, 1, 2, 1);
    Start(play);
    // It starts with 2 points and one recharge. The second hit empties it and refills it to 2, and
    // the fourth empties it for good with the count at 2. A further hit changes neither number.
    for (const auto& [durability, over] : {std::pair{1, 0}, {2, 1}, {1, 1}, {0, 2}, {0, 2}}) {
        play.Hit(1, 0);
        EXPECT_EQ(blocker.Durability(), durability);
        EXPECT_EQ(blocker.DurabilityOverCount(), over);
    }
    EXPECT_THAT(play.Picture(), ElementsAre("XX"));
}

TEST_P(RectBlockers, ACollectorPassesOneHitOfABlastToItsOwnBoardsMission) {
    FrameworkPlay play({"#..", "B.."});
    play.Put(1, 0, *play.board->CreateEntity(EntityIndex::COLLECT_MISSION_PIECE));
    const Mission& mission = play.Goal(MissionIndex::HIT_ENTITY, EntityIndex::PERMANENT_BLOCKER_PIECE, 5);
    Start(play);
    const std::unique_ptr<PlayGameController> copy = play.board->Clone();
    // The collector of the clone must point at the clone's mission, or hits on the copy would be
    // counted on the original board.
    EXPECT_EQ(copy->GetTile(1)->GetEntity<CollectMissionPiece>()->Mission(), copy->Missions()[0]);
    // The bomb's blast covers more than one tile of the collector, but the mission goes from 5 to
    // 4.
    play.Hit(0, 0);
    EXPECT_EQ(mission.GetRemainCount(*play.board), 4);
}

INSTANTIATE_TEST_SUITE_P(Lag, RectBlockers, testing::Values(0, 0.5));

}  // namespace
}  // namespace board
