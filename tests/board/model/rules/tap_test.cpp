/*
 * Checks what a tap on a cube does, from finding its colour group to clearing it, scoring it and
 * using a move. Load builds and starts a board, Tap plays on it, and TapView records the tiles of
 * a match and counts taps that fail. Further tests compare the groups that tiles keep with a fresh
 * search, and check which moves are listed as possible.
 */
#include "board/model/controller/board_area.h"
#include "board/model/controller/headless_play.h"
#include "board/model/controller/instant_view.h"
#include "board/model/grid/tile_lock.h"
#include "board/model/rules/interaction_helper.h"
#include "support/plain_game.h"

#include <gmock/gmock.h>

namespace board {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class TapView : public InstantView {
public:
    void OnMatch(Tile& selectedTile, std::span<Tile* const> matchedTiles) override {
        // Starts a new list for each match, with the tapped tile in front; the other tiles follow
        // from the span.
        matched = {selectedTile.Index()};
        for (const Tile* tile : matchedTiles)
            matched.push_back(tile->Index());
    }
    void OnMatchFailed(Tile&) override { ++failedTaps; }

    std::vector<int> matched;
    int failedTaps = 0;
};

class TapTest : public testing::Test {
protected:
    void Load(const std::vector<std::string_view>& picture) {
        board = LoadBoard(game, picture, {.view = &view});
        HeadlessPlay(*board).Start();
    }
    void Tap(int x, int y) { HeadlessPlay(*board).Tap(*board->GetTile(x, y)); }

    TapView view;
    std::shared_ptr<PlainGame> game = std::make_shared<PlainGame>();
    std::unique_ptr<PlayGameController> board;
};

TEST_F(TapTest, ClearsTheGroupAndUsesOneMove) {
    Load({"012",  //
          "001",  //
          "210"});
    Tap(0, 1);
    // Tile 3 is (0, 1), the tapped one; 6 is above it and 4 to its right. The 1 above tile 4 then
    // falls into its place.
    EXPECT_THAT(view.matched, ElementsAre(3, 6, 4));
    EXPECT_THAT(Picture(*board), ElementsAre("..2", ".11", "210"));
    EXPECT_EQ(board->AllowedMove(), 29);
    // Three cubes at 10 points each.
    EXPECT_EQ(board->Score(), 30);
}

TEST_F(TapTest, LoneCubeUsesNoMove) {
    Load({"012",  //
          "102",  // the two 0s and the two 1s touch only at their corners
          "210"});
    Tap(0, 2);
    Tap(1, 1);
    EXPECT_EQ(view.failedTaps, 2);
    EXPECT_EQ(board->AllowedMove(), 30);
    EXPECT_THAT(Picture(*board), ElementsAre("012", "102", "210"));
}

TEST_F(TapTest, RefusesWhatIsStillMoving) {
    Load({"00", "11"});
    board->GetTile(0, 0)->Piece()->SetIsMoving(true);
    Tap(0, 0);
    Tap(1, 0);  // its neighbour is on its way: alone it makes nothing
    EXPECT_EQ(board->AllowedMove(), 30);
    // Only the second tap is reported as failed. A tap on the moving piece itself is ignored
    // without a report, as is the one on the locked tile below.
    EXPECT_EQ(view.failedTaps, 1);
    board->GetTile(0, 0)->Piece()->SetIsMoving(false);
    const TileLock busy(*board->GetTile(0, 0));
    Tap(0, 0);
    EXPECT_EQ(view.failedTaps, 1);
}

// Its old group has nothing to do with it any more: a tap must not clear that.
TEST_F(TapTest, PieceThatJoinsNoGroupForgetsItsOldOne) {
    Load({"00", "12"});
    Tile& tile = *board->GetTile(0, 1);
    // Starting the board has already found the groups, so there is an old one to forget.
    ASSERT_NE(tile.CachedColorConnectedTiles(), nullptr);
    tile.Piece()->As<IColor>()->SetColor(ColorIndex::NO_COLOR);
    EXPECT_FALSE(InteractionHelper::HasMatch(*board, tile));
    EXPECT_EQ(tile.CachedColorConnectedTiles(), nullptr);
}

// A piece that an earlier tap has hit and that the view still shows.
TEST_F(TapTest, GroupsThatWereKeptAreThoseThatASearchFinds) {
    Load({"?????", "?????", "?????", "?????"});
    // A fixed seed repeats the same changes on every run, and the printed change number tells at
    // which step a failure came.
    engine::Random random(1);
    for (int change = 0; change < 2000; ++change) {
        // Five by four tiles have the indexes 0 to 19; the upper bound is left out.
        Tile& changed = *board->GetTile(random.Next(0, 20));
        switch (random.Next(0, 8)) {
            case 0:
                changed.ClearCachedColorConnectedTiles();
                break;
            case 1:
                changed.FindColorConnectedTiles(true);
                break;
            case 2:
                // Copies the board and takes the copy's tiles back, so that kept groups are tested
                // across cloning too. Done only when the change number divides by ten.
                if (change % 10 == 0) board->CloneTilesFrom(*board->Clone());
                break;
            default:
                changed.Piece()->As<IColor>()->SetColor(ColorIndex(random.Next(-1, 3)));
        }
        // Checking on every third change lets several changes pile up before the groups are
        // brought up to date.
        if (change % 3 != 0) continue;
        board->FindColorGroups();
        for (Tile* tile : board->Tiles()) {
            TileSet found;
            SameMatchTraverseUtility::TraverseColorConnectedTilesRecursive(*tile, found);
            const TileSet* const kept = tile->CachedColorConnectedTiles();
            // Order doesn't matter. A tile without a kept group must match an empty search, which
            // is what a piece with no equal neighbour gives.
            ASSERT_TRUE(std::ranges::is_permutation(kept ? *kept : TileSet(), found)) << change;
        }
    }
}

TEST_F(TapTest, LookingForAMoveKeepsTheTracesOfEarlierDraws) {
    Load({"01", "22"});
    board->Random() = KestruneRandom(1, KestruneRandom::Record::CountAndCallers);
    // Leaves one recorded draw. The search must neither add its own traces nor drop this one, so
    // exactly one remains.
    board->Random().Next();
    board->GetBestInteraction();
    EXPECT_EQ(board->Random().StackTraces().size(), 1u);
}

TEST_F(TapTest, ScoresAPieceOnce) {
    Load({"000"});
    // Marked as scored already, so only the other two cubes count: 2 x 10 = 20.
    board->GetTile(0, 0)->Piece()->SetDidCalculatedScore(true);
    Tap(1, 0);
    EXPECT_EQ(board->Score(), 20);
}

TEST_F(TapTest, ListsEveryMemberOfAGroup) {
    Load({"0012", "0121"});
    const auto list = [this](std::optional<BoardArea> area) {
        std::vector<std::pair<int, int>> found;
        game->InteractionStrategy().CreateInteractionInfos(*board, area, [&](InteractionPtr interaction) {
            found.emplace_back(interaction->InputTiles()[0]->Index(), interaction->Priority());
            return true;
        });
        return found;
    };
    // The 0s on tiles 0, 4 and 5 form one group, and each is listed as a possible tap with the
    // same priority.
    EXPECT_THAT(list(std::nullopt), ElementsAre(std::pair(0, 2), std::pair(4, 2), std::pair(5, 2)));
    // The area limits which tiles may be tapped, not the group: tile 5 keeps its priority of 2
    // although its partners lie outside.
    EXPECT_THAT(list(BoardArea{.minX = 1, .maxX = 3, .minY = 0, .maxY = 1}), ElementsAre(std::pair(5, 2)));
    EXPECT_FALSE(InteractionHelper::IsInteractable(*board, BoardArea{2, 3, 0, 1}));
    // Among equal priorities the one listed first wins.
    EXPECT_EQ(board->GetBestInteraction()->InputTiles()[0]->Index(), 0);
}

}  // namespace
}  // namespace board
