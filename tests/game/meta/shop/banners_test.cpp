/*
 * Follows offers through the ready, continue and fail popups and the shop, with purchases made by
 * pressing the price. After a purchase the popup below must return with the new balance and
 * without the sold offer, or the level must go on. Several checks rest on coin sums, so SetCoins
 * fixes the balance first.
 */
#include "game/play/continues/continue_helper.h"
#include "game/play/play_page.h"
#include "shop_game.h"

namespace game {
namespace {

using namespace std::chrono_literals;

bool LevelGoesOn(ShopGame& game) {
    // The page may not exist yet or any more, so the instance is tested before it is used.
    return game.WaitUntil([] { return PlayPage::Instance() && PlayPage::Instance()->IsWaitingForPlayer(); },
                          15);
}

// The home shows an offer that has just come.
void OpenLuckyWindowAtHome(ShopGame& game) {
    ShopGame::OpenLuckyWindow();
    game.Wait(2);
    game.Settle();
}

void GiveUp(ShopGame& game) {
    // Closing the continue popup can bring it up again, so this presses on until something else is
    // on top.
    while (game.Look().popups.back() == "ContinuePopup")
        game.PressAndWait("Close", 1.5);
}

TEST(BannersTest, TheReadyPopupComesBackWithoutWhatWasBought) {
    ShopGame game(beforeHardLevel);
    OpenLuckyWindowAtHome(game);
    game.OpenReadyPopup();
    game.SaveScreen("banners_ready_two");
    // The odd 7 shows that the balance is really added to: 7 and the bundle's 3000 make 3007.
    SetCoins(7);
    game.Buy("$3.99");
    game.AwaitPopup("ReadyPopup");
    game.Wait(0.5);
    game.SaveScreen("banners_ready_one");
    EXPECT_TRUE(game.Look().Shows("3007"));
    EXPECT_FALSE(game.Look().FindButton("$3.99"));
    EXPECT_TRUE(game.Look().FindButton("$2.99"));
    EXPECT_EQ(game.Look().warnings, 0);
}

TEST(BannersTest, AnOfferThatRunsOutTurnsGreyAlsoAfterAVisitToTheShop) {
    ShopGame game(10);
    game.OpenReadyPopup();
    game.PressAndWait("Close");
    ShopGame::OpenLuckyWindow(10s);
    game.OpenReadyPopup();
    game.PressAndWait("CoinStatus", 1.5);
    // With the 1.5 seconds in the shop this makes 10.5, just past the ten seconds of the offer.
    // The button is still there, but pressing it brings the notice and no purchase.
    game.PressAndWait("Close", 9);
    game.PressAndWait("$2.99", 0.5);
    game.SaveScreen("banners_expired");
    EXPECT_TRUE(game.Look().Shows("This offer has expired!"));
    EXPECT_FALSE(StoreData::IsRich());
}

TEST(BannersTest, WhatTheShopHasSoldIsNotOfferedAgain) {
    ShopGame game(10);
    OpenLuckyWindowAtHome(game);
    game.OpenReadyPopup();
    game.PressAndWait("CoinStatus", 1.5);
    game.Buy("$2.99");
    game.PressAndWait("Close", 1.5);
    EXPECT_TRUE(game.Look().FindButton("Play"));
    EXPECT_FALSE(game.Look().Shows("Lucky Bundle"));
}

TEST(BannersTest, APurchaseInTheContinuePopupPlaysOnAndOneInTheFailPopupStays) {
    ShopGame game(beforeSuperHardLevel);
    ShopGame::OpenLuckyWindow();
    BundleItemManager::DontGiveUp().OnClose(false);
    SetCoins(0);
    game.RunOutOfMoves();
    game.Wait(1);
    game.SaveScreen("banners_continue");
    // No press on PlayOn follows, as the purchase itself continues the level. The later one in the
    // fail popup adds 6000 to the 10000 coins and leaves that popup open.
    game.Buy("$2.99");
    EXPECT_TRUE(LevelGoesOn(game));
    EXPECT_EQ(StoreSystem::Coin(), 10000);

    game.RunOutOfMoves();
    GiveUp(game);
    game.AwaitPopup("FailPopup");
    game.Wait(0.5);
    game.SaveScreen("banners_fail");
    game.Buy("$6.99");
    game.AwaitPopup("FailPopup");
    EXPECT_TRUE(game.Look().Shows("16000"));
    EXPECT_FALSE(game.Look().FindButton("$6.99"));
    EXPECT_FALSE(BundleItemManager::IsPopupShowtime("superhardlevelbundle"));
}

TEST(BannersTest, TheInvitationToSignInShowsWhereNothingIsOffered) {
    for (const char* size : {"720x1600", "1200x900"}) {
        // The size is a start argument, so a new game is needed for the upright and for the wide
        // screen.
        ShopGame game(21, {"--size", size});
        game.OpenReadyPopup();
        game.SaveScreen(std::string("banners_sync_") + size);
        game.Press("Save");
        game.AwaitPopup("SignInPopup");
    }
}

TEST(ContinueShopTest, CoinsAreBoughtOnTheSpotAndTheLevelGoesOn) {
    ShopGame game(5);
    SetCoins(0);
    game.RunOutOfMoves();
    game.Press("PlayOn");
    game.AwaitPopup("ShopPopup");
    game.SaveScreen("shop_popup");
    game.Buy("$7.99");
    game.PressAndWait("Close", 1.5);
    game.Press("PlayOn");
    EXPECT_TRUE(LevelGoesOn(game));
    // The 4100 coins are what a continue at 900 leaves of 5000.
    EXPECT_EQ(StoreSystem::Coin(), 4100);
    EXPECT_EQ(game.Look().warnings, 0);
}

TEST(ContinueShopTest, GivingUpBringsAnOfferAfterWhichTheSameContinueStands) {
    ShopGame game(9);
    SetCoins(0);
    game.RunOutOfMoves();
    GiveUp(game);
    game.AwaitPopup("BundlePopup");
    game.Buy("$2.99");
    game.AwaitPopup("ContinuePopup");
    EXPECT_TRUE(game.Look().Shows("3500"));
    // Buying the offer isn't a continue: the price stays at 900 and the 3500 coins are unspent.
    // Giving up once more leads to the fail popup, without a second offer.
    EXPECT_EQ(ContinueHelper::CurrentContinueCost(), 900);
    EXPECT_TRUE(BundleItemManager::DontGiveUp().IsPurchasedLastDgu());

    GiveUp(game);
    game.AwaitPopup("FailPopup");
}

}  // namespace
}  // namespace game
