/*
 * Plays a one- or two-row board to check when the states take input and when they move on. Touch
 * hands input straight to the controller and runs no frame, so a test can act between updates;
 * Settle or RunFor then lets the play go on. Locks and pauses are scoped objects, and their
 * lifetimes mark off the time under test. The last test builds its own rules and controller so
 * that it can put a counting step into the play state.
 */
#include "board/abilities/hit_one_tile_ability.h"
#include "game/board/states/custom_play_game_state.h"
#include "game/board/states/custom_ready_game_state.h"
#include "support/game_play.h"

#include <gmock/gmock.h>

namespace game {
namespace {

using namespace board;
using testing::ElementsAre;

void Touch(PlayGameController& board, int x, int y) {
    board.HandleUserInput(board.GetTile(x, y)->AsSpan());
}

TEST(CustomGameStatesTest, TapIsDroppedInEveryStateUntilTheLastInputLockHasGone) {
    for (const GameStateIndex state :
         {GameStateIndex::READY, GameStateIndex::PLAY, GameStateIndex::AFTER_PLAY}) {
        SCOPED_TRACE(Name(state));
        GamePlay game({"0011"});
        {
            // Outlives the nested lock, so the end of that one must not free the input.
            const InputLock first(*game.board);
            { const InputLock second(*game.board); }
            // A started board is already in READY; the other two states have to be pushed.
            if (state != GameStateIndex::READY) game.board->PushState(state, WaitUpdate{});
            ASSERT_EQ(game.board->GetCurrentStateIndex(), state);
            Touch(*game.board, 0, 0);
        }
        ASSERT_TRUE(game.play.Settle());
        // The locks went before Settle, so a tap that had been kept for later would count here.
        EXPECT_EQ(game.board->UsedMove(), 0);
    }
}

TEST(CustomGameStatesTest, TapActsAtOnceWhileOtherPiecesFallButNothingFallsInAPause) {
    GamePlay game({"2323", "0011"});
    Touch(*game.board, 0, 0);
    // Row 0 is the bottom one. The second tap comes while the 2 and 3 above the first pair still
    // hang in the air.
    Touch(*game.board, 2, 0);
    {
        const BoardPause pause(*game.board);
        game.RunFor(1);
        EXPECT_THAT(game.Picture(), ElementsAre("2323", "...."));
        // Both moves are still under way, since the pause holds back the fall.
        EXPECT_EQ(game.board->CurrentStates().size(), 2u);
    }
    // One update drops the top row by its full height, with no frame in between.
    game.board->Update();
    EXPECT_THAT(game.Picture(), ElementsAre("....", "2323"));
}

TEST(CustomGameStatesTest, ACopyDoesNotWaitForTheInputLockOfItsSource) {
    GamePlay game({"0011"});
    const InputLock lock(*game.board);
    // The source stays locked for the whole test, so a copy that shared the lock could not settle.
    game.board->PushState(GameStateIndex::AFTER_PLAY);
    const std::unique_ptr<PlayGameController> copy = game.board->Clone();
    EXPECT_TRUE(HeadlessPlay(*copy).Settle());
    EXPECT_EQ(copy->GetCurrentStateIndex(), GameStateIndex::READY);
}

TEST(CustomGameStatesTest, StepsRunAfterAMoveWhenInputIsFreeAndNotAfterABooster) {
    class CountingStep final : public AfterMatchStep {
    public:
        explicit CountingStep(int& runs) : runs(runs) {}
        engine::Task<StepResult> Activate(PlayGameController&, bool) override {
            ++runs;
            co_return StepResult::FINISHED;
        }
        int& runs;
    };
    // Holds the input from a match on, as the screen does.
    class HoldingView final : public InstantView {
    public:
        void OnMatch(Tile& tile, std::span<Tile* const>) override {
            // Emplace ends a lock held from an earlier match before it takes the new one.
            lock.emplace(static_cast<PlayGameController&>(tile.Controller()));
        }
        std::optional<InputLock> lock;
    };
    int runs = 0;
    const auto rules = std::make_shared<PlainGame>();
    // The lambda keeps a reference to runs, which is therefore declared before the rules and the
    // board.
    rules->makeStates = [&] {
        std::vector<std::unique_ptr<AfterMatchStep>> steps;
        steps.push_back(std::make_unique<CountingStep>(runs));
        std::vector<std::unique_ptr<GameState>> states;
        states.push_back(std::make_unique<CustomReadyGameState>());
        states.push_back(std::make_unique<CustomPlayGameState>(std::move(steps)));
        return states;
    };
    engine::FrameLoop loop(engine::MakeVirtualClock());
    HoldingView view;
    CustomPlayGameController board(rules, {.view = &view});
    FillBoard(board, {"0011"}, {});
    HeadlessPlay play(board);
    ASSERT_TRUE(play.Start());

    Touch(board, 0, 0);
    loop.RunFor(1);
    // The match has been made but the view still holds its lock, so the step has to wait, even
    // over a whole second.
    EXPECT_EQ(runs, 0);
    view.lock.reset();
    ASSERT_TRUE(play.Settle());
    EXPECT_EQ(runs, 1);

    // The move left "..11". The ability hits the last tile, which gives "..1." without another run
    // of the step.
    board.UseAbility(*board.Arena().Make<HitOneTileAbility>(false, HitType::ABILITY),
                     board.GetTile(3, 0)->AsSpan());
    ASSERT_TRUE(play.Settle());
    EXPECT_THAT(Picture(board), ElementsAre("..1."));
    EXPECT_EQ(runs, 1);
}

}  // namespace
}  // namespace game
