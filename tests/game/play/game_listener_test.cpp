/*
 * Lets the test itself stand in as the listener of a play and records what it is told, in order.
 * The fixture borrows the view of a staged page, starts a small board of its own on it and drives
 * that play by hand. The tests then compare the record with the expected sequence.
 */
#include "game/views/play/game_listener.h"

#include "game/board/setup/custom_game_initializer.h"
#include "game/views/play/custom_play_game_view.h"
#include "resources/pool/pool.h"
#include "support/page_stage.h"

#include <gmock/gmock.h>

namespace game {
namespace {

// The page's view, with a play of the test's own and the test as its listener.
class GameListenerTest : public testing::Test, public IGameListener {
protected:
    GameListenerTest() {
        // The page leaves first, so that its own play is done with the view before the test takes
        // it over.
        stage.page->OnDidLeave();
        // The goal of a board from text counts the framework's plain cubes.
        resources::Pool::RegisterPool("NormalPiece", "CustomNormalPiece");
        view.Initialize(play, *this);
        board::FillBoard(play, {"CCCC", "1231", "0ab0", "2212"}, {.moves = 1});
        play.StartGame();
        RunFor(1);
    }
    ~GameListenerTest() override { Close(); }

    // The condition is false each time, so the loop runs for the full time and serves to update
    // the play on each pass.
    void RunFor(double seconds) {
        stage.loop.RunUntil(
            [this] {
                play.Update();
                return false;
            },
            seconds);
    }
    // Also runs from the destructor after a test has called it, so it has to bear being called
    // twice.
    void Close() {
        play.DestroySelf();
        view.ClearAll();
    }

    void OnInitialize(board::PlayGameController&) override { heard.emplace_back("start"); }
    void OnGameEnd(const GameEndResult&) override { heard.emplace_back("end"); }
    void OnContinueGame(int moves) override { heard.push_back("continue " + std::to_string(moves)); }
    void SetBottomUI(bool useRainbow) override { heard.emplace_back(useRainbow ? "bar up" : "bar down"); }

    std::vector<std::string> heard;
    // The order matters: view and play are built from the stage and are destroyed before it.
    PageStage stage{0};
    CustomPlayGameView& view = stage.page->View();
    CustomPlayGameController play{std::make_shared<CustomGameInitializer>(), {.view = &view, .seed = 1}};
};

TEST_F(GameListenerTest, HearsOfADoubleRainbowTheEndAndAContinue) {
    // Row 0 is the bottom one, so (1, 1) is the "a" in "0ab0". It is the only move allowed, so the
    // end follows once the rainbows are done.
    play.HandleUserInput(play.GetTile(1, 1)->AsSpan());
    RunFor(8);
    play.ContinueGame(5);
    EXPECT_THAT(heard, testing::ElementsAre("start", "bar up", "bar down", "end", "continue 5"));
}

TEST_F(GameListenerTest, GetsItsBarBackWhenThePlayIsLeftUnderTheRainbow) {
    play.HandleUserInput(play.GetTile(1, 1)->AsSpan());
    RunFor(1);
    // Closes while the bar is still up. The listener must be told to lower it, and must hear of no
    // end.
    Close();
    EXPECT_THAT(heard, testing::ElementsAre("start", "bar up", "bar down"));
}

}  // namespace
}  // namespace game
