/*
 * Lets simulated time pass and checks how lives are spent, refilled, stored and kept apart from
 * unlimited time. A life returns every 30 minutes up to the maximum, and lives beyond it become
 * mails in the inbox. StayAway moves the time and Kill restarts the game, so a value read after a
 * Kill comes from what was stored.
 */
#include "game/meta/economy/lives/heart_manager.h"
#include "game/meta/economy/lives/inbox_system.h"
#include "support/economy_fixture.h"

namespace game {
namespace {

using namespace std::chrono_literals;

class LivesTest : public EconomyTest {
protected:
    static HeartManager& Hearts() { return HeartManager::Instance(); }
    static auto MinutesLeft(const HeartManager::TimerPtr& timer) {
        // Rounded to the nearest minute, so the few seconds that the loop takes do not matter.
        return std::chrono::round<std::chrono::minutes>(timer->Span()).count();
    }
};

TEST_F(LivesTest, ComeBackOneEveryHalfHourOnlineOrNot) {
    for (const bool isOnline : {true, false}) {
        phone.device.SetOnline(isOnline);
        Hearts().UseHeart(5, "playscene");
        Kill();
        EXPECT_FALSE(Hearts().CanUseHeart(1));
        // Of the 45 minutes 30 bring one life and 15 count towards the next, which leaves 15 on
        // the timer. The two calls of Refill must not add or shift anything.
        StayAway(45min);
        EXPECT_EQ(Hearts().GetHeart(), 1);
        const engine::Moment fullTime = Hearts().GetHeartFullTime();
        Hearts().Refill();
        Hearts().Refill();
        EXPECT_EQ(Hearts().GetHeart(), 1);
        EXPECT_EQ(MinutesLeft(Hearts().GetHeartTimer()), 15);
        EXPECT_EQ(Hearts().GetHeartFullTime(), fullTime);
        // Four lives are missing. The timer covers the first, and the other three take 3 * 30 = 90
        // minutes more.
        EXPECT_EQ(fullTime, Hearts().GetHeartTimer()->End() + 90min);

        // All that are due come in one step, also for those who count along.
        std::vector<int> gains;
        const engine::Subscription wallet = Wallet::ItemChangedCallback().Add(
            [&](const InventoryItem&, int amount, ItemCount) { gains.push_back(amount); });
        // 105 = 15 + 3 * 30 minutes, just enough for all four lives. Listeners must hear one gain
        // of 4, not four gains of 1.
        StayAway(105min);
        EXPECT_EQ(Hearts().GetHeart(), 5);
        Hearts().Refill();
        EXPECT_EQ(gains, std::vector{4});
        EXPECT_TRUE(Hearts().GetHeartFullTime().IsZero());
    }
}

TEST_F(LivesTest, WhatDoesNotFitWaitsInTheInbox) {
    Hearts().UseHeart(1, "playscene");
    // One life fits and the other three become mails with the numbers 1 to 3. TakeMailOf counts by
    // position, so position 2 removes mail 3.
    Hearts().AddHeart(4, "team_member");
    Kill();
    EXPECT_EQ(Hearts().GetHeart(), 5);
    EXPECT_EQ(InboxSystem::MailCount(), 3);
    EXPECT_EQ(InboxSystem::TakeMailOf(2), (MailItemContents{"You've got a life!", "Team Member"}));

    // Asking for more lives than there are ends at 0, not below.
    Hearts().UseHeart(6, "playscene");
    EXPECT_TRUE(HeartManager::HasCheckedHeartZero());
    InboxSystem::ReceiveHeartMailOf(0);
    // The mail at position 0 has just left the list, so position 1 no longer exists and nothing is
    // given. Mail 2 remains and the new mail gets number 3.
    InboxSystem::ReceiveHeartMailOf(1);
    InboxSystem::AddDefault("DJ o'neil");
    Kill();
    EXPECT_EQ(Hearts().GetHeart(), 1);
    EXPECT_EQ(InboxSystem::SavedIndicesMailList(), "2/3/");
    EXPECT_EQ(InboxSystem::TakeMailOf(1)->sentFrom, "DJ O'neil");
}

TEST_F(LivesTest, ADamagedMailCostsNoLife) {
    InboxSystem::AddHeartMail(3, "shop");
    stored->SetString("INBOX_MAIL_KEY_2", "{\"Title");
    // The list holds a part that is no number, a number twice and one without a mail. These are
    // dropped, but mail 2 still counts although its text is cut off.
    StartWith("MAIL_CONTENTS_KEY", "1/x/1/2/3/9/");
    EXPECT_EQ(InboxSystem::MailCount(), 3);
    EXPECT_EQ(TimesLogged("INBOX_MAIL_KEY_2 is damaged"), 1);

    // The number is the largest int, so the next mail cannot simply take one more. Two old and two
    // new mails make 4.
    stored->SetString("INBOX_MAIL_KEY_2147483647", "{}");
    StartWith("MAIL_CONTENTS_KEY", "1/2147483647/");
    InboxSystem::AddHeartMail(2, "shop");
    EXPECT_EQ(InboxSystem::MailCount(), 4);
}

TEST_F(LivesTest, ACountThatCanNeverBeRefilledDoesNotKeepThePlayerFromPlaying) {
    // The count is the smallest int. The maximum minus this count does not fit into an int, so
    // plain arithmetic for the missing lives would overflow.
    StartWith("wallet_inventory", R"(["heart",-2147483648])");
    Hearts().SetMaxHeartStatus("test");
    Hearts().UseHeart(1, "test");
    EXPECT_EQ(Hearts().GetHeart(), 5);
}

TEST_F(LivesTest, MinutesInTheWalletBecomeTimeOnce) {
    Hearts().GetHeart();
    Wallet::Gain("infinity_heart", 10);
    Wallet::Save();
    Kill();
    // Costs nothing, because the restart has turned the 10 minutes in the wallet into running
    // time.
    Hearts().UseHeart(3, "playscene");
    Kill();
    EXPECT_EQ(Hearts().GetHeart(), 5);
    Wallet::Gain("infinity_heart", 30);
    EXPECT_EQ(Count("infinity_heart"), 0);
    // Minutes gained during play are converted at once and added to the rest: 10 + 30 = 40.
    EXPECT_EQ(MinutesLeft(Hearts().GetInfiniteHeartTimer()), 40);

    StayAway(41min);
    Hearts().UseHeart(3, "playscene");
    EXPECT_EQ(Hearts().GetHeart(), 2);
    // New unlimited minutes also fill the lives, here from 2 to 5.
    Wallet::Gain("infinity_heart", 5);
    EXPECT_EQ(Count("heart"), 5);
}

TEST_F(LivesTest, ALowerMaximumTakesTheLivesAboveIt) {
    Hearts().ChangeMaxHeartValue(8, "premiumpass_buy");
    EXPECT_EQ(Hearts().GetHeart(), 8);
    Hearts().ChangeMaxHeartValueToDefault("premiumpass_end");
    EXPECT_EQ(Hearts().GetHeart(), 5);
}

}  // namespace
}  // namespace game
