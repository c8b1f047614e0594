/*
 * Opens the popup that precedes a level and checks which boosters can be chosen, which choices
 * reach BoosterData, and what happens when unlimited time ends or is added while the popup is
 * open. The fixture sets the progress, shows the popup in a driven game and reads the state of
 * each booster from its button. The remaining tests cover the banners that close on their own, the
 * way from the home page into a level without lives, and the text for the remaining time. Tests on
 * later levels mark the tutorial as shown before they open the popup.
 */
#include "game/play/popups/entry/ready_popup.h"

#include "foundation/diagnostics/application_scope.h"
#include "game/board/progress/level_difficulty_helper.h"
#include "game/board/progress/player_info.h"
#include "game/board/setup/custom_play_game_controller.h"
#include "game/meta/economy/boosters/booster_data.h"
#include "game/meta/economy/lives/heart_manager.h"
#include "game/meta/economy/wallet/wallet.h"
#include "game/meta/shop/popups/shop_popup.h"
#include "game/play/popups/entry/ready_booster_handler.h"
#include "program/support/driven_game.h"
#include "program/support/home_game.h"
#include "resources/sound/qj_sound_helper.h"
#include "ui/popup/popup_manager.h"

#include <gtest/gtest.h>

namespace game {
namespace {

using namespace std::chrono_literals;
using enum ReadyBoosterHandler::DRAW_TYPE;

class ReadyPopupTest : public testing::Test {
protected:
    ReadyPopupTest() { game.Wait(1.5); }

    // The value acts as the zero-based index of the level to be played: 5 is level 6, where
    // boosters are still locked, and 6 is level 7. The task is handed to the application's scope
    // rather than awaited, and the wait gives the popup time to appear.
    void OpenAt(int levelIndex) {
        PlayerInfo::SetHighestClearedLevelIndex(levelIndex);
        foundation::ApplicationScope().Run(ReadyPopup::ShowAsync());
        game.Wait(0.8);
    }
    // The cast and the dereference are unchecked, so the popup must have been opened before; the
    // tests call this after OpenAt().
    static ReadyBoosterHandler::DRAW_TYPE StatusOf(BoosterType type) {
        return static_cast<ReadyBoosterHandler*>(BoosterData::GetBoosterButton(type))->Status();
    }
    // Returns 1000 if no level below that index has the difficulty, which keeps the search finite.
    static int FirstLevelThatIs(Difficulty difficulty) {
        int index = 0;
        while (index < 1000 && LevelDifficultyHelper::Instance().GetLevelDifficulty(index) != difficulty)
            ++index;
        return index;
    }

    program::DrivenGame game{{"--level", "1"}};
};

TEST_F(ReadyPopupTest, BoostersAreLockedUntilLevelSevenGivesThreeOfEachOnce) {
    OpenAt(5);
    EXPECT_EQ(StatusOf(BoosterType::BOMB), LOCKED);
    game.Press("Bomb");
    game.Wait(0.3);
    EXPECT_TRUE(game.Look().Shows("It will open at level 7"));
    EXPECT_TRUE(BoosterData::ReadyBoosters().empty());
    game.SaveScreen("ready_locked");
    game.Press("Close");
    game.Wait(2);

    // Read before the tutorial opens, for that is what hands out the gift.
    const int before = Wallet::GetItemCount(ItemId::Bomb);
    OpenAt(6);
    game.SaveScreen("ready_tutorial");
    // The tutorial lies over the popup, so Play cannot be pressed until Done has been.
    EXPECT_THROW(game.Press("Play"), program::DriveError);
    game.Press("Done");
    EXPECT_EQ(StatusOf(BoosterType::BOMB), AVAILABLE_COUNT);
    game.Press("Bomb");
    EXPECT_EQ(StatusOf(BoosterType::BOMB), SELECTED);
    game.Key("Escape");
    game.Wait(1);

    // The second visit to the same level brings no tutorial, hence no Done to press, and no second
    // gift: the count is 3 higher, not 6. The bomb chosen before Escape is forgotten as well.
    OpenAt(6);
    EXPECT_THROW(game.Press("Done"), program::DriveError);
    EXPECT_TRUE(BoosterData::ReadyBoosters().empty());
    EXPECT_EQ(Wallet::GetItemCount(ItemId::Bomb), before + 3);
    EXPECT_EQ(game.Look().warnings, 0);
}

TEST_F(ReadyPopupTest, AnUnlimitedBoosterIsChosenOnlyWhileItsTimeRuns) {
    // Otherwise the tutorial would come up at this level and cover the buttons.
    BoosterData::SetHasReadyBoosterTutorialShown(true);
    // The 1 is a minute: it has run out after the 60 seconds of Away() below.
    BoosterData::AddInfiniteBoosterTime(BoosterType::ROCKET, 1);
    Wallet::Gain(ItemId::Bomb, 2);
    Wallet::Gain(ItemId::FireCracker, 12);
    OpenAt(FirstLevelThatIs(Difficulty::SUPER_HARD));
    EXPECT_TRUE(game.Look().Shows("+200"));
    game.Press("Bomb");
    game.Wait(0.4);
    game.SaveScreen("ready_super_hard");
    // An unlimited booster is chosen without a press, and pressing it does not take it out again.
    // It stands in the list as DOUBLE_FLYER, before the bomb although that was pressed first.
    game.Press("Rocket");
    EXPECT_EQ(BoosterData::ReadyBoosters(),
              (std::vector{BoosterIndex::DOUBLE_FLYER, BoosterIndex::START_WITH_BOMB_PIECE}));

    game.Away(60);
    game.Wait(1.1);
    // The wallet was given no rockets, so the button falls back to the plus sign instead of a
    // count. The bomb, chosen by hand, stays.
    EXPECT_EQ(StatusOf(BoosterType::ROCKET), AVAILABLE_PLUS);
    EXPECT_EQ(BoosterData::ReadyBoosters(), std::vector{BoosterIndex::START_WITH_BOMB_PIECE});
}

TEST_F(ReadyPopupTest, WhoPlaysRightAfterAReturnPaysNoBoosterThatHadChosenItself) {
    BoosterData::SetHasReadyBoosterTutorialShown(true);
    BoosterData::AddInfiniteBoosterTime(BoosterType::ROCKET, 1);
    // With rockets in the wallet, a choice that outlived its unlimited time could be charged to
    // them.
    Wallet::Gain(ItemId::Rocket, 2);
    Wallet::Gain(ItemId::Bomb, 2);
    OpenAt(10);
    game.Press("Bomb");
    game.Away(60);
    // No frame is waited for after the return, so the press itself has to notice that the time is
    // over.
    game.Press("Play");
    EXPECT_EQ(BoosterData::ReadyBoosters(), std::vector{BoosterIndex::START_WITH_BOMB_PIECE});
}

TEST_F(ReadyPopupTest, UnlimitedTimeThatIsBoughtMeanwhileCountsForThisLevel) {
    BoosterData::SetHasReadyBoosterTutorialShown(true);
    OpenAt(10);
    ShopPopup::Show(ui::PopupManager::CurrentPopup<ReadyPopup>());
    game.Wait(1.5);
    // The time is added while the shop covers the popup, which must take it up once the shop has
    // closed.
    BoosterData::AddInfiniteBoosterTime(BoosterType::ROCKET, 1);
    game.Key("Escape");
    game.Wait(1.5);
    EXPECT_EQ(StatusOf(BoosterType::ROCKET), INFINITE);
    EXPECT_EQ(BoosterData::ReadyBoosters(), std::vector{BoosterIndex::DOUBLE_FLYER});
}

TEST_F(ReadyPopupTest, BannersCloseThemselvesAndNotThePopupAboveThem) {
    ui::PopupManager::Show("LevelCompletePopup");
    game.Wait(0.2);
    EXPECT_TRUE(resources::QJSoundHelper::IsPlaying("clear_ribbon"));
    game.Wait(1);
    game.SaveScreen("level_complete");
    // Neither Escape nor the tap shortens the banner: it is still there a second later, under the
    // popup opened next, and goes one second after that without taking the other along.
    game.Key("Escape");
    game.Tap({0, -400});
    ui::PopupManager::Show("PicnicBasketTutorialPopup");
    game.Wait(1);
    EXPECT_EQ(game.Look().popups.size(), 2u);
    game.Wait(1);
    EXPECT_EQ(game.Look().popups, std::vector<std::string>{"PicnicBasketTutorialPopup"});
    game.SaveScreen("picnic_basket_tutorial");
    game.Tap({0, -400});
    game.Wait(0.2);

    // This banner needs the controller of the running play. It too ignores Escape and closes by
    // itself.
    ui::PopupManager::Show("ReadyRibbonPopup",
                           &CustomPlayGameController::From(*PlayerInfo::TryToGetGameController()));
    game.Wait(1.3);
    game.SaveScreen("ready_ribbon");
    game.Key("Escape");
    EXPECT_EQ(game.Look().popups, std::vector<std::string>{"ReadyRibbonPopup"});
    game.Wait(1);
    EXPECT_TRUE(game.Look().popups.empty());
    EXPECT_EQ(game.Look().warnings, 0);
}

TEST(ReadyPopupAtHomeTest, WithoutALifeTheStoreOpensAndNoLevelStarts) {
    program::HomeGame game(12);
    BoosterData::SetHasReadyBoosterTutorialShown(true);
    HeartManager::Instance().UseHeart(HeartManager::Instance().GetHeart(), "test");
    Wallet::Gain(ItemId::Coin, 900);
    const auto use = [&game](const char* button, double seconds) {
        game.Press(button);
        game.Wait(seconds);
    };
    use("Level 13", 1);
    game.SaveScreen("ready_at_home");
    // Without a life, Play leads to the store. Refilling only returns to the main page; the level
    // starts with the second press.
    use("Play", 1.5);
    EXPECT_EQ(game.Look().popups.back(), "HeartStorePopup");
    use("Refill", 4);
    EXPECT_EQ(game.Look().page, "MainPage");
    use("Play", 3);
    EXPECT_EQ(game.Look().page, "PlayPage");
}

TEST(ReadyBoosterTimeTest, ShowsTheTwoLargestUnitsThatFit) {
    // Units are cut off, not rounded: 5h 7min 59s gives "05h 07m", and 59min plus 3900ms gives
    // "59:03". Minutes are dropped when they are zero, as for 5h, or when the hours take three
    // digits, as for 120h.
    const std::pair<engine::TimeSpan, const char*> cases[]{
        {120h + 10min, "120h"}, {5h, "05h"}, {5h + 7min + 59s, "05h 07m"}, {59min + 3900ms, "59:03"}};
    for (const auto& [remaining, text] : cases)
        EXPECT_EQ(ReadyBoosterHandler::FormatRemainingTime(remaining), text);
}

}  // namespace
}  // namespace game
