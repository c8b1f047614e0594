/*
 * Checks how groups of cubes become matches, on small boards drawn as text. The first tests draw
 * line directions straight from their source, without a board. The others build a GamePlay, then
 * either ask InteractionHelper for the match at a tile, which taps nothing, or tap and read what
 * the view noted.
 */
#include "game/board/match/custom_match_conditions.h"

#include "board/model/rules/interaction_helper.h"
#include "support/game_play.h"
#include "support/test_kinds.h"

#include <gmock/gmock.h>

namespace game {
namespace {

using namespace board;

TEST(LineDirectionsTest, NeverRepeatOneMoreThanThreeTimes) {
    KestruneRandom random(1);
    LineDirections directions;
    int inARow = 0, longest = 0;
    // The first draw counts as a run of 1 whether or not it equals this starting value.
    LineDirection previous = LineDirection::RANDOM;
    for (int piece = 0; piece < 1000; ++piece) {
        const LineDirection next = directions.Next(random);
        inARow = next == previous ? inARow + 1 : 1;
        longest = std::max(longest, inARow);
        previous = next;
    }
    // Equality checks both sides: a run of four fails, and so does a source that never reaches
    // three in 1000 draws.
    EXPECT_EQ(longest, 3);
}

TEST(LineDirectionsTest, FirstOfTheLevelThatTeachesThemIsVertical) {
    // Ten seeds, to show that the first direction does not hang on the random numbers.
    for (int seed = 0; seed < 10; ++seed) {
        KestruneRandom random(seed);
        EXPECT_EQ(LineDirections(LineDirections::TutorialLevelLine - 1).Next(random),
                  LineDirection::VERTICAL);
    }
}

TEST(CustomMatchConditionsTest, HintsPreferWhatLeavesABetterPiece) {
    // The pair comes after the group of nine and owes nothing to it.
    GamePlay game({"000122", "000313", "000131", "313131"});
    // Rows are drawn from the top while y counts from the bottom, so (0, 3) lies in the block of
    // nine 0s and (5, 3) in the pair of 2s.
    const auto priority = [&](int x, int y) {
        return InteractionHelper::CreateMatchData(*game.board, *game.board->GetTile(x, y), MatchOrigin::Scan)
            ->Priority();
    };
    EXPECT_EQ(priority(0, 3), 45 + 8);
    EXPECT_EQ(priority(5, 3), 1);
}

TEST(CustomMatchConditionsTest, TappedRainbowCountsWithTheCubesBesideItAndClearsThemByItsBeams) {
    class BeamView final : public NotingView {
    public:
        engine::Task<> OnHitEntity(Tile& tile, Entity& entity, HitType hitType) override {
            if (entity.Index() == EntityIndex::NORMAL_PIECE) cubeHits.push_back(hitType);
            return NotingView::OnHitEntity(tile, entity, hitType);
        }
        std::vector<HitType> cubeHits;
    };
    for (const double lag : {0.0, 1.0}) {
        BeamView view;
        view.lag = lag;
        GamePlay game({"00a00", "12121", "21210", "12121"}, {.view = &view});
        ASSERT_TRUE(game.Tap(2, 3));
        // The picture holds five 0 cubes, four beside the tapped piece and one apart at (4, 1),
        // and each must be hit as RAINBOW.
        EXPECT_EQ(view.cubeHits, std::vector(5, HitType::RAINBOW));
        // A group of five leaves a fly-away.
        ASSERT_EQ(view.made.size(), 1u);
        EXPECT_EQ(view.made[0].kind, EntityIndex::FLY_AWAY_PIECE);
        EXPECT_EQ(view.made[0].tile, game.board->GetTile(2, 3));
    }
}

TEST(CustomMatchConditionsTest, SpecialPieceThatIsHeldDownIsNoMatch) {
    using enum EntityIndex;
    for (const EntityIndex kind : {BLOCKER_LOCK, PASSABLE_BLOCKER_LOCK, SPECIAL_PASSABLE_BLOCKER_LOCK,
                                   COLLECT_COLOR_LOCK, ROLL_UP, NORMAL_SHADE}) {
        GamePlay game({"B00"});
        Tile& tile = *game.board->GetTile(0, 0);
        tile.SetEntity(
            *game.board->Arena().Make<Thing>(kind, kind == NORMAL_SHADE ? Layer::SHADE : Layer::LOCK));
        const auto match = InteractionHelper::CreateMatchData(*game.board, tile, MatchOrigin::Input);
        // The match data exists in either case; a null condition is what says that there is no
        // match. Of these kinds only the shade, which lies on a layer of its own, leaves the piece
        // free.
        EXPECT_EQ(match->MatchCondition() != nullptr, kind == NORMAL_SHADE) << Name(kind);
    }
}

}  // namespace
}  // namespace game
