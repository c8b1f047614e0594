/*
 * Shows the popups for a lost and a won level and checks what they change and what they answer.
 * Fail counts and lives change as a popup appears, while the answer reaches the callback once it
 * closes.
 */
#include "game/board/progress/level_counts.h"
#include "game/meta/economy/lives/heart_manager.h"
#include "game/meta/economy/lives/inbox_system.h"
#include "game/meta/popups/level_end/clear_popup.h"
#include "game/meta/popups/level_end/fail_popup.h"
#include "game/ui/play_button_result.h"
#include "program/support/home_game.h"
#include "ui/popup/popup_manager.h"

#include <gmock/gmock.h>

namespace game {
namespace {

TEST(FailPopupTest, TakesTheLastLifeAndComesBackFromTheStoreWithOne) {
    program::HomeGame game(7);
    game.StartLevel();
    // Leaves one of five lives, which the fail popup then takes.
    HeartManager::Instance().UseHeart(4, "test");
    ui::AnyValue answer;
    ui::PopupManager::Show(FailPopup::Name, [&](const ui::AnyValue& given) { answer = given; });
    game.Wait(1);
    game.SaveScreen("fail_popup");
    EXPECT_EQ(HeartManager::Instance().GetHeart(), 0);
    EXPECT_EQ(FailCount::Get(7), 1);
    EXPECT_EQ(BeforeClearFailCount::Get(7), 1);

    InboxSystem::AddDefault("test");
    game.Press("Try again");
    game.Wait(1.5);
    EXPECT_FALSE(game.Look().Shows("Free life"));
    game.Press("Take a life");
    game.Wait(3);
    EXPECT_EQ(HeartManager::Instance().GetHeart(), 1);
    // Coming back from the store must not count the same fail again or take the life just gained.
    EXPECT_EQ(FailCount::Get(7), 1);

    game.Press("Try again");
    game.Wait(1);
    EXPECT_TRUE(answer.Or<PlayButtonResult>().goToLevel);
}

TEST(ClearPopupTest, ForgetsTheFailsAndTellsHowItWasClosed) {
    program::HomeGame game(7);
    FailCount::Set(6, 3);
    ClearPopupResult result;
    const auto show = [&] {
        GameEndResult won;
        won.levelIndex = 6;
        ui::PopupManager::Show(ClearPopup::Name, won,
                               [&](const ui::AnyValue& answer) { result = answer.Or<ClearPopupResult>(); });
        game.Wait(1.2);
    };
    show();
    game.SaveScreen("clear_popup");
    EXPECT_EQ(FailCount::Get(6), 0);
    game.Press("Next");
    game.Wait(1);
    EXPECT_TRUE(result.goToNextLevel);

    show();
    game.Key("Escape");
    game.Wait(1);
    // The callback replaces the whole result, so false here is the answer to Escape and not a
    // remnant of the first round, which left true.
    EXPECT_EQ(result.levelIndex, 6);
    EXPECT_FALSE(result.goToNextLevel);
}

}  // namespace
}  // namespace game
