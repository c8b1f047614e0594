/*
 * Checks what the game's board adds to the framework's: cubes drawn by the size of their group,
 * colours for new cubes, the notice that a game continues, and goals with a type. The drawing
 * tests let a view note what it was shown, and the others ask the board or the goals directly.
 * Changes to groups show only after Update, so the order of hit, check and update matters.
 */
#include "game/board/setup/custom_play_game_controller.h"

#include "board/model/controller/play_tile_extension.h"
#include "game/board/setup/continue_game_event.h"
#include "game/board/setup/custom_destroy_entity_mission.h"
#include "game/board/setup/custom_game_initializer.h"
#include "support/game_play.h"
#include "support/test_kinds.h"

#include <gmock/gmock.h>

namespace game {
namespace {

using namespace board;
using testing::ElementsAre;

// Notes the size of the group with which each tile was last drawn.
class GroupView final : public NotingView {
public:
    void OnUpdateEntity(Tile& tile, Entity*) override {
        // A tile without a group is noted as 0. The tile's index is the place in the array, so a
        // board with more than five tiles makes at() throw.
        const TileSet* const group = tile.CachedColorConnectedTiles();
        sizes.at(static_cast<size_t>(tile.Index())) = group ? static_cast<int>(group->size()) : 0;
    }

    std::array<int, 5> sizes{};
};

TEST(CustomPlayGameControllerTest, CubesAreDrawnInTheirGroupsBeforeThePlayStarts) {
    GroupView view;
    CustomPlayGameController board(std::make_shared<const CustomGameInitializer>(), {.view = &view});

    FillBoard(board, {"00011"}, {});

    // The board was filled but no play state was pushed, and the groups of 3 and 2 are known
    // already.
    EXPECT_THAT(view.sizes, ElementsAre(3, 3, 3, 2, 2));
}

TEST(CustomPlayGameControllerTest, GroupThatLosesACubeIsDrawnAnewInTheNextFrame) {
    GroupView view;
    GamePlay game({"00000"}, {.view = &view});
    // This tile is locked against dropping throughout, and must still count in its group.
    const TileLock falling(*game.board->GetTile(0, 0), TileLock::Kind::Drop);
    game.board->PushState(GameStateIndex::PLAY);

    PlayTileExtension::Hit(*game.board->GetTile(2, 0), *game.board, HitType::LINE, nullptr, false);
    // Right after the hit the view still has the old group of 5; regrouping waits for the next
    // frame.
    EXPECT_THAT(view.sizes, testing::Each(5));

    game.board->Update();
    // The gap at tile 2 splits the five cubes into two pairs.
    EXPECT_THAT(view.sizes, ElementsAre(2, 2, 0, 2, 2));
}

TEST(CustomPlayGameControllerTest, OnlyCubesGetTheirColourWhenTheyAreCreated) {
    const GamePlay game({"00"});

    EXPECT_TRUE(game.board->CreateEntity(EntityIndex::NORMAL_PIECE)->GetColor().IsRealColor());
    EXPECT_EQ(game.board->CreateEntity(EntityIndex::RAINBOW_PIECE)->GetColor(), ColorIndex::RANDOM);
}

TEST(CustomPlayGameControllerTest, ContinueIsHeardBeforeThePlayCanBeLostAgain) {
    class Page final : public IContinueGameEvent {
    public:
        explicit Page(const NotingView& view) : view(view) {}
        void OnContinueGame(int addMoveCount) override { heard.emplace_back(addMoveCount, view.ends.size()); }
        const NotingView& view;
        std::vector<std::pair<int, size_t>> heard;
    };
    // Two single cubes with a hole between them: there is no move, so the play is lost at once,
    // and lost again after it continues.
    GamePlay game({"0#1"});
    Page page(game.view);
    game.board->SubjectManager().SubscribeSubjects(page);

    game.board->ContinueGame(5);
    ASSERT_TRUE(game.play.Settle());

    // One end had been noted when the page heard of the 5 moves, so the notice came before the
    // second loss.
    EXPECT_THAT(page.heard, ElementsAre(std::pair(5, 1u)));
    EXPECT_EQ(game.view.ends.size(), 2u);
    // The page is destroyed before the game, so it has to be taken off the list first.
    game.board->SubjectManager().UnsubscribeSubjects(page);
}

TEST(CustomDestroyEntityMissionTest, TypesNeverEqualAndOneKindIsNotHeldBack) {
    using enum CustomDestroyEntityMission::Type;
    Thing blocker(EntityIndex::MOVABLE_BLOCKER_PIECE, Layer::PIECE);
    Thing resisting(EntityIndex::LINE_RESISTANCE_PIECE, Layer::PIECE);
    const CustomDestroyEntityMission normal(&blocker, NORMAL), same(&blocker, NORMAL),
        spread(&blocker, SPREAD);

    EXPECT_EQ(normal.CompareTo(&same), 0);
    // Both ways round give -1. That says "not the same" and is no order to sort by.
    EXPECT_EQ(normal.CompareTo(&spread), -1);
    EXPECT_EQ(spread.CompareTo(&normal), -1);
    const DestroyEntityMission plain(&blocker);
    // A plain mission has no type, so here the entity alone decides.
    EXPECT_EQ(spread.CompareTo(&plain), 0);
    EXPECT_TRUE(normal.IsSuppressSpawn());
    EXPECT_FALSE(CustomDestroyEntityMission(&resisting).IsSuppressSpawn());
}

}  // namespace
}  // namespace game
