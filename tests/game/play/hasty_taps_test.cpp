/*
 * Leads a driven game to a button, taps the place of that button four times in quick succession
 * and compares one line of text about page, popups, lives, coins, tools and moves with the
 * expected outcome. A case gives a start, a lead that brings the button up, the button's name and
 * that line. Coins are set to 6000 between start and lead, so what a tap has cost can be read from
 * the difference.
 */
#include "game/board/progress/player_info.h"
#include "game/board/setup/custom_play_game_controller.h"
#include "game/meta/economy/boosters/booster_data.h"
#include "game/meta/economy/lives/heart_manager.h"
#include "program/support/home_game.h"
#include "support/coins.h"

#include <memory>

#include <fmt/format.h>
#include <fmt/ranges.h>
#include <gmock/gmock.h>

// The later ones of a few quick taps on a button come when something else lies there. One thing happens all
// the same.

namespace game {
namespace {

using program::DrivenGame;

CustomPlayGameController& Play() {
    // Dereferences the controller at once, so it may be called only while a level is being played.
    // The test body asks for the pointer itself, as there is none on the main page.
    return CustomPlayGameController::From(*PlayerInfo::TryToGetGameController());
}

void RunOutOfMoves(DrivenGame& game) {
    Play().SetAllowedMove(0);
    Play().PushState(board::GameStateIndex::FAIL);
    game.AwaitPopup("ContinuePopup");
    game.Wait(2);
}

void LoseTheLastLife() {
    // Spends as many hearts as there are, so the count falls to 0 whatever it was before.
    HeartManager::Instance().UseHeart(HeartManager::Instance().GetHeart(), "test");
}

std::unique_ptr<DrivenGame> InLevel() {
    auto game = std::make_unique<DrivenGame>(std::vector<std::string>{"--level", "23"});
    game->Wait(3);
    Play().SetAllowedMove(20);
    return game;
}

std::unique_ptr<DrivenGame> AtHome() {
    return std::make_unique<program::HomeGame>(12);
}

struct Case {
    const char* name;
    std::unique_ptr<DrivenGame> (*start)();
    void (*lead)(DrivenGame&);
    const char* button;
    const char* outcome;
};

// With 6000 coins, 5100 left and 5 moves mean that 900 was paid once. A second tap that also
// bought would leave 4200 coins and 10 moves.
const Case cases[]{
    {"play on", InLevel, RunOutOfMoves, "PlayOn", "PlayPage [], 5 lives, 5100 coins, 0 tools, 5 moves"},
    {"give up", InLevel, RunOutOfMoves, "Close",
     "PlayPage [ContinuePopup], 5 lives, 6000 coins, 0 tools, 0 moves"},
    {"buy a tool", InLevel, [](DrivenGame& game) { game.PressAndWait("Hammer", 2); }, "Buy",
     "PlayPage [], 5 lives, 4100 coins, 3 tools, 20 moves"},
    {"play without a life", AtHome,
     [](DrivenGame& game) {
         LoseTheLastLife();
         game.PressAndWait("Level 13", 2);
     },
     "Play", "MainPage [ReadyPopup, HeartStorePopup], 0 lives, 6000 coins, 0 tools, 0 moves"},
};

void PrintTo(const Case& each, std::ostream* out) {
    *out << each.name;
}

class HastyTapsTest : public testing::TestWithParam<Case> {};

TEST_P(HastyTapsTest, OneThingHappens) {
    const std::unique_ptr<DrivenGame> game = GetParam().start();
    SetCoins(6000);
    BoosterData::SetHasReadyBoosterTutorialShown(true);
    GetParam().lead(*game);
    const program::Sight sight = game->Look();
    const program::Sight::Button* const button = sight.FindButton(GetParam().button);
    ASSERT_TRUE(button);
    // The place comes from the look taken before the first tap and is not looked up again. Later
    // taps therefore land there even when the button has gone or something else has come up.
    for (int tap = 0; tap < 4; ++tap) {
        game->Tap(button->place);
        game->Wait(0.1);
    }
    game->Wait(5);
    const board::PlayGameController* const play = PlayerInfo::TryToGetGameController();
    EXPECT_EQ(fmt::format("{} [{}], {} lives, {} coins, {} tools, {} moves", game->Look().page,
                          fmt::join(game->Look().popups, ", "), HeartManager::Instance().GetHeart(), Coins(),
                          Wallet::GetItemCount(ItemId::Scoop), play ? play->AllowedMove() : 0),
              GetParam().outcome);
}

INSTANTIATE_TEST_SUITE_P(On, HastyTapsTest, testing::ValuesIn(cases));

}  // namespace
}  // namespace game
