#include "game/board/match/custom_match_conditions.h"

#include "board/model/rules/interaction_helper.h"
#include "support/game_play.h"

#include <gmock/gmock.h>

namespace game {
namespace {

using namespace board;

TEST(LineDirectionsTest, NeverRepeatOneMoreThanThreeTimes) {
    KestruneRandom random(1);
    LineDirections directions;
    int inARow = 0, longest = 0;
    LineDirection previous = LineDirection::RANDOM;
    for (int piece = 0; piece < 1000; ++piece) {
        const LineDirection next = directions.Next(random);
        inARow = next == previous ? inARow + 1 : 1;
        longest = std::max(longest, inARow);
        previous = next;
    }
    EXPECT_EQ(longest, 3);
}

TEST(LineDirectionsTest, FirstOfTheLevelThatTeachesThemIsVertical) {
    for (int seed = 0; seed < 10; ++seed) {
        KestruneRandom random(seed);
        EXPECT_EQ(LineDirections(LineDirections::TutorialLevelLine - 1).Next(random),
                  LineDirection::VERTICAL);
    }
}

TEST(CustomMatchConditionsTest, HintsPreferWhatLeavesABetterPiece) {
    // The pair comes after the group of nine and owes nothing to it.
    GamePlay game({"000122", "000313", "000131", "313131"});
    const auto priority = [&](int x, int y) {
        return InteractionHelper::CreateMatchData(*game.board, *game.board->GetTile(x, y), MatchOrigin::Scan)
            ->Priority();
    };
    EXPECT_EQ(priority(0, 3), 45 + 8);
    EXPECT_EQ(priority(5, 3), 1);
}

TEST(CustomMatchConditionsTest, TappedRainbowBelongsToTheCubesBesideIt) {
    GamePlay game({"00a00", "12121", "21210", "12121"});
    ASSERT_TRUE(game.Tap(2, 3));
    EXPECT_THAT(game.BrokenPicture(), testing::ElementsAre("xxxxx", ".....", "....x", "....."));
    // A group of five leaves a fly-away.
    ASSERT_EQ(game.view.made.size(), 1u);
    EXPECT_EQ(game.view.made[0].kind, EntityIndex::FLY_AWAY_PIECE);
}

}  // namespace
}  // namespace game
