/*
 * Fills the piggy bank in stages and checks which popups and animations are due after each. Coins
 * are first shown on the icon and then in the popup, so the bank keeps a total beside the part not
 * yet shown.
 */
#include "game/board/progress/player_info.h"
#include "game/meta/economy/piggy_bank/piggy_bank_manager.h"
#include "game/meta/home/progress/contents_open_helper.h"
#include "support/economy_fixture.h"

namespace game {
namespace {

using PiggyBankTest = EconomyTest;

TEST_F(PiggyBankTest, FillsToTheBrimAndKnowsWhatWasShown) {
    const auto bank = [] { return &PiggyBankManager::Instance(); };
    PlayerInfo::SetHighestClearedLevelIndex(12);
    bank()->AddCoin(100);
    EXPECT_TRUE(bank()->IsUnlockPopup());

    PlayerInfo::SetHighestClearedLevelIndex(13);
    bank()->AddCoin(100);  // before it has opened
    ContentsOpenHelper::CheckContentsOpened();
    bank()->AddCoin(400);
    Kill();
    EXPECT_TRUE(bank()->CanBuy());
    EXPECT_TRUE(bank()->CanAnimIcon());
    EXPECT_FALSE(bank()->CanAnimPopupGauge());
    // Showing the coins on the icon ends that animation and makes the one of the popup's gauge
    // due.
    bank()->AddCoinInIcon();
    EXPECT_FALSE(bank()->CanAnimIcon());
    EXPECT_TRUE(bank()->CanAnimPopupGauge());

    bank()->AddCoin(500);
    // The total stops at 4000, while the delta holds the 2500 still to be shown.
    EXPECT_EQ(stored->GetInt("PiggyBankData_Total_COIN_KEY"), 4000);
    EXPECT_EQ(bank()->GetCoinCount(ProgressType::Delta), 2500);
    EXPECT_TRUE(bank()->CanExposeFullPopup());
    bank()->OnExposeFullPopup();
    EXPECT_FALSE(bank()->CanExposeFullPopup());
    bank()->Reset();
    EXPECT_FALSE(bank()->CanBuy() || bank()->HasShowFullPopup() || bank()->CanAnimPopupGauge());
}

}  // namespace
}  // namespace game
