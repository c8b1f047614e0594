#include "game/board/progress/player_info.h"
#include "game/board/setup/custom_play_game_controller.h"
#include "game/meta/economy/boosters/booster_data.h"
#include "game/meta/economy/lives/heart_manager.h"
#include "program/support/home_game.h"
#include "support/belongings.h"
#include "support/coins.h"

#include <functional>
#include <memory>

#include <fmt/format.h>
#include <fmt/ranges.h>
#include <gmock/gmock.h>

// The second of two taps on a button comes when something else lies there. One thing happens all the same.

namespace game {
namespace {

using program::DrivenGame;

CustomPlayGameController& Play() {
    return CustomPlayGameController::From(*PlayerInfo::TryToGetGameController());
}

void RunOutOfMoves(DrivenGame& game) {
    Play().SetAllowedMove(0);
    Play().PushState(board::GameStateIndex::FAIL);
    game.AwaitPopup("ContinuePopup");
    game.Wait(2);
}

void LoseTheLastLife() {
    HeartManager::Instance().UseHeart(HeartManager::Instance().GetHeart(), "test");
}

std::unique_ptr<DrivenGame> InLevel() {
    auto game = std::make_unique<DrivenGame>(std::vector<std::string>{"--level", "23"});
    game->Wait(3);
    return game;
}

std::unique_ptr<DrivenGame> AtHome() {
    return std::make_unique<program::HomeGame>(12);
}

struct Case {
    const char* name;
    std::unique_ptr<DrivenGame> (*start)();
    std::function<void(DrivenGame&)> lead;
    const char* button;
};

const Case cases[]{
    {"play on", InLevel, RunOutOfMoves, "PlayOn"},
    {"give up", InLevel, RunOutOfMoves, "Close"},
    {"a tool without any", InLevel, [](DrivenGame& game) { game.Wait(1); }, "Hammer"},
    {"buy a tool", InLevel, [](DrivenGame& game) { game.PressAndWait("Hammer", 2); }, "Buy"},
    {"settings", InLevel, [](DrivenGame& game) { game.Wait(1); }, "Gear"},
    {"exit", InLevel, [](DrivenGame& game) { game.PressAndWait("Gear", 1); }, "Quit"},
    {"really exit", InLevel,
     [](DrivenGame& game) {
         game.PressAndWait("Gear", 1);
         game.PressAndWait("Quit", 2);
     },
     "Quit"},
    {"try again", InLevel,
     [](DrivenGame& game) {
         Play().PushState(board::GameStateIndex::FAIL, board::ForcedEnd{});
         game.AwaitPopup("FailPopup");
         game.Wait(2);
     },
     "Play"},
    {"play without a life", AtHome,
     [](DrivenGame& game) {
         LoseTheLastLife();
         game.PressAndWait("Level 13", 2);
     },
     "Play"},
    {"refill", AtHome,
     [](DrivenGame& game) {
         LoseTheLastLife();
         game.PressAndWait("Level 13", 2);
         game.PressAndWait("Play", 2);
     },
     "Refill"},
};

void PrintTo(const Case& each, std::ostream* out) {
    *out << each.name;
}

class HastyTapsTest : public testing::TestWithParam<Case> {
protected:
    // What the player has and sees in the end.
    static std::string OutcomeOf(const std::vector<double>& laterTaps) {
        const std::unique_ptr<DrivenGame> started = GetParam().start();
        DrivenGame& game = *started;
        SetCoins(6000);
        BoosterData::SetHasReadyBoosterTutorialShown(true);
        GetParam().lead(game);
        const program::Sight sight = game.Look();
        const program::Sight::Button* const button = sight.FindButton(GetParam().button);
        if (!button)
            return fmt::format("there is no {} on {}", GetParam().button, fmt::join(sight.popups, ", "));
        game.Tap(button->place);
        for (const double seconds : laterTaps) {
            game.Wait(seconds);
            game.Tap(button->place);
        }
        game.Wait(6);
        const program::Sight after = game.Look();
        const board::PlayGameController* const play = PlayerInfo::TryToGetGameController();
        return fmt::format("{} [{}], {} lives, {} moves, {}", after.page, fmt::join(after.popups, ", "),
                           HeartManager::Instance().GetHeart(), play ? play->AllowedMove() : 0,
                           program::Belongings());
    }
};

TEST_P(HastyTapsTest, OneThingHappens) {
    const std::string once = OutcomeOf({});
    EXPECT_THAT(once, testing::Not(testing::HasSubstr("there is no")));
    std::cout << GetParam().name << ": " << once << "\n";
    for (const double seconds : {0.1, 0.25, 0.4, 0.7})
        EXPECT_EQ(OutcomeOf({seconds}), once) << seconds;
}

INSTANTIATE_TEST_SUITE_P(On, HastyTapsTest, testing::ValuesIn(cases));

}  // namespace
}  // namespace game
