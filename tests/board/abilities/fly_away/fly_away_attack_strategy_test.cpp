#include "board/abilities/fly_away/fly_away_attack_strategy.h"

#include "board/abilities/fly_away/fly_away_abilities.h"
#include "board/model/grid/entity_kind.h"
#include "support/plain_game.h"
#include "support/test_kinds.h"

#include <gmock/gmock.h>

namespace board {
namespace {

using enum EntityIndex;

// Stands in for any kind that has a rule of its own: one number is all that the rules ask of it.
class Target final : public EntityKind<Target, Piece<ZeroParameter>>,
                     public ITimeBomb,
                     public ITurnInvincible,
                     public IRollUp,
                     public IPermanentSpreader,
                     public IDurability {
public:
    Target(EntityIndex index, int value) : EntityKind(index), value(value) {}

    int TimeCount() const override { return value; }
    void SetTimeCount(int count) override { value = count; }
    bool IsInvincible() const override { return value > 0; }
    int DistanceFromEnd(const PlayGameController&, const Tile&) const override { return value; }
    bool IsActive(const PlayGameController&) const override { return value > 0; }
    int DurabilityMax() const override { return 9; }
    int Durability() const override { return value; }
    void SetDurability(int durability) override { value = durability; }

    ITimeBomb* AsTimeBomb() override { return this; }
    ITurnInvincible* AsTurnInvincible() override { return this; }
    IRollUp* AsRollUp() override { return this; }
    IPermanentSpreader* AsPermanentSpreader() override { return this; }
    IDurability* AsDurability() override { return this; }

protected:
private:
    int value;
};

TEST(FlyAwayAttackStrategyTest, RanksTilesByWhatStandsOnThemWhateverChanceSays) {
    struct Case {
        EntityIndex wanted;
        std::vector<std::pair<EntityIndex, int>> bestFirst;
    };
    const std::vector<Case> cases{
        {MOVABLE_BLOCKER_PIECE,
         {{TIME_BOMB_PIECE, 1}, {MOVABLE_BLOCKER_PIECE, 0}, {TIME_BOMB_PIECE, 2}, {ABSORB_PIECE, 0}}},
        {TURN_ON_PIECE, {{TURN_ON_PIECE, 1}, {TURN_ON_PIECE, 0}}},
        {ROLL_UP, {{ROLL_UP, 0}, {ROLL_UP, 1}, {ROLL_UP, 3}, {MOVABLE_BLOCKER_PIECE, 0}}},
        {MOVABLE_TURN_INVINCIBLE_BLOCK_PIECE,
         {{MOVABLE_TURN_INVINCIBLE_BLOCK_PIECE, 0},
          {MOVABLE_BLOCKER_PIECE, 0},
          {MOVABLE_TURN_INVINCIBLE_BLOCK_PIECE, 1}}},
        {NORMAL_PIECE,
         {{PERMANENT_NORMAL_PIECE_SPREADER, 8},
          {PERMANENT_NORMAL_PIECE_SPREADER, 9},
          {MOVABLE_BLOCKER_PIECE, 0},
          {PERMANENT_NORMAL_PIECE_SPREADER, 0}}},
        {FOLLOWER_RECEIVER_PIECE,
         {{FOLLOWER_SENDER_PIECE, 0}, {MOVABLE_BLOCKER_PIECE, 0}, {FOLLOWER_RECEIVER_PIECE, 0}}},
    };
    const auto game = std::make_shared<PlainGame>();
    game->AddTemplate<Target>(FOLLOWER_RECEIVER_PIECE, 0);
    for (const Case& test : cases) {
        SCOPED_TRACE(Name(test.wanted));
        const auto board = LoadBoard(game, {"...."});
        board->Missions()[0]->SetMissionEntity(board->Arena().Make<Target>(test.wanted, 0));
        std::vector<Tile*> expected;
        for (const auto& [kind, value] : test.bestFirst) {
            // From the right, so that the order of the board is no help.
            expected.push_back(board->GetTile(3 - static_cast<int>(expected.size()), 0));
            expected.back()->AddOrUpdateEntity(*board->Arena().Make<Target>(kind, value));
        }
        FlyAwayAbility ability(1);
        for (int draw = 0; draw < 10; ++draw) {
            EXPECT_EQ(
                DefaultFlyAwayPieceAttackStrategy().GetTargetTilesOrderByPriority(*board, 4, {}, ability),
                expected);
        }
    }
}

}  // namespace
}  // namespace board
