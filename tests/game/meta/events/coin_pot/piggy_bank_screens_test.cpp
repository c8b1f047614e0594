#include "engine/core/temporary_folder.h"
#include "game/meta/economy/piggy_bank/piggy_bank_manager.h"
#include "game/meta/economy/store/item_id.h"
#include "game/meta/economy/wallet/wallet.h"
#include "game/meta/home/progress/contents_open_helper.h"
#include "support/home_game.h"

#include <gmock/gmock.h>

namespace game {
namespace {

using program::DuePopups;
using program::HomeGame;

TEST(PiggyBankScreensTest, ItIsIntroducedFillsIsAnnouncedOnceAndPaysItsCoins) {
    HomeGame game(11);
    PiggyBankManager& bank = PiggyBankManager::Instance();
    EXPECT_FALSE(game.Look().FindButton("PiggyBankButton"));
    game.WinLevel(DuePopups::Keep);
    ASSERT_TRUE(game.Meets("PiggyBankPopup"));
    game.SaveScreen("piggy_new");
    game.Press("Info");
    game.Wait(3);
    game.SaveScreen("piggy_info");
    game.Tap({0, -500});
    game.Wait(1.5);
    game.Press("Close");
    EXPECT_FALSE(game.Meets("PiggyBankPopup"));

    game.WinLevel();
    const int saved = bank.GetCoinCount(ProgressType::Total);
    EXPECT_GT(saved, 0);
    EXPECT_TRUE(game.Look().Shows(std::to_string(saved)));
    game.Press("PiggyBankButton");
    game.Wait(2);
    game.Press("NoBuy");
    game.Wait(0.4);
    EXPECT_TRUE(game.Look().Shows("You need more coins!"));
    game.Press("Close");
    game.Settle();

    bank.WritePiggyCoin(3990);
    game.WinLevel(DuePopups::Keep);
    ASSERT_TRUE(game.Meets("PiggyBankPopup"));
    game.Wait(1.5);
    game.SaveScreen("piggy_full");
    game.Press("Close");
    game.Settle();
    game.SaveScreen("piggy_full_icon");
    game.LoseLevel(DuePopups::Keep);
    EXPECT_FALSE(game.Meets("PiggyBankPopup"));

    game.Settle();
    const int coins = Wallet::GetItemCount(ItemId::Coin);
    game.Press("PiggyBankButton");
    game.Wait(1);
    game.Press("Buy");
    game.Wait(5);
    EXPECT_EQ(Wallet::GetItemCount(ItemId::Coin), coins + 4000);
    EXPECT_EQ(bank.GetCoinCount(ProgressType::Total), 0);
    EXPECT_EQ(game.Look().warnings, 0);
}

TEST(PiggyBankScreensTest, AStopRightAfterThePurchaseKeepsItsCoins) {
    const engine::TemporaryFolder folder;
    const std::vector<std::string> arguments{"--data", folder.Path().string()};
    int coins = 0;
    {
        HomeGame game(14, DuePopups::Close, arguments);
        // Or the home shows it by itself.
        PiggyBankManager::Instance().Data().SetHasShownOpenPopup(true);
        ContentsOpenHelper::SetHasEverOpened(ContentsOpenHelper::Contents::PiggyBank, true);
        PiggyBankManager::Instance().WritePiggyCoin(2000);
        coins = Wallet::GetItemCount(ItemId::Coin);
        game.Wait(1.1);
        game.Press("PiggyBankButton");
        game.Wait(1);
        game.SaveScreen("piggy_half");
        game.Press("Buy");
        ASSERT_EQ(Wallet::GetItemCount(ItemId::Coin), coins);
    }
    for (int start = 0; start < 2; ++start) {
        HomeGame game(14, DuePopups::Close, arguments);
        EXPECT_EQ(Wallet::GetItemCount(ItemId::Coin), coins + 2000);
        EXPECT_EQ(PiggyBankManager::Instance().GetCoinCount(ProgressType::Total), 0);
    }
}

}  // namespace
}  // namespace game
