#include "game/social/race/treasure/vantrell_race_widgets.h"
#include "race_game.h"
#include "resources/pool/pool.h"

#include <gtest/gtest.h>

namespace game {
namespace {

using namespace std::chrono_literals;

TEST(TreasureRaceTest, GoesFromTheEnterPopupToTheOpenedChest) {
    program::DrivenGame game({"--gallery", "TreasureRace"});
    const auto press = [&game](const char* button, double seconds) {
        game.Press(button);
        game.Wait(seconds);
    };
    game.Wait(2);
    EXPECT_TRUE(game.Look().Shows("Join the Race!"));
    game.SaveScreen("treasure_page");
    press("VantrellRaceSceneBanner", 1);
    game.SaveScreen("treasure_enter");
    press("Start", 1.5);
    EXPECT_THAT(game.Look().popups, testing::ElementsAre("VantrellRaceProgressPopup"));
    press("Close", 0.5);
    EXPECT_THAT(resources::Pool::GetUsingItems("VantrellRaceProgressPopupRewardItem"), testing::IsEmpty());

    press("Clear five", 2);
    EXPECT_TRUE(game.Look().Shows("#1"));
    press("VantrellRaceSceneBanner", 2);
    game.Tap({250, 144});
    game.Wait(0.5);
    game.SaveScreen("treasure_progress");
    press("Close", 0.5);
    press("Clear five", 2);
    press("Clear five", 2);
    game.SaveScreen("treasure_standings");
    game.Wait(3);
    EXPECT_TRUE(game.Look().Shows("You Finished 1st!"));

    const int coins = Coins();
    press("VantrellRaceSceneBanner", 4.5);
    EXPECT_TRUE(game.Look().Shows("Congratulations!\nYou finished 1st in the race!"));
    game.Tap({0, -200});
    game.Wait(1.5);
    game.SaveScreen("treasure_chest");
    EXPECT_EQ(Coins(), coins);
    game.Tap({0, -200});
    game.Wait(1.5);
    EXPECT_EQ(Coins(), coins + 500);
    EXPECT_TRUE(game.Look().Shows("Join the Race!"));
    EXPECT_EQ(game.Look().warnings, 0);

    EXPECT_FALSE(VantrellRaceHelper::GainRewardItem({{"book", 2}}));
}

TEST(TreasureRaceTest, ItsTimerCountsInDaysUntilTheLastOne) {
    EXPECT_EQ(VantrellRaceTimer::TimeFormatFunc(48h), "2 Days");
    EXPECT_EQ(VantrellRaceTimer::TimeFormatFunc(47h), "1 Day");
    EXPECT_EQ(VantrellRaceTimer::TimeFormatFunc(24h - 1s), "23:59:59");
}

}  // namespace
}  // namespace game
