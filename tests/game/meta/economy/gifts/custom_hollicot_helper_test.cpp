/*
 * Sends gifts to one account through the gift service and follows them through the alerts into the
 * wallet, the level, the inbox and the piggy bank. Load brings the gifts in, Show starts the popup
 * as a task, and each Answer moves that task on until its Result can be read. The items are given
 * only after the service has confirmed the claim. A claim is noted on the phone beforehand, so one
 * whose reply was lost can be settled at a later Load.
 */
#include "game/meta/economy/gifts/custom_hollicot_helper.h"

#include "backend/services/gift_service.h"
#include "game/board/progress/player_info.h"
#include "game/meta/economy/gifts/control_center.h"
#include "game/meta/economy/gifts/gift_wallet.h"
#include "game/meta/economy/lives/inbox_system.h"
#include "game/meta/economy/piggy_bank/piggy_bank_manager.h"
#include "platform/account/account_state.h"
#include "platform/account/ostrane_helper.h"
#include "platform/gifts/claimed_gifts.h"
#include "platform/gifts/hollicot_helper.h"
#include "support/economy_fixture.h"
#include "ui/lock/platform_locks.h"

#include <nlohmann/json.hpp>

namespace game {
namespace {

using platform::DefaultReceiveItemsResult;

class GiftDeliveryTest : public EconomyTest {
protected:
    // The account has to be ready first, as Load sends to player-1 and the noted claims are stored
    // under that user id.
    GiftDeliveryTest() { Await(platform::OstraneHelper::InitAsync()); }

    // With an empty list nothing is sent and the call only fetches, which is how the tests settle
    // a claim that is still open.
    void Load(const std::vector<backend::Gift>& gifts) {
        for (const backend::Gift& gift : gifts)
            servers.Get<backend::GiftService>().Send("player-1", gift);
        Await(CustomHollicotHelper::Load());
    }
    // Returns a task that is usually still waiting for the player. The frame brings up the first
    // alert, so a test can read it at once.
    engine::Task<DefaultReceiveItemsResult> Show() {
        auto showing = CustomHollicotHelper::ShowReceiveItemsPopup();
        loop.RunFrame();
        return showing;
    }
};

TEST_F(GiftDeliveryTest, ShowsOneAlertAfterAnotherAndGivesWhatWasClaimed) {
    Load({{"coin", 500, "inventory", "", "For you"},
          {"notification", 0, "inventory", "", "One"},
          {"notification", 0, "inventory", "News", "Two"},
          {"levelcontrol", 12},
          {"heart", 2}});
    // This alert is already up when the gifts arrive, so theirs have to wait behind it.
    ControlCenter::ShowAlert({.idx = "1", .title = "First", .desc = "here"});
    auto showing = Show();
    EXPECT_EQ(Alert(), "First: here");
    Answer(true);
    EXPECT_EQ(Alert(), "Notice: One");
    // Refused, so this notice stays unclaimed and is the only gift left in the list after the next
    // Load. The notice Two is accepted and gone.
    Answer(false);
    EXPECT_EQ(Alert(), "News: Two");
    Answer(true);
    EXPECT_EQ(Alert(),
              "Received Items: For you\n\n- [inventory] coin : 500\n- [inventory] Go to level : 12\n"
              "- [inventory] heart : 2\n");
    Answer(true);
    EXPECT_EQ(showing.Result(), DefaultReceiveItemsResult::Success);
    EXPECT_EQ(Show().Result(), DefaultReceiveItemsResult::LoadItemFail);
    Load({});
    EXPECT_THAT(CustomHollicotHelper::ItemInfosList().value(),
                testing::ElementsAre(testing::Field(&platform::ItemInfo::inGameNotiMsg, "One")));
    Kill();
    EXPECT_EQ(Count("coin"), 1500);
    // Going to level 12 stores index 11, one less than the number in the gift. The two lives wait
    // in the inbox as one mail each.
    EXPECT_EQ(PlayerInfo::HighestClearedLevelIndex(), 11);
    EXPECT_EQ(InboxSystem::MailCount(), 2);
}

TEST_F(GiftDeliveryTest, AShopItemComesAsOftenAsItSaysAndAnInfinitePackageWhole) {
    ShopItem pack;
    pack.id = "pack";
    // A count of -1 marks an item without end. The order for three packs multiplies the coins to
    // 30 but must not turn -1 into -3.
    pack.rewards = {{"coin", 10}, {"item_scoop", -1}};
    Catalogue().ShopItems().push_back(pack);
    CustomHollicotHelper::HandleItemInfo({"", "shop", "pack", 3});
    EXPECT_EQ(Count("coin"), 1030);
    EXPECT_TRUE(Wallet::Get("item_scoop")->IsInfinite());
}

TEST_F(GiftDeliveryTest, AClaimWhoseReplyIsLostOutlastsAnotherAccountsGift) {
    using platform::hollicot::ClaimedGifts;
    const auto logInAs = [](const std::string& userId) {
        platform::ostrane::AccountState::Instance().SetInfo({userId, engine::Secret("password")});
    };
    logInAs("ann");
    EXPECT_TRUE(ClaimedGifts::Note({{"1", "inventory", "coin", 500}}));
    logInAs("ben");
    EXPECT_TRUE(ClaimedGifts::Note({{"2", "inventory", "coin", 7}}));
    // Notes are kept by account, so ben gets his 7 coins and ann's 500 stay until she is back.
    // Take also removes what it returns, so her second call is empty.
    EXPECT_EQ(ClaimedGifts::Take({}).at(0).itemCount, 7);
    logInAs("ann");
    EXPECT_EQ(ClaimedGifts::Take({}).at(0).itemCount, 500);
    EXPECT_THAT(ClaimedGifts::Take({}), testing::IsEmpty());
}

TEST_F(GiftDeliveryTest, WhatThisVersionCannotGiveIsNeitherShownNorClaimed) {
    // None of these five can be given: an unknown item, a negative count, level 0, an unknown shop
    // item and a shop item that gifts may not carry. Show ends with success and raises no alert.
    Load({{"coins", 500}, {"coin", -5}, {"levelcontrol", 0}, {"gold", 1, "shop"}, {"piggybank", 1, "shop"}});
    EXPECT_EQ(Show().Result(), DefaultReceiveItemsResult::Success);
    Load({{"coin", 7}});
    // The five stay on the service next to the new one. After the claim only the 7 coins are gone
    // from the list, which leaves 5.
    EXPECT_EQ(CustomHollicotHelper::ItemInfosList()->size(), 6u);
    auto showing = Show();
    EXPECT_EQ(Alert(), "Received Items: - [inventory] coin : 7\n");
    Answer(true);
    EXPECT_EQ(showing.Result(), DefaultReceiveItemsResult::Success);
    Load({});
    EXPECT_EQ(CustomHollicotHelper::ItemInfosList()->size(), 5u);
    EXPECT_EQ(Count("coin"), 1007);
}

TEST_F(GiftDeliveryTest, AFailedClaimGivesNothingAndNeverLocksTheScreen) {
    Load({{"coin1000", 1, "shop"}});
    servers.SetFault("hollicot", {.down = true});
    auto showing = Show();
    // The popup is waiting for its answer here, and a lock would keep the player from giving it.
    EXPECT_FALSE(ui::ScreenLock::IsLock());
    Answer(true);
    EXPECT_EQ(showing.Result(), DefaultReceiveItemsResult::ReceiveItemFail);
    EXPECT_EQ(Count("coin"), 1000);
}

TEST_F(GiftDeliveryTest, AClaimWhoseReplyIsLostIsPaidOnceAtTheNextLoad) {
    constexpr const char* note = "HOLLICOT_CLAIMED_GIFTS_player-1";
    std::string inBackup;
    Load({{"coin", 500}});
    // The count is checked before each Load. That it is still 1000 in the second round shows that
    // the first fault paid nothing; after the second one Load pays the 500 from the note.
    for (const backend::Fault& fault : {backend::Fault{.down = true}, backend::Fault{.cut = true}}) {
        servers.SetFault("hollicot", fault);
        auto showing = Show();
        Answer(true);
        EXPECT_EQ(Count("coin"), 1000);
        // Read while the claim is still open, so this copy holds a debt that the Load below
        // settles. Put back later, it must not be paid again: 1500 coins, not 2000.
        inBackup = engine::Preferences::Current().GetString(note);
        servers.ClearFaults();
        Load({});
    }
    // The phone's backup is older than the saved game that his next phone gets.
    engine::Preferences::Current().SetString(note, inBackup);
    Load({});
    Kill();
    EXPECT_EQ(Count("coin"), 1500);
}

// Its database comes from a backup.
TEST_F(GiftDeliveryTest, AServiceThatHasForgottenAClaimHearsItAgainAndNothingIsPaidTwice) {
    backend::GiftService& service = servers.Get<backend::GiftService>();
    Load({{"coin", 500}});
    // A copy from before the claim. Putting it back makes the 500 coins look unclaimed to the
    // service.
    const backend::Json before = service.State();
    auto showing = Show();
    Answer(true);
    EXPECT_EQ(Count("coin"), 1500);

    service.State() = before;
    Load({{"coin", 7}});
    // Only the new gift is listed. The forgotten one is recognised as paid and is not offered
    // again.
    EXPECT_EQ(CustomHollicotHelper::ItemInfosList()->size(), 1u);
    showing = Show();
    Answer(true);
    Load({});
    EXPECT_EQ(Count("coin"), 1507);
    // The game has repeated the old claim, so both gifts are marked at the service, while the
    // wallet got each once: 1000 + 500 + 7.
    for (const backend::Json& gift : service.State().at("player-1"))
        EXPECT_TRUE(gift.contains("claimedBy"));
}

TEST_F(GiftDeliveryTest, TheDefaultFlowGivesAShopItemAsOftenAsItSaysBehindTheLock) {
    // Installs the game's real locks, without which the platform's popup could not reach the
    // ScreenLock checked below.
    platform::InputLocks::SetCurrent(std::make_unique<ui::PlatformLocks>());
    Load({{"coin1000", 2, "shop"}, {"coin", 7}});
    auto showing =
        platform::hollicot::HollicotHelper::ShowDefaultReceiveItemsPopup(std::make_shared<GiftWallet>());
    loop.RunFor(1);
    EXPECT_TRUE(ui::ScreenLock::IsLock());
    Answer(true);
    EXPECT_FALSE(ui::ScreenLock::IsLock());
    Kill();
    // The shop item is given twice and the coins once: 1000 + 2 * 1000 + 7 = 3007.
    EXPECT_EQ(Count("coin"), 3007);
}

TEST_F(GiftDeliveryTest, OrdersWithSenselessCountsAreSkipped) {
    PiggyBankManager& bank = PiggyBankManager::Instance();
    const auto order = [](const char* id, int count) {
        CustomHollicotHelper::HandleItemInfo({"", "inventory", id, count});
    };
    // Only this order has a count that makes sense. The reset with -1 leaves the 700 in the bank.
    // The smallest int must be refused before one is taken from it, since that would overflow.
    order(CustomHollicotHelper::PiggyControl, 700);
    order(CustomHollicotHelper::PiggyReset, -1);
    order(CustomHollicotHelper::LevelControl, std::numeric_limits<int>::min());
    order("coin", -5000);
    EXPECT_EQ(bank.GetCoinCount(ProgressType::Total), 700);
    EXPECT_EQ(PlayerInfo::HighestClearedLevelIndex(), 0);

    // 0 is the count with which a reset is accepted.
    order(CustomHollicotHelper::PiggyReset, 0);
    EXPECT_EQ(bank.GetCoinCount(ProgressType::Total), 0);
    EXPECT_EQ(Count("coin"), 5000);
}

}  // namespace
}  // namespace game
