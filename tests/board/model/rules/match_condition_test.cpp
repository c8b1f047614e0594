#include "board/model/rules/match_condition.h"

#include "board/abilities/ability.h"
#include "board/model/controller/board_area.h"
#include "board/model/rules/interaction_helper.h"
#include "board/model/rules/shuffle.h"
#include "support/plain_game.h"

#include <gmock/gmock.h>

namespace board {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// Accepts nothing; its shape is a row of three with the target in the middle, or a column above it.
class ShapeCondition final : public MatchCondition {
public:
    ShapeCondition() : MatchCondition(true, {{{-1, 0}, {0, 0}, {1, 0}}, {{0, 0}, {0, 1}, {0, 2}}}) {}
    bool CanMatch(const MatchInteraction&) const override { return false; }
    void GetMatchedTiles(const MatchInteraction&, std::vector<Tile*>&) const override {}
    Entity* MakeEntity(PlayGameController&, const MatchInteraction&) const override { return nullptr; }
    int GetHintPriority(const MatchInteraction&) const override { return 0; }
};

class MatchConditionTest : public testing::Test {
protected:
    std::unique_ptr<PlayGameController> board =
        LoadBoard(std::make_shared<PlainGame>(), {"0120", "1201", "20.2"});
};

TEST_F(MatchConditionTest, FindsThePlacementThatAShuffleCanTurnIntoAMatch) {
    const ShapeCondition condition;
    std::vector<ShuffleHistory> moves;
    for (Tile* tile : board->Tiles())
        moves.push_back({tile, tile, {}, false});
    const BoardArea area{0, 3, 0, 2};
    const auto find = [&](int x, int y) {
        return condition.CanInjectPattern(*board, area, board->GetIndex(x, y), moves);
    };
    EXPECT_THAT(find(1, 1), ElementsAre(4, 5, 6));
    EXPECT_THAT(find(1, 0), ElementsAre(1, 5, 9));  // an empty tile breaks the row
    EXPECT_THAT(find(0, 1), IsEmpty());             // both shapes leave the board
    EXPECT_THAT(condition.CanInjectPattern(*board, std::nullopt, 5, moves), IsEmpty());

    moves.erase(moves.begin() + 4);  // its tile stayed where it was
    EXPECT_THAT(find(1, 1), IsEmpty());
}

TEST_F(MatchConditionTest, SwapIsTriedWithoutATrace) {
    Tile& a = *board->GetTile(2, 1);
    Tile& b = *board->GetTile(2, 2);
    const std::vector<std::string> before = Picture(*board);
    // The 2 joins the one to its left, the 0 the one to its right.
    const auto matches = MatchInteraction::GenerateBySwap(*board, a, b);
    EXPECT_EQ(matches.size(), 2u);
    EXPECT_THAT(MatchInteraction::Generate(*board, a, b), IsEmpty());
    EXPECT_EQ(Picture(*board), before);
    EXPECT_TRUE(InteractionHelper::CanSwap(*board, a, b));
    EXPECT_FALSE(InteractionHelper::CanSwap(*board, a, *board->GetTile(2, 0)));  // empty
    EXPECT_FALSE(InteractionHelper::CanSwap(*board, a, *board->GetTile(1, 2)));  // diagonal
    EXPECT_EQ(InteractionHelper::GetInputDirection(*matches[0]), Direction::UP);
}

}  // namespace
}  // namespace board
