/*
 * Drives the running game through its economy page and checks the screen against the wallet, the
 * lives, the mailbox and the gift day. The fixture starts a game of its own for each test, which
 * then gets to its state by pressing buttons or by calling the managers directly. Presses are
 * followed by waits, since popups take time to open, pay out and close.
 */
#include "game/meta/economy/daily_gift/daily_gift_manager.h"
#include "game/meta/economy/lives/heart_manager.h"
#include "game/meta/economy/lives/inbox_system.h"
#include "game/meta/economy/rewards/owed_rewards.h"
#include "game/meta/economy/screens/daily_gift_popup.h"
#include "game/meta/economy/screens/inbox_popup.h"
#include "game/meta/economy/wallet/wallet.h"
#include "game/ui/status/heart_status.h"
#include "services/team/team_db_controller.h"
#include "support/driven_game.h"
#include "ui/popup/popup_manager.h"

#include <gmock/gmock.h>

namespace program {
namespace {

using game::InboxSystem;
using game::Wallet;
using testing::ElementsAre;
using testing::IsEmpty;

class EconomyScreensTest : public testing::Test {
protected:
    // The chest needs time to appear before the tap and to pay out after it, so the wallet is
    // checked only after this.
    void TakeChest() {
        game.Wait(2);
        game.Tap({0, 0});
        game.Wait(5);
    }

    DrivenGame game{{"--gallery", "Economy"}};
};

TEST_F(EconomyScreensTest, TheDailyGiftMustBeClaimedAndIsGivenOnce) {
    // Today is day 4, so a claim that counts once ends at index 5.
    game::DailyGiftManager::SetDailyGiftIndex(4);
    game.PressAndWait("Daily gift");
    game.SaveScreen("economy_daily_gift");
    EXPECT_TRUE(game.Look().Shows("Today") && game.Look().Shows("Day 4") && !game.Look().Shows("Day 5"));
    // Escape must leave the popup open, or the lookup below finds none and the test fails.
    game.Key("Escape");
    game.Wait(1);

    auto* const popup = ui::PopupManager::CurrentPopup<game::DailyGiftPopup>();
    ASSERT_TRUE(popup);
    game.Press("Claim");
    // A second claim while the first is under way. One bomb and index 5, not two and 6, show that
    // it had no effect.
    popup->OnClickClaim();
    TakeChest();
    EXPECT_THAT(game.Look().popups, IsEmpty());
    EXPECT_TRUE(game.Look().Shows("1200") || game.Look().Shows("1,200"));
    EXPECT_EQ(Wallet::GetItemCount("booster_bomb"), 1);
    EXPECT_EQ(game::DailyGiftManager::DailyGiftIndex(), 5);
    EXPECT_EQ(game.Look().warnings, 0);
}

TEST_F(EconomyScreensTest, AClaimCountsForItsDayAndIsOwedUntilTheChestIsOpen) {
    game.PressAndWait("Daily gift");
    game.PressAndWait("Claim");
    EXPECT_TRUE(game::DailyGiftManager::IsTodayGiftReceived());
    // Cuts in between the claim and the opening of the chest. The day counts already, but the
    // unlimited lives are owed until GiveAll pays them out.
    ui::PopupManager::CloseAllImmediate();
    game.Wait(1);
    EXPECT_FALSE(game::HeartManager::Instance().IsInfiniteHeart());
    game::OwedRewards::GiveAll();
    EXPECT_EQ(game::DailyGiftManager::DailyGiftIndex(), 1);
    EXPECT_TRUE(game::HeartManager::Instance().IsInfiniteHeart());
}

TEST_F(EconomyScreensTest, TheInboxGivesLivesWhileThereIsRoomAndClosesWhenEmpty) {
    game.PressAndWait("Inbox", 2);
    EXPECT_THAT(game.Look().popups, IsEmpty());

    InboxSystem::AddDefault("<size=90>the_longest_name_that_anybody_has_had");
    game.PressAndWait("Three mails");
    InboxSystem::Instance().Remove(2);
    game.SaveScreen("economy_page");
    game.PressAndWait("Inbox");
    // Lives are full, so this gives nothing and 1 + 3 - 1 = 3 mails remain.
    game.PressAndWait("Get", 0.4);
    game.SaveScreen("economy_inbox");
    EXPECT_EQ(InboxSystem::MailCount(), 3);

    // Makes room for exactly three mails: 5 - 3 = 2 lives, and three presses lead back to 5. The
    // third empties the inbox, which then closes by itself.
    game::HeartManager::Instance().UseHeart(3, "test");
    game.PressAndWait("Get", 2);
    EXPECT_TRUE(game.Look().Shows("2"));
    game.PressAndWait("Get", 2);
    EXPECT_THAT(game.Look().popups, ElementsAre("InboxPopup"));
    game.PressAndWait("Get", 2);
    EXPECT_THAT(game.Look().popups, IsEmpty());
    EXPECT_EQ(Wallet::GetItemCount("heart"), 5);
    EXPECT_TRUE(game::HeartStatus::AutoUpdate());
    EXPECT_FALSE(game.Look().locked);
    EXPECT_EQ(game.Look().warnings, 0);
}

TEST_F(EconomyScreensTest, TheInboxsTeamButtonsCloseIt) {
    for (const auto& [view, button] :
         {std::pair("Ask view", "Ask for lives"), std::pair("Join view", "Join a team")}) {
        game.PressAndWait(view);
        game.SaveScreen(std::string("economy_") + view);
        game.PressAndWait(button);
        EXPECT_THAT(game.Look().popups, IsEmpty());
    }
}

TEST_F(EconomyScreensTest, OnceTeamsAreOpenAnEmptyInboxOffersToJoinOne) {
    struct OpenTeams : services::team::Troupel {
        bool IsOpen() const override { return true; }
    };
    // Must be in place before the inbox is shown, as it decides what an empty one offers.
    services::team::TeamDBController::Instance().Initialize(std::make_shared<OpenTeams>());
    ui::PopupManager::Show(game::InboxPopup::Name);
    game.Wait(2);
    game.SaveScreen("economy_inbox_without_team");
    game.PressAndWait("Join a team");
    EXPECT_THAT(game.Look().popups, IsEmpty());
}

}  // namespace
}  // namespace program
