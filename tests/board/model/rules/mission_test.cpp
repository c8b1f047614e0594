/*
 * Checks how missions count towards their goal and how narrowness measures what was missing or
 * left over. The fixture's board has three equal rows, ten moves and a mission with a goal of
 * four. Some tests report destroyed pieces to that mission; others put their own mission in its
 * place, or set one up from the pieces that stand on the board. Treasure and Chest are small kinds
 * made for the two special ways of counting.
 */
#include "board/model/rules/mission.h"

#include "board/level/model/entity_parameters.h"
#include "board/model/grid/entity_kind.h"
#include "board/model/grid/entity_with_rect.h"
#include "board/model/grid/piece.h"
#include "board/model/rules/narrowness.h"
#include "support/plain_game.h"

#include <gtest/gtest.h>

namespace board {
namespace {

class Treasure final : public EntityKind<Treasure, Piece<ZeroParameter>> {
public:
    Treasure() : EntityKind(EntityIndex::TREASURE_PIECE) {}
};

// Covers two by two tiles.
class Chest final : public EntityKind<Chest, EntityWithRect<RectParameter>>, public IDurability {
public:
    explicit Chest(int hits) : EntityKind(EntityIndex::FIXED_BLOCKER_PIECE, board::Layer::PIECE), hits(hits) {
        SetWidth(2);
        SetHeight(2);
    }
    int Durability() const override { return hits; }
    void SetDurability(int durability) override { hits = durability; }
    // Hands out this same object, so a durability set through the interface is the one that the
    // chest keeps.
    IDurability* AsDurability() override { return this; }

protected:
private:
    int hits;
};

class MissionTest : public testing::Test {
protected:
    std::shared_ptr<PlainGame> game = std::make_shared<PlainGame>();
    std::unique_ptr<PlayGameController> board =
        LoadBoard(game, {"012", "012", "012"}, {.moves = 10, .goal = 4});
};

TEST_F(MissionTest, CountsDownToNothing) {
    Mission& mission = *board->Missions()[0];
    EXPECT_EQ(mission.GetInitialGoalCount(), 4);
    Tile& tile = *board->GetTile(0, 0);
    for (const int left : {3, 2, 1, 0}) {
        // The same piece is reported each time: the mission counts reports and doesn't look at
        // whether the piece has left the board.
        EXPECT_EQ(mission.OnDestroyEntity(tile, *tile.Piece()), MissionResult::ACHIEVED);
        EXPECT_EQ(mission.GetRemainCount(*board), left);
    }
    // With nothing left to count, a further report achieves nothing and the rest stays at 0
    // instead of going negative.
    EXPECT_EQ(mission.OnDestroyEntity(tile, *tile.Piece()), MissionResult::NONE);
    EXPECT_EQ(mission.GetRemainCount(*board), 0);
}

TEST_F(MissionTest, CountsItsGoalFromTheBoard) {
    DestroyEntityMission& mission = *board->Arena().Make<DestroyEntityMission>(board->GetTile(0, 0)->Piece());
    // Has to be set before AfterInitialize, which then counts matching pieces: the left column
    // holds three 0s, so the goal is 3.
    static_cast<GoalParameter*>(mission.GetParameter())->SetAutoCalculated(true);
    mission.AfterInitialize(*board, board->Tiles());
    EXPECT_EQ(mission.GetInitialGoalCount(), 3);
}

TEST_F(MissionTest, GoesOnShowingTheLayersThatMostOfItsPiecesBeganWith) {
    auto* const chests = board->Arena().Make<DestroyEntityMission>(board->Arena().Make<Chest>(1));
    std::vector<Chest*> standing;
    for (const int hits : {3, 2, 3})
        standing.push_back(board->Arena().Make<Chest>(hits));
    // Neighbouring chests of two by two would overlap, and the one at x = 2 would reach past the
    // edge, yet each must be found on its own tile.
    for (size_t i = 0; i < standing.size(); ++i)
        board->GetTile(static_cast<int>(i), 0)->SetEntitySilently(*standing[i]);
    chests->AfterInitialize(*board, board->Tiles());
    // Durabilities began as 3, 2 and 3, so 3 is the most frequent. Lowering them all to 1 shows
    // that the current state isn't used.
    for (Chest* chest : standing)
        chest->SetDurability(1);
    EXPECT_EQ(chests->CreateMissionEntity(*board)->As<IDurability>()->Durability(), 3);
}

TEST_F(MissionTest, NarrownessIsHowMuchWasLeft) {
    EXPECT_FLOAT_EQ(board->ComputeNarrowness(true, 10), 0);
    // With ten moves, a win gives 1 - 1/10 = 0.9 for 1 and 1 - 10/10 = 0 for 10.
    EXPECT_FLOAT_EQ(board->ComputeNarrowness(true, 1), 0.9f);
    EXPECT_FLOAT_EQ(board->ComputeNarrowness(false, 0), 0);
    Tile& tile = *board->GetTile(0, 0);
    board->Missions()[0]->OnDestroyEntity(tile, *tile.Piece());
    // A loss gives the share of the goal that was reached: one of four is 0.25.
    EXPECT_FLOAT_EQ(board->ComputeNarrowness(false, 0), 0.25f);
}

TEST_F(MissionTest, TreasuresCountByTheRowsBelowThem) {
    // Row y counts as y + 1, so this treasure adds 1 and the one at y = 2 adds 3.
    board->GetTile(0, 0)->SetEntity(*board->Arena().Make<Treasure>());
    board->GetTile(1, 2)->SetEntity(*board->Arena().Make<Treasure>());
    auto* const treasures = board->Arena().Make<DestroyEntityMission>(board->Arena().Make<Treasure>());
    treasures->SetGoal(3);
    board->Missions()[0] = treasures;
    // 1 and 3 rows, and the whole height for the one that is still to come.
    EXPECT_EQ(NarrownessCalculator(*board, {}).CalculateMissionScore(), 1 + 3 + 3);
}

TEST_F(MissionTest, WhatBreaksBitByBitCountsByItsDurabilityOnce) {
    // What a creator can still bring sets the durability of chests that aren't on the board yet,
    // here 2 each.
    Chest* const created = game->arena.Make<Chest>(2);
    game->creatorEntities = {{"chest", created, 1, ""}};
    // It stands on four tiles but adds its 3 only once, which makes 3 + 4 = 7.
    board->GetTile(0, 0)->SetEntity(*board->Arena().Make<Chest>(3));
    auto* const chests = board->Arena().Make<DestroyEntityMission>(created);
    chests->SetGoal(3);
    board->Missions()[0] = chests;
    EXPECT_EQ(NarrownessCalculator(*board, {}).CalculateMissionScore(), 3 + 2 * 2) << "two are still to come";
}

}  // namespace
}  // namespace board
