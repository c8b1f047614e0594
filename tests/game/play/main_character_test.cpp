/*
 * Watches the state of the character's animator while the board is played or the view is asked for
 * an animation. A request doesn't always win: few moves left or a win can hold the character in
 * its state. The tests therefore compare the state that is asked for with the one the animator is
 * really in.
 */
#include "engine/motion/animator.h"
#include "game/views/play/custom_play_game_view.h"
#include "game/views/play/main_character_view.h"
#include "support/folders.h"
#include "support/page_stage.h"

#include <fmt/format.h>
#include <gtest/gtest.h>

namespace game {
namespace {

class MainCharacterTest : public testing::Test {
protected:
    // A failed assertion here keeps the test body from running, so each test starts from a board
    // at rest.
    void SetUp() override { ASSERT_TRUE(stage.Settle()); }
    std::string Doing() const {
        return stage.page->Object()
            .GetBelow<MainCharacterView>()
            ->Object()
            .Get<engine::Animator>()
            ->State()
            ->name;
    }
    // Runs the loop until the state is reached or ten seconds have passed. Calls in a row thus
    // check an order of states, as each goes on from where the last one stopped.
    bool ComesTo(std::string_view state) {
        return stage.loop.RunUntil([&] { return Doing() == state; }, 10);
    }

    PageStage stage{{"CCCCC", "12341", "0cB00", "21312"}};
    // Refers into the page of the stage, so it has to be declared after it.
    CustomPlayGameView& view = stage.page->View();
};

TEST_F(MainCharacterTest, CheersARainbowMergeAndCalmsDown) {
    EXPECT_EQ(Doing(), "play_idle");
    stage.TapTile(*stage.Board().GetTile(1, 1));
    for (const char* state : {"play_special", "play_specialEnd", "idle", "play_idle"})
        EXPECT_TRUE(ComesTo(state)) << state;
}

TEST_F(MainCharacterTest, WorriesFromThreeMovesLeftUntilAContinue) {
    stage.Board().SetAllowedMove(4);
    view.ShowMainCharacterAnimation("play_specialEnd");
    stage.Board().SetAllowedMove(3);
    stage.loop.RunFor(2);
    // With three moves left the worried state holds and this request has no effect. After the
    // continue state is set the same request works, although the number of moves is still 3.
    view.ShowMainCharacterAnimation("play_special");
    EXPECT_EQ(Doing(), "play_move");
    view.SetMainCharacterContinueState();
    EXPECT_EQ(Doing(), "play_idle");
    view.ShowMainCharacterAnimation("play_special");
    EXPECT_EQ(Doing(), "play_special");
}

TEST_F(MainCharacterTest, KeepsCheeringAWinThatASpecialPieceHasBrought) {
    view.ShowMainCharacterAnimation("play_specialEnd");
    view.ShowMainCharacterAnimation("play_success");
    stage.loop.RunFor(2);
    EXPECT_EQ(Doing(), "play_success");
}

TEST_F(MainCharacterTest, IsDrawnInEveryState) {
    engine::Window window(engine::Display::InMemory(720, 1280), stage.scene, engine::Redraw::OnRequest);
    std::filesystem::create_directories(BuildFolder() / "screens");
    for (const char* state : {"play_idle", "play_move", "play_special", "play_specialEnd", "idle",
                              "play_success", "play_successReward", "play_fail"}) {
        view.ShowMainCharacterAnimation(state);
        // Long enough for the new state to be in motion in the picture, and short enough that it
        // hasn't passed into the next one.
        stage.loop.RunFor(0.3);
        EXPECT_EQ(Doing(), state);
        EXPECT_TRUE(window.SavePicture(BuildFolder() / "screens" / fmt::format("chef_{}.png", state)));
    }
}

}  // namespace
}  // namespace game
