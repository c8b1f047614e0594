#include "game/board/pieces/glintberry.h"
#include "game/board/setup/custom_play_game_controller.h"
#include "game/meta/economy/boosters/booster_data.h"
#include "game/meta/events/basket/picnic_basket_manager.h"
#include "game/meta/events/basket/user_picnic_basket_data_converter.h"
#include "game/play/play_page.h"
#include "support/home_game.h"
#include "support/recording_sender.h"
#include "ui/popup/popup_manager.h"

#include <gmock/gmock.h>

namespace game {
namespace {

using program::HomeGame;
using testing::ElementsAre;

PicnicBasketManager& Basket() {
    return PicnicBasketManager::Instance();
}

TEST(PicnicBasketTest, IsTaughtOnceAtLevel33AndStandsStillUntilThen) {
    HomeGame game(31);
    BoosterData::SetHasReadyBoosterTutorialShown(true);
    game.WinLevel();
    EXPECT_EQ(Basket().PicnicBasketCount(), 1);
    EXPECT_THAT(Basket().GetRewardIndexList(), testing::IsEmpty());

    game.Press("Level 33");
    game.AwaitPopup("PicnicBasketTutorialPopup");
    game.Wait(0.5);
    game.SaveScreen("basket_lesson");
    game.Tap({0, -400});
    game.AwaitPopup("PicnicBasketPopup");
    game.SaveScreen("basket_popup");
    game.Press("Continue");
    game.Wait(2);
    EXPECT_TRUE(Basket().IsShow());
    game.SaveScreen("basket_ready");

    game.Key("Escape");
    game.Settle();
    game.Press("Level 33");
    game.Wait(2);
    EXPECT_THAT(game.Look().popups, ElementsAre("ReadyPopup"));
    game.Press("Basket");
    game.AwaitPopup("PicnicBasketPopup");
    game.Press("Continue");
    game.Wait(2);
    EXPECT_TRUE(game.Look().FindButton("Basket"));
    EXPECT_EQ(game.Look().warnings, 0);
}

TEST(PicnicBasketTest, WinsBringMoreBoostersAndGivingUpEmptiesIt) {
    HomeGame game(32);
    Basket().ShowTutorial();
    const auto log = platform::RecordingSender::AddToHub(platform::ANALYTICS_TYPE::ALL);
    const auto boostersAtStart = [&game] {
        game.StartLevel();
        return std::ranges::count_if(
            PlayPage::Instance()->Controller()->Tiles(),
            [](const board::Tile* tile) { return Glintberry::HasSpecialPiece(*tile); });
    };
    EXPECT_EQ(boostersAtStart(), 1);
    game.WinLevel();
    EXPECT_EQ(boostersAtStart(), 2);
    game.WinLevel();
    game.WinLevel();
    EXPECT_EQ(boostersAtStart(), 4);

    game.Key("Escape");
    game.AwaitPopup("QuitPopup");
    while (ui::PopupManager::CurrentPopup() && ui::PopupManager::CurrentPopup()->GetName() == "QuitPopup") {
        game.SaveScreen("basket_at_stake");
        game.Press("Quit");
        game.Wait(0.6);
    }
    game.AwaitPopup("FailPopup");
    game.Wait(2);
    game.SaveScreen("basket_emptied");
    EXPECT_EQ(Basket().PicnicBasketCount(), 0);
    EXPECT_FALSE(Basket().IsChange()) << "the loss was shown";
    std::vector<std::string> changes;
    for (const std::string& line : log->Take()) {
        if (line.starts_with("win_streak|")) changes.push_back(line.substr(line.find('|') + 1, 3));
    }
    EXPECT_THAT(changes, testing::ElementsAre("1_2", "2_3", "3_3", "3_3", "3_0"));
    EXPECT_THAT(Basket().GetRewardIndexList(), testing::IsEmpty());
    EXPECT_EQ(game.Look().warnings, 0);
}

TEST(PicnicBasketTest, ARestoredCountOutOfRangeIsReportedOnceAndHeld) {
    HomeGame game(32);
    UserPicnicBasketData record;
    record.hasShownPicnicBasketTutorial = true;
    record.picnicBasketCount = 9;
    UserPicnicBasketDataConverter().SaveToClient(record);

    EXPECT_EQ(Basket().GetRewardIndexList().size(), 4u);
    EXPECT_FALSE(Basket().IsChange());
    EXPECT_EQ(game.Look().warnings, 1);
}

}  // namespace
}  // namespace game
