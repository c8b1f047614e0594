/*
 * Turns the daily wheel in a driven game and compares where the disc stops, what the wallet holds
 * and what the popups show. A spin takes its cost at once and moves the spin index on, while the
 * prize is credited by the claim, or at the next start if the game stopped before it. The spin
 * index sets the cost and, together with the coins owned, the table that is drawn from. The tests
 * reach the wheel through one shared manager, so they set its index and the coins before they open
 * the popup.
 */
#include "engine/core/temporary_folder.h"
#include "engine/scene/scene_object.h"
#include "game/meta/economy/rewards/reward_manager.h"
#include "game/meta/economy/wallet/wallet.h"
#include "game/meta/events/spin/daily_spin_manager.h"
#include "game/meta/events/spin/daily_spin_popup.h"
#include "game/meta/events/spin/daily_spin_reward_popup.h"
#include "game/ui/rewards/reward_drawer.h"
#include "support/coins.h"
#include "support/home_game.h"
#include "support/recording_sender.h"
#include "ui/popup/popup_manager.h"

#include <cmath>

#include <gmock/gmock.h>

namespace game {
namespace {

using program::DuePopups;
using program::HomeGame;
using ui::PopupManager;

DailySpinManager& Wheel() {
    return DailySpinManager::Instance();
}

// Everything is spent before the grant, so the wallet ends at exactly the given number whatever it
// held.
void SetCoinsTo(int coins) {
    Wallet::Use(ItemId::Coin, Coins());
    RewardManager::GiveRewards(TillwardStatus::EARN, {RewardInfo::Coin(coins)}, "test");
}

struct SpinGame : HomeGame {
    explicit SpinGame(std::vector<std::string> arguments = {})
        : HomeGame(27, DuePopups::Close, std::move(arguments)) {}

    void Open() {
        PopupManager::Show(DailySpinPopup::Name);
        Wait(1);
    }

    // Until the prize is shown. Gives the slot under the pointer.
    int Turn(const char* button = "Spin") {
        // The disc is chosen before the button is pressed, because the spin moves the index on and
        // the free wheel, index 0, has a disc of its own.
        const engine::SceneObject& disc = *PopupManager::CurrentPopup<DailySpinPopup>()->Object().Find(
            Wheel().SpinIndex() == 0 ? "Stage/Wheels/Glint/Disc" : "Stage/Wheels/Coin/Disc");
        float last = disc.LocalAngles().z, turned = 0;
        Press(button);
        WaitUntil([&] {
            // remainder brings each step into -180 to 180, so a jump from 10 to 350 degrees counts
            // as 20 turned and not as 340 back. This holds while the disc turns less than half a
            // circle between two looks.
            turned -= std::remainder(disc.LocalAngles().z - last, 360.f);
            last = disc.LocalAngles().z;
            return PopupManager::CurrentPopup<DailySpinRewardPopup>() != nullptr;
        });
        EXPECT_GE(turned, 5 * 360);
        Wait(1);
        // Slots are 45 degrees wide and the disc turns towards negative angles: -100 gives 100 /
        // 45 = 2.2, so slot 2, and -370 gives 8, which wraps to slot 0.
        return static_cast<int>(-last / 45) % 8;
    }

    void Claim() {
        Press("Claim");
        WaitUntil([] { return PopupManager::CurrentPopup<DailySpinPopup>() != nullptr; });
        Wait(2);
    }
};

TEST(DailySpinTest, SixSpinsADayEachPayTheSlotThatTheWheelStopsOn) {
    SpinGame game;
    EXPECT_FALSE(game.Look().FindButton("DailySpinIcon"));
    SetCoinsTo(5000);
    game.Open();
    game.SaveScreen("spin_free");
    int lastSlot = -1;
    for (const int cost : {0, 300, 400, 500, 500, 500}) {
        // The table is copied before the turn, since the next spin may draw from another one.
        const DailySpinManager::Table table = Wheel().CurrentTable();
        const int coins = Coins();
        const int slot = game.Turn();
        // Only the cost has gone by now, even when the prize is coins.
        EXPECT_EQ(Coins(), coins - cost);
        EXPECT_NE(slot, lastSlot);
        // A paid spin must not repeat the slot of the paid spin before it. After the free spin -1
        // is kept, which no slot equals, so the first paid spin may land anywhere.
        lastSlot = cost == 0 ? -1 : slot;

        const RewardInfo prize = table.at(slot).rewardInfos.at(0);
        const int before = Wallet::GetItemCount(prize.itemId);
        const auto shown =
            PopupManager::CurrentPopup<DailySpinRewardPopup>()->Object().AllBelow<RewardDrawer>();
        EXPECT_TRUE(std::ranges::any_of(shown, [&](auto* drawer) { return drawer->Reward() == prize; }));
        if (cost == 0) game.SaveScreen("spin_prize");
        game.Claim();
        // Rewards of other types do not add to an item count, so for them only the drawn reward is
        // compared.
        if (prize.type == RewardType::COUNT)
            EXPECT_EQ(Wallet::GetItemCount(prize.itemId), before + prize.count);
        if (cost == 0) game.SaveScreen("spin_paid");
    }
    game.SaveScreen("spin_end");
    game.Press("OK");
    game.Settle();
    EXPECT_FALSE(Wheel().CanShow());
    EXPECT_EQ(game.Look().warnings, 0);
}

TEST(DailySpinTest, TooFewCoinsLeadToTheShopAndAStopBeforeTheClaimKeepsThePrize) {
    // Declared before both games, so the folder outlives them and the second finds what the first
    // one stored.
    const engine::TemporaryFolder folder;
    const std::vector<std::string> arguments{"--data", folder.Path().string()};
    {
        SpinGame game(arguments);
        // The spin at index 1 costs 300, and 299 is one short: the shop opens and the index must
        // stay.
        Wheel().Data().SetSpinIndex(1);
        SetCoinsTo(299);
        game.Open();
        game.Press("Spin");
        game.Wait(2);
        EXPECT_EQ(game.Look().popups.back(), "ShopPopup");
        game.Key("Escape");
        game.Wait(2);
        EXPECT_EQ(Wheel().SpinIndex(), 1);

        SetCoinsTo(300);
        const auto log = platform::RecordingSender::AddToHub(platform::ANALYTICS_TYPE::ALL);
        game.Turn("Jackpot");
        Wheel().SendLogWhenExit();
        EXPECT_THAT(log->Take(), testing::IsSupersetOf({"daily_spin|1|1|300|coin_infinity_heart_booster_"
                                                        "rocket_booster_rainbow_item_pastrybag|600_60_3_3_3",
                                                        "daily_spin|2|0|0"}));
        game.SaveScreen("spin_jackpot");
        EXPECT_EQ(Coins(), 0);
    }
    SpinGame game(arguments);
    // Nobody pressed Claim, and the first game ended with 0 coins. The 600 come from the stored
    // prize, paid at the start.
    EXPECT_EQ(Coins(), 600);
    EXPECT_EQ(Wheel().SpinIndex(), 2);
}

TEST(DailySpinTest, MidnightInTheMiddleOfASpinPaysItAndBringsTheFreeWheel) {
    // 14:59 is 23:59 in Seoul, so midnight comes a minute after the start, while the prize is
    // still on show.
    SpinGame game({"--date", "2026-12-31T14:59:00", "--zone", "Asia/Seoul"});
    Wheel().Data().SetSpinIndex(3);
    SetCoinsTo(500);
    game.Open();
    game.Turn("Jackpot");
    ASSERT_TRUE(game.WaitUntil([] { return Wheel().SpinIndex() == 0; }));
    game.Claim();
    // The 500 paid for the spin at index 3 and left 0, so the 600 are the jackpot alone, although
    // the index has already gone back to 0.
    EXPECT_EQ(Coins(), 600);
    EXPECT_EQ(game.Look().FindButton("Spin")->text, "Spin!");
    EXPECT_EQ(game.Look().warnings, 0);
}

TEST(DailySpinTest, TheDrawFollowsTheWeightsOfThePlayersTable) {
    SpinGame game;
    struct Case {
        int coins, spinIndex, except;
        std::array<int, 8> weights;
    };
    // 900 and 901 coins lie on either side of the border between two tables. The third case is a
    // paid spin that bars slot 1.
    for (const Case& given :
         {Case{900, 0, -1, {12, 16, 8, 16, 6, 14, 10, 18}}, Case{901, 0, -1, {12, 4, 10, 20, 6, 16, 10, 22}},
          Case{901, 2, 1, {3, 0, 10, 17, 14, 16, 12, 20}}}) {
        SetCoinsTo(given.coins);
        Wheel().Data().SetSpinIndex(given.spinIndex);
        engine::Random random(1);
        std::array<int, 8> won{};
        // The weights add up to 100, or to 92 with slot 1 barred, so 50 draws are expected for
        // each unit of weight.
        for (int draw = 0; draw < 50 * (given.except < 0 ? 100 : 92); ++draw)
            ++won.at(Wheel().PickRewardRandomly(given.except, random).index);
        // A weight of 12 expects 600 wins, give or take 4 * sqrt(600) = 98. A weight of 0 allows
        // no deviation, so the barred slot must never win. The fixed seed makes the outcome
        // repeatable.
        for (size_t slot = 0; slot < won.size(); ++slot)
            EXPECT_NEAR(won[slot], 50 * given.weights[slot], 4 * std::sqrt(50 * given.weights[slot])) << slot;
    }
}

TEST(DailySpinTest, TheGalleryLeadsFromTheAnnouncementToTheWheel) {
    program::DrivenGame game({"--gallery", "Spin"});
    game.Wait(1);
    game.SaveScreen("spin_icon");
    game.Press("Unlock");
    game.Wait(1);
    game.SaveScreen("spin_unlock");
    game.Press("Go now");
    game.Wait(2);
    EXPECT_THAT(game.Look().popups, testing::ElementsAre("DailySpinPopup"));
    EXPECT_TRUE(Wheel().Data().HasShownUnlockPopup());
    EXPECT_TRUE(Wheel().Data().HasShownSpinPopupToday());
}

}  // namespace
}  // namespace game
