/*
 * Draws colours for one creator many times over and compares the set that comes out, and checks
 * which pieces the spawn settings let it make. Game and configuration are prepared first, because
 * Load builds the board from them, and before Load there is no board. The draws place nothing, so
 * the tiles under the creator stay the same.
 */
#include "board/model/controller/creator.h"

#include "board/level/model/spawn_piece_global_setting.h"
#include "board/model/controller/color_calculator.h"
#include "board/model/controller/creator_color_strategy.h"
#include "board/model/controller/headless_play.h"
#include "board/model/controller/instant_view.h"
#include "support/plain_game.h"
#include "support/test_kinds.h"

#include <set>

#include <gmock/gmock.h>

namespace board {
namespace {

using testing::ElementsAre;
using testing::UnorderedElementsAre;

// Enough to see every colour that can come.
constexpr int manyDraws = 200;

class CreatorTest : public testing::Test {
protected:
    void Load(const std::vector<std::string_view>& picture, const Configuration* configuration = nullptr) {
        board = LoadBoard(game, picture, {.view = &view, .configuration = configuration});
    }
    // Which colours come out of the creator over the middle column.
    std::set<int> Colors(ICreatorColorStrategy& strategy) {
        std::set<int> colors;
        for (int draw = 0; draw < manyDraws; ++draw) {
            Tile& creator = *board->GetTile(1, board->Height() - 1);
            colors.insert(strategy.CalculateRandomColor(*board, creator, *creator.Down()).Value());
        }
        return colors;
    }

    std::shared_ptr<PlainGame> game = std::make_shared<PlainGame>(3);
    InstantView view;
    std::unique_ptr<PlayGameController> board;
};

TEST_F(CreatorTest, ColoursComeByWeightAndWithoutTheExcluded) {
    Load({"CCC", "012"});
    std::set<int> colors;
    const std::array excluded{ColorIndex(1)};
    for (int draw = 0; draw < manyDraws; ++draw)
        colors.insert(board->CalculateRandomColor(excluded).Value());
    EXPECT_THAT(colors, UnorderedElementsAre(0, 2));
    const std::array all{ColorIndex(0), ColorIndex(1), ColorIndex(2)};
    EXPECT_TRUE(board->CalculateRandomColor(all).IsRealColor())
        << "an exclusion that leaves nothing is dropped";
}

TEST_F(CreatorTest, TheCascadingRateDecidesWhoJoinsAGroup) {
    // A piece that falls down the middle lands beside two cubes of colour 2.
    const std::vector<std::string_view> picture{"#C#", "0.1", "2.2", "010"};
    Configuration configuration = Configuration::CreateDefault();
    // Each difficulty gets the same table, so the board's own does not matter: rate 0 up to 5
    // moves, 100 up to 30, and no rate beyond.
    for (auto& [difficulty, cascading] : configuration.cascadingConfigurations)
        cascading.options = {{5, 0}, {30, 100}};
    Load(picture, &configuration);
    CascadingCreatorColorStrategy strategy;
    board->SetAllowedMove(20);
    EXPECT_EQ(board->GetCascadingRate(), 100);
    EXPECT_THAT(Colors(strategy), ElementsAre(2));
    // Rate 0 keeps colour 2 out. Colour 1 stays possible although a 1 lies below the landing
    // place, so a single neighbour is not the group meant here.
    board->SetAllowedMove(5);
    EXPECT_THAT(Colors(strategy), UnorderedElementsAre(0, 1));
    board->SetAllowedMove(31);
    EXPECT_EQ(board->GetCascadingRate(), std::numeric_limits<int>::min());
    EXPECT_THAT(Colors(strategy), UnorderedElementsAre(0, 1, 2));
    // The limit is still 31, for which no rate exists, so the 0 comes from the lock. The second
    // unlock has nothing to undo and must not upset the state.
    board->LockCascade();
    EXPECT_EQ(board->GetCascadingRate(), 0);
    board->UnlockCascade();
    board->UnlockCascade();
    EXPECT_FALSE(board->IsLockCascade());
}

TEST_F(CreatorTest, ACreatorRepeatsItself) {
    Load({"#C#", "0.1"});
    // So strong a boost leaves the other colours no chance.
    SameCreatorColorStrategy strategy(*board, 3, 1e6f, 0);
    strategy.OnStartNewTurn(*board);
    Tile& creator = *board->GetTile(1, 1);
    const auto draw = [&] { return strategy.CalculateRandomColor(*board, creator, *creator.Down()); };
    // Draws go in threes, like the 3 given to the strategy. Rounds are not compared with each
    // other, as a new run may take another colour.
    for (int round = 0; round < 5; ++round) {
        const ColorIndex first = draw();
        EXPECT_EQ(draw(), first);
        EXPECT_EQ(draw(), first);
    }
}

TEST_F(CreatorTest, ItRepeatsItselfFromTheFirstTurnOnAndSoDoesACopy) {
    // The board takes its strategy from the game, so this is set before Load. A run of 1000
    // outlasts the 400 draws made here.
    game->makeColorStrategy = [](PlayGameController& controller) {
        return std::make_unique<SameCreatorColorStrategy>(controller, 1000, 1e6f, 0);
    };
    Load({"#C#", "001"});
    ASSERT_TRUE(HeadlessPlay(*board).Start());
    const std::set<int> colors = Colors(board->CreatorColorStrategy());
    EXPECT_EQ(colors.size(), 1u);
    board = board->Clone();
    EXPECT_EQ(Colors(board->CreatorColorStrategy()), colors);
}

TEST_F(CreatorTest, AStuckBoardGetsAColourThatMakesAMove) {
    // No two neighbours match in this picture, and the gap at (1,1) touches a 0, a 1 and a 2.
    Load({"#C#", "0.1", "120"});
    MinimizeShuffleCreatorColorStrategy strategy;
    // A copy of the generator's state. Had the strategy drawn from the board's own generator, the
    // next numbers of the two would almost surely differ.
    KestruneRandom before = board->Random();
    const std::set<int> colors = Colors(strategy);
    EXPECT_EQ(colors.size(), 1u) << "tried out with the same numbers each time";
    EXPECT_EQ(before.Next(0, 1000), board->Random().Next(0, 1000)) << "and none of the play's own used up";
}

TEST_F(CreatorTest, SpawnSettingsAreTriedByPriority) {
    Crate& crate = *game->arena.Make<Crate>(1, 1);
    Cover& cover = *game->arena.Make<Cover>();
    game->creatorEntities = {{"cover", &cover, 2, ""}, {"crate", &crate, 1, ""}};
    game->settings.push_back(game->arena.Make<SpawnPieceGlobalSetting>(&cover));
    game->settings.push_back(game->arena.Make<SpawnPieceGlobalSetting>(&crate));
    Load({"C", "0"});
    Tile& tile = *board->GetTile(0, 1);
    Creator& creator = *tile.GetEntity<Creator>();
    const auto made = [&](Spawn spawn) {
        return creator.GetOrCreateCanMoveEntity(*board, tile, *tile.Down(), spawn)->Index();
    };
    EXPECT_EQ(made(Spawn::BySettings), EntityIndex::NORMAL_PIECE) << "the level has selected nothing";

    CreatorParameter selected;
    selected.creatorSelections = {{&cover, true}, {&crate, true}};
    creator.SetParameter(&selected);
    // The selection arrives after the load, so the step that follows loading is repeated by hand.
    creator.OnCreateAfterLoad(*board, tile);
    EXPECT_EQ(made(Spawn::NormalPiecesOnly), EntityIndex::NORMAL_PIECE);
    // The crate has priority 1 and comes before the cover with 2, although both lists name the
    // cover first. The normal piece made just before has not used up its turn.
    EXPECT_EQ(made(Spawn::BySettings), EntityIndex::TREASURE_PIECE);
    EXPECT_EQ(made(Spawn::BySettings), EntityIndex::BLOCKER_LOCK) << "one of a kind in a turn";
}

}  // namespace
}  // namespace board
