/*
 * Compares the plain blockers by what damages them, whether they shield what lies below and
 * whether they fall. A table covers the traits that can be asked of a lone entity, and the tests
 * after it play out what needs a board, such as falling and layers. The last three deal with
 * blockers tied to hit missions: these stand until no unfinished mission needs them and then leave
 * together, so the order of hits and goals decides when they go.
 */
#include "board/entities/blockers/durable_blockers.h"

#include "board/entities/locks/covers.h"
#include "board/model/controller/play_tile_extension.h"
#include "support/framework_play.h"

#include <gmock/gmock.h>

namespace board {
namespace {

using testing::ElementsAre;

TEST(Blockers, DifferInWhatWearsThemWhatTheyShieldAndWhetherTheyFall) {
    using enum EntityIndex;
    const struct {
        EntityIndex kind;
        std::string_view splashes;  // that count: of a Match, a Rainbow, a Line
        bool shields, falls;
    } cases[]{
        {FIXED_BLOCKER_PIECE, "MR", true, false},
        {FIXED_SPECIAL_BLOCKER_PIECE, "", true, false},
        {MOVABLE_BLOCKER_PIECE, "MR", false, true},
        {MOVABLE_SPECIAL_BLOCKER_PIECE, "", false, true},
        {MIXED_BLOCKER_PIECE, "", true, false},
        {PERMANENT_BLOCKER_PIECE, "MR", true, false},
        {SQUARE_EXPLOSION_PIECE, "M", true, false},
        {LINE_RESISTANCE_PIECE, "M", true, true},
        {PASS_THROUGH_BLOCKER, "MR", true, false},
        {FLY_AWAY_BLOCKER_PIECE, "M", true, false},
        {MOVABLE_DESTROY_WITH_SHADE_BLOCKER_PIECE, "M", true, true},
        {CHAIN_OBSTACLE_PIECE, "MR", true, false},
        {ADD_MOVE_PIECE, "MR", true, true},
        {ABSORB_PIECE, "MR", true, true},
        {REGENERATE_BLOCKER_PIECE, "M", false, true},
        {HIT_REACTION_MOBILITY_CHANGEABLE_BLOCKER_PIECE, "MR", true, false},
        {TURN_ON_PIECE, "MR", true, false},
        {GROUP_BLOCKER_PIECE, "M", true, false},
        {GROW_PIECE, "MRL", false, false},
        {MAKE_GROW_PIECE, "MRL", true, true},
    };
    FrameworkPlay play({"0."});
    play.Start();
    Tile &cube = play.At(0, 0), &tile = play.At(1, 0);
    for (const auto& [kind, splashes, shields, falls] : cases) {
        SCOPED_TRACE(Name(kind));
        // Gives a new entity for every check, because a hit changes the one it lands on and would
        // spoil the next answer.
        const auto fresh = [&]() -> Entity& { return *play.board->CreateEntity(kind); };
        std::string counted;
        // The types run in the same order as the letters in the table, so the collected initials
        // can be compared as a string.
        for (const HitType type : {HitType::MATCH, HitType::RAINBOW, HitType::LINE}) {
            if (fresh().SplashHit(*play.board, cube, type, cube.Piece(), tile, nullptr).Changed)
                counted += Name(type)[0];
        }
        EXPECT_EQ(counted, splashes);
        const HitResult result = fresh().Hit(*play.board, tile, HitType::FLY_AWAY, nullptr);
        EXPECT_TRUE(result.Changed);
        EXPECT_EQ(result.PreventHit, shields);
        EXPECT_EQ(fresh().Answers(Rule::CanMove), falls);

        // An entity that is already in the middle of a hit must refuse a second one, even of a
        // type that it took just before.
        Entity& busy = fresh();
        busy.SetMatchState(MatchState::HIT);
        EXPECT_FALSE(busy.Hit(*play.board, tile, HitType::FLY_AWAY, nullptr).Changed);
    }
}

// All eight cubes form one match and four of them border the blocker, yet it goes from 3 to 2 and
// not below.
TEST(Blockers, AMatchTakesOneLayerHoweverManyOfItsCubesTouch) {
    FrameworkPlay play({"000", "0.0", "000"});
    const auto& blocker = play.Put<FixedBlockerPiece>(1, 1, 3);
    play.Start();
    play.Tap(0, 0);
    EXPECT_EQ(blocker.Durability(), 2);
}

TEST(Blockers, OnlyTheLastLayerOfAMixedOneBreaksFromNextDoor) {
    FrameworkPlay play({"00.11"});
    play.Put<MixedBlockerPiece>(2, 0, 2);
    play.Start();
    // With two layers left, the match next door does nothing. The direct hit then takes the first
    // layer, and after that a line that breaks the neighbouring cube is enough for the last.
    play.Tap(0, 0);
    play.Hit(2, 0);
    EXPECT_THAT(play.Picture(), ElementsAre("..X11"));
    play.Hit(3, 0, HitType::LINE);
    EXPECT_THAT(play.Picture(), ElementsAre("....1"));
}

// The blocker is on the second tile from the bottom. The 1 passes it and lands below, while the 2
// waits above because it may not stop on the blocker's tile. Once that is broken, the 2 moves down
// one.
TEST(Blockers, PiecesFallThroughAPassThroughBlockerAndNeverRestOnIt) {
    FrameworkPlay play({"2", "1", ".", "."});
    play.Put<PassThroughBlocker>(0, 1, 1);
    play.Start();
    EXPECT_THAT(play.Picture(), ElementsAre(".", "2", ".", "1"));
    play.Hit(0, 1);
    EXPECT_THAT(play.Picture(), ElementsAre(".", ".", "2", "1"));
}

TEST(Blockers, HitMissionBlockersGoTogetherWithTheLastHitThatTheirMissionWants) {
    FrameworkPlay play({"..."});
    for (int x = 0; x < 3; ++x)
        play.Put<HitMissionBlockerPiece>(x, 0);
    const Mission& mission = play.Goal(MissionIndex::HIT_ENTITY, EntityIndex::HIT_MISSION_BLOCKER_PIECE, 2);
    play.Start();
    // Even an infinite hit counts as one, from 2 to 1, and the blocker that took it stays with the
    // others.
    PlayTileExtension::HitInfinite(play.At(0, 0), *play.board, HitType::INFINITE, nullptr, false);
    EXPECT_EQ(mission.GetRemainCount(*play.board), 1);
    EXPECT_THAT(play.Picture(), ElementsAre("XXX"));
    play.Hit(1, 0);
    EXPECT_THAT(play.Picture(), ElementsAre("..."));
    EXPECT_TRUE(play.play.HasWon());
}

TEST(Blockers, HitMissionBlockersStayForAnotherMissionThatNeedsThem) {
    FrameworkPlay play({"......"});
    const auto kind = EntityIndex::HIT_MISSION_BLOCKER_PIECE;
    // Display types are 0, 0, 1, 1, 2, 2. The first two goals keep the type they start with and
    // count the blockers of type 0, and the third is set to type 1.
    for (int x = 0; x < 6; ++x)
        play.Put<HitMissionBlockerPiece>(x, 0).SetDisplayType(x / 2);
    play.Goal(MissionIndex::HIT_ENTITY, kind, 1);
    play.Goal(MissionIndex::HIT_ENTITY, kind, 2);
    play.Goal(MissionIndex::HIT_ENTITY, kind, 1).MissionEntity()->SetDisplayType(1);
    play.Start();
    play.Hit(4, 0);
    EXPECT_THAT(play.Picture(), ElementsAre("XXXXXX")) << "no mission counts this one";
    play.Hit(0, 0);
    EXPECT_THAT(play.Picture(), ElementsAre("XXXXXX")) << "two missions count this one";
    // This hit finishes the second goal. The pair of type 2 leaves with the pair of type 0, since
    // no open mission wants either, and type 1 stays for the third goal.
    play.Hit(1, 0);
    EXPECT_THAT(play.Picture(), ElementsAre("..XX.."));
    play.Hit(2, 0);
    EXPECT_THAT(play.Picture(), ElementsAre("......"));
    EXPECT_TRUE(play.play.HasWon());
}

TEST(Blockers, AHitMissionBlockerWithoutItsMissionLetsHitsPass) {
    FrameworkPlay play({"."});
    play.Put<HitMissionBlockerPiece>(0, 0);
    play.Put<NormalShade>(0, 0, 1);
    play.Start();
    // With no mission to count it, the hit goes through to the shade below. The shade breaks and
    // the blocker remains.
    play.Hit(0, 0);
    EXPECT_THAT(play.At(0, 0).GetLayers(), ElementsAre(Layer::PIECE));
}

}  // namespace
}  // namespace board
