/*
 * Buys lives and boosters with coins, at one coin below the price and at the exact price. A
 * purchase that can't be paid opens the shop over the store and changes neither coins nor goods;
 * after the shop is closed, the same store button works again.
 */
#include "game/meta/economy/boosters/booster_data.h"
#include "game/meta/economy/boosters/booster_info.h"
#include "game/meta/economy/boosters/booster_unlock_manager.h"
#include "game/meta/economy/lives/heart_manager.h"
#include "game/meta/economy/store/item_id.h"
#include "game/meta/economy/wallet/wallet.h"
#include "program/support/home_game.h"
#include "support/coins.h"
#include "ui/popup/popup_manager.h"

#include <gmock/gmock.h>

namespace game {
namespace {

using testing::ElementsAre, testing::IsEmpty;

// Checks that the shop is on top before closing it. A failed ASSERT ends this helper but not the
// test that called it.
void LeaveShop(program::HomeGame& game) {
    game.Wait(1.5);
    ASSERT_EQ(game.Look().popups.back(), "ShopPopup");
    game.Press("Close");
    game.Wait(1.5);
}

TEST(HeartStoreTest, RefillsForNineHundredCoinsAndNotForLess) {
    program::HomeGame game(3);
    // Two of five lives remain, so an unpaid refill shows as 2 and a paid one as 5.
    HeartManager::Instance().UseHeart(3, "test");
    SetCoins(899);
    ui::PopupManager::Show("HeartStorePopup");
    game.Wait(1);
    game.SaveScreen("heart_store");
    game.Press("Refill");
    EXPECT_EQ(HeartManager::Instance().GetHeart(), 2);
    EXPECT_EQ(Wallet::GetItemCount(ItemId::Coin), 899);
    LeaveShop(game);

    SetCoins(900);
    game.Press("Refill");
    game.Wait(3);
    EXPECT_EQ(HeartManager::Instance().GetHeart(), 5);
    EXPECT_EQ(Wallet::GetItemCount(ItemId::Coin), 0);
    EXPECT_THAT(game.Look().popups, IsEmpty());
    EXPECT_FALSE(game.Look().locked);

    ui::PopupManager::Show("HeartStorePopup");
    game.Wait(1);
    game.SaveScreen("heart_store_full");
    EXPECT_TRUE(game.Look().Shows("Full!"));
    EXPECT_FALSE(game.Look().Shows("Refill"));
}

TEST(BoosterStoreTest, SellsThreeAndOnlyAnnouncesTheGift) {
    program::HomeGame game(3);
    // Empty until a popup answers, which tells no answer apart from the answer false.
    std::optional<bool> hasBought;
    const auto offer = [&](BoosterType type, bool isFree) {
        ui::PopupManager::Show("BoosterStoreUnlockPopup",
                               BoosterItemInfo{{type}, BoosterData::GetBoosterInventoryItem(type), isFree},
                               [&](const ui::AnyValue& answer) { hasBought = answer.Or<bool>(); });
        game.Wait(1);
    };
    const int rockets = Wallet::GetItemCount(ItemId::Rocket);
    SetCoins(599);
    offer(BoosterType::ROCKET, false);
    game.SaveScreen("booster_sale");
    game.Press("Buy");
    LeaveShop(game);
    EXPECT_THAT(game.Look().popups, ElementsAre("BoosterStoreUnlockPopup"));
    SetCoins(600);
    game.Press("Buy");
    game.Wait(1);
    EXPECT_EQ(hasBought, true);
    EXPECT_EQ(Wallet::GetItemCount(ItemId::Coin), 0);
    EXPECT_EQ(Wallet::GetItemCount(ItemId::Rocket), rockets + 3);

    offer(BoosterType::HAMMER, true);
    game.SaveScreen("booster_gift");
    game.Press("Close");
    game.Wait(1);
    // A gift closes with false, as nothing was bought, yet the booster is marked as received.
    EXPECT_EQ(hasBought, false);
    EXPECT_TRUE(BoosterUnlockManager::DidReceivedFreeUnlockBooster(BoosterType::HAMMER));
    EXPECT_EQ(game.Look().warnings, 0);
}

}  // namespace
}  // namespace game
