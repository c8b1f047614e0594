/*
 * Checks the shuffle that rescues a board without a move: it moves pieces, recolours them if
 * moving can't help, and otherwise ends the game. Load builds a board and subscribes the fixture
 * to its shuffle events, so failures are counted here. Shuffle runs the whole step and returns its
 * result, while View checks the moves it is shown and notes them for the test.
 */
#include "board/model/rules/shuffle.h"

#include "board/model/controller/headless_play.h"
#include "board/model/controller/instant_view.h"
#include "board/model/rules/interaction_helper.h"
#include "support/plain_game.h"
#include "support/test_kinds.h"

#include <gmock/gmock.h>

namespace board {
namespace {

using testing::ElementsAre;

class ShuffleTest : public testing::Test, public IShuffleEvent {
protected:
    void Load(const std::vector<std::string_view>& picture) {
        board = LoadBoard(game, picture, {.view = &view});
        board->SubjectManager().SubscribeSubjects(*this);
    }
    StepResult Shuffle() {
        // The result is read at once, which works because View answers OnShuffle with an empty
        // task and never waits.
        return ShuffleImplementation::Shuffle(*board, ShuffleReason::NO_MATCH, false).Result();
    }
    void OnShuffleFailed() override { ++failures; }

    class View : public InstantView {
    public:
        engine::Task<> OnShuffle(std::span<const ShuffleHistory> shuffled, ShuffleReason) override {
            for (const ShuffleHistory& move : shuffled) {
                // The view is told after the pieces have reached their new tiles in the model, and
                // those tiles stay locked while it shows the move.
                EXPECT_TRUE(move.to->IsLocked());
                EXPECT_TRUE(move.to->HasEntity(*move.shuffleEntities.front()));
                recolored = recolored || move.colorChanged;
            }
            moves = static_cast<int>(shuffled.size());
            return {};
        }
        int moves = 0;
        bool recolored = false;
    } view;
    std::shared_ptr<PlainGame> game = std::make_shared<PlainGame>();
    std::unique_ptr<PlayGameController> board;
    int failures = 0;
};

TEST_F(ShuffleTest, MovesPiecesUntilTheBoardOffersAMove) {
    Load({"0123", "1032", "2301"});
    ASSERT_FALSE(InteractionHelper::IsInteractable(*board, std::nullopt));
    // A copy of the generator from before the shuffle. Equal draws afterwards show that shuffling
    // didn't advance the board's own sequence.
    KestruneRandom next = board->Random();
    EXPECT_EQ(Shuffle(), StepResult::FINISHED);
    EXPECT_TRUE(InteractionHelper::IsInteractable(*board, std::nullopt));
    EXPECT_EQ(view.moves, 12);
    EXPECT_FALSE(view.recolored);
    EXPECT_FALSE(board->GetTile(0, 0)->IsLocked());
    EXPECT_EQ(board->Random().Next(0, 1000), next.Next(0, 1000));

    std::string colors;
    for (const std::string& row : Picture(*board))
        colors += row;
    std::ranges::sort(colors);
    // Three of each colour before and after: pieces only changed places.
    EXPECT_EQ(colors, "000111222333");
}

TEST_F(ShuffleTest, RecolorsWhatCannotBeSolvedByMoving) {
    // Four pieces of four colours can't form a pair in any order, so one has to change colour.
    Load({"01", "23"});
    EXPECT_EQ(Shuffle(), StepResult::FINISHED);
    EXPECT_TRUE(view.recolored);
    EXPECT_TRUE(InteractionHelper::IsInteractable(*board, std::nullopt));
}

TEST_F(ShuffleTest, APieceThatStaysIsNotLostUnderACoverThatMoves) {
    Load({"01.", "102"});
    Crate& crate = *board->Arena().Make<Crate>(1, 1);
    Tile& tile = *board->GetTile(2, 1);
    tile.SetEntity(crate);
    // The cover may be shuffled but the crate below it stays. If the tile counted as free, a cube
    // sent there would replace the crate, or be lost itself.
    tile.SetEntity(*board->Arena().Make<Thing>(EntityIndex::DURABLE_COVER, Layer::COVER, Rule::CanShuffle));
    EXPECT_EQ(Shuffle(), StepResult::FINISHED);
    EXPECT_EQ(tile.Piece(), &crate);
    EXPECT_EQ(board->GetEntityCount(EntityIndex::NORMAL_PIECE), 5);
}

TEST_F(ShuffleTest, FailureLeavesTheBoardAsItWas) {
    // The gap keeps the two pieces apart, so neither moving nor recolouring can make them touch.
    Load({"0.1"});
    EXPECT_EQ(Shuffle(), StepResult::GAME_OVER);
    EXPECT_THAT(Picture(*board), ElementsAre("0.1"));
    EXPECT_EQ(failures, 1);

    // The new board is subscribed as well and the counter isn't reset, so the second failure makes
    // two.
    Load({"..."});
    EXPECT_EQ(Shuffle(), StepResult::GAME_OVER);
    EXPECT_EQ(failures, 2);
}

}  // namespace
}  // namespace board
