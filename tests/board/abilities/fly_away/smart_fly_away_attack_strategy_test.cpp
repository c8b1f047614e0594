/*
 * Checks where fly-away flights are sent. The smart strategy follows the way a treasure would fall
 * and ranks the tiles that block it, nearest first; the dynamic one is asked twice to see that a
 * ranking kept from an earlier search is not reused blindly. Boards are drawn as rows with the top
 * row first, while y counts from the bottom.
 */
#include "board/abilities/fly_away/smart_fly_away_attack_strategy.h"

#include "board/abilities/fly_away/dynamic_fly_away_abilities.h"
#include "board/abilities/fly_away/dynamic_fly_away_attack_strategy.h"
#include "board/abilities/fly_away/fly_away_abilities.h"
#include "board/entities/blockers/group_blockers.h"
#include "board/entities/paths/portals.h"
#include "support/framework_play.h"
#include "support/test_kinds.h"

#include <gmock/gmock.h>

namespace board {
namespace {

// Loads the board with a treasure on that tile and a mission for it, and lets nothing fall.
void LoadWithTreasure(FrameworkPlay& play, int x, int y) {
    // The crate must stand on its tile before the board is initialised, and the play needs at
    // least one mission to point at it.
    play.board->Missions()[0]->SetMissionEntity(&play.Put<Crate>(x, y, 1, 1));
    play.board->InitializeAfterLoad();
}

std::vector<Tile*> SmartTargets(FrameworkPlay& play, int count) {
    FlyAwayAbility ability(1);
    return SmartFlyAwayPieceAttackStrategy().GetTargetTilesOrderByPriority(*play.board, count, {}, ability);
}

// Below (0, 2) lies a wall, so the way turns diagonally to (1, 1) and goes on to (1, 0). Five
// draws show that the order does not depend on chance.
TEST(SmartFlyAwayStrategyTest, FollowsATreasureDownAndRoundACornerThatNoCreatorFills) {
    FrameworkPlay play({"C#C", ".#0", "1#1", "001", "#10", "#01"});
    LoadWithTreasure(play, 0, 4);
    for (int draw = 0; draw < 5; ++draw) {
        EXPECT_THAT(SmartTargets(play, 4),
                    testing::ElementsAre(&play.At(0, 3), &play.At(0, 2), &play.At(1, 1), &play.At(1, 0)));
    }
}

// The piece right under the treasure has durability 0 and group 1, so (2, 0), the unlit piece of
// group 1, is ranked in its place and ahead of (1, 0).
TEST(SmartFlyAwayStrategyTest, UnderATreasureALitPieceStandsForTheUnlitOnesOfItsGroup) {
    FrameworkPlay play({".##", "..."});
    for (const auto& [x, durability, group] :
         {std::tuple(0, 0, 1), std::tuple(1, 1, 2), std::tuple(2, 1, 1)}) {
        auto& piece = play.Put<TurnOnPiece>(x, 0, durability);
        FrameworkPlay::RecordOf<DurabilityAndGroupParameter>(piece).group = group;
    }
    LoadWithTreasure(play, 0, 1);
    for (int draw = 0; draw < 5; ++draw)
        EXPECT_THAT(SmartTargets(play, 2), testing::ElementsAre(&play.At(2, 0), &play.At(1, 0)));
}

// From (0, 1) the way slips to (1, 0), whose portal leads up to (1, 2) and back down to (1, 0).
// The search must stop there instead of circling.
TEST(SmartFlyAwayStrategyTest, ComesToAnEndInARingOfPortals) {
    FrameworkPlay play({".0", "10", "#1"});
    play.Put<EntrancePortal>(1, 0, Direction::DOWN, 1);
    play.Put<ExitPortal>(1, 2, Direction::UP, 1);
    LoadWithTreasure(play, 0, 2);
    EXPECT_THAT(SmartTargets(play, 2), testing::ElementsAre(&play.At(0, 1), &play.At(1, 0)));
}

TEST(DynamicFlyAwayStrategyTest, SendsNoFlightToWhereItTakesOffThoughAnEarlierSearchRankedThatTile) {
    FrameworkPlay play({"0110"}, {.wanted = ColorIndex(1)});
    play.Start();
    DynamicFlyAwayAttackStrategy strategy;
    DynamicFlyAwayAbility ability(1, nullptr, nullptr);
    const Tile* const first = strategy.GetDynamicFlyAwayData(*play.board, 1, {}, ability).at(0).tile;
    // The wanted colour is on x 1 and 2, so 3 - x gives the twin of the first target.
    Tile& other = play.At(3 - first->X(), 0);
    EXPECT_NE(strategy.GetDynamicFlyAwayData(*play.board, 1, other.AsSpan(), ability).at(0).tile, &other);
}

}  // namespace
}  // namespace board
