/*
 * Claims gifts over simulated days and checks when the popup may show and what reaches the wallet.
 * A claim has two halves, as in Claim: SetClaim marks the day as used, and OwedRewards::Give pays
 * out what is owed.
 */
#include "game/board/progress/player_info.h"
#include "game/meta/economy/daily_gift/daily_gift_manager.h"
#include "game/meta/economy/rewards/owed_rewards.h"
#include "support/economy_fixture.h"

namespace game {
namespace {

using namespace std::chrono_literals;

class DailyGiftTest : public EconomyTest {
protected:
    DailyGiftTest() { PlayerInfo::SetHighestClearedLevelIndex(7); }

    static void Claim() {
        DailyGiftManager::SetClaim();
        OwedRewards::Give("daily_reward");
    }
};

TEST_F(DailyGiftTest, SevenGiftsOverTenDaysAndThenNoMore) {
    // The days add up to 10 for seven claims. The last entry gives a full day after the seventh
    // gift, so the check after the loop fails if the round starts again.
    for (const int daysAway : {1, 2, 1, 1, 3, 1, 1}) {
        ASSERT_TRUE(DailyGiftManager::CanShowPopup());
        Claim();
        EXPECT_FALSE(DailyGiftManager::CanShowPopup());
        time.Sleep(std::chrono::days(daysAway));
        Kill();
    }
    EXPECT_FALSE(DailyGiftManager::CanShowPopup());
    EXPECT_EQ(Count("coin"), 1000 + 100 + 150 + 200 + 350 + 500);
    EXPECT_EQ(Count("booster_rainbow"), 1);
}

TEST_F(DailyGiftTest, TheDayEndsAtLocalMidnightByTheServersClock) {
    time.SetTimeZone("Asia/Seoul");
    // 2 h 58 min and 2 min make 3 hours, so the claim has to fall at about 21:00 in Seoul. The
    // clock error of two days must not bring the next gift forward.
    Claim();
    engine::Clock::SetDateError(48h);
    StayAway(2h + 58min);
    EXPECT_FALSE(DailyGiftManager::CanShowPopup());
    engine::Clock::SetDateError({});
    StayAway(2min);
    EXPECT_TRUE(DailyGiftManager::CanShowPopup());
    phone.device.SetOnline(false);
    EXPECT_FALSE(DailyGiftManager::CanShowPopup());
}

TEST_F(DailyGiftTest, AGiftThatWasClaimedButNotYetGivenComesAtTheNextStart) {
    DailyGiftManager::SetDailyGiftIndex(1);
    DailyGiftManager::SetClaim();
    Kill();
    // The second restart would pay again if the debt outlived its payment, giving 1200 coins.
    Kill();
    EXPECT_EQ(Count("coin"), 1100);
}

}  // namespace
}  // namespace game
