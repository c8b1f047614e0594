/*
 * Enters the home page again and again and checks which popups follow each other there, what holds
 * them up and what makes them run once more. The fixture's tests put their own checks into the two
 * popup lists, arrive, and compare the notes that the checks leave in a shared vector, so the
 * order of the notes is the order of the flow. The remaining tests leave the lists alone and look
 * at what the home shows after a level, without a network, or when a gift is waiting.
 */
#include "engine/device/device.h"
#include "game/board/progress/player_info.h"
#include "game/meta/economy/daily_gift/daily_gift_manager.h"
#include "game/meta/economy/store/item_id.h"
#include "game/meta/economy/wallet/wallet.h"
#include "game/meta/home/flow/checkable_popup_helper.h"
#include "game/meta/home/flow/home_flow_controller.h"
#include "game/meta/home/flow/home_flow_renewal.h"
#include "game/meta/home/home_tab.h"
#include "game/meta/home/progress/level_informer.h"
#include "game/meta/sync/data_sync_helper.h"
#include "game/play/level_data_loader.h"
#include "game/ui/pages/page_utility.h"
#include "support/home_game.h"
#include "ui/lock/screen_lock.h"
#include "ui/popup/popup_manager.h"

#include <stdexcept>

#include <gmock/gmock.h>

namespace game {
namespace {

using program::DuePopups;
using program::HomeGame;
using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::Not;

// Notes when it is asked and shown. Its popup is one that waits for the player.
struct NotingCheck final : BaseCheckablePopup {
    NotingCheck(std::string name, std::vector<std::string>& notes) : name(std::move(name)), notes(notes) {}

    std::string PopupName() const override { return "InventoryPopup"; }
    // The name is noted before isDue runs, so a check that throws has still left its mark. The
    // method can be const because notes is a reference to the fixture's vector.
    bool CanShow() const override {
        notes.push_back(name);
        return isDue();
    }
    // Runs once the popup has closed. The note comes before followUp, whose result tells the flow
    // whether to go on.
    engine::Task<ResultsOfFlow> ProcessAfterClosePopup(ui::AnyValue) override {
        notes.push_back(name + " closed");
        co_return followUp();
    }

    std::string name;
    std::vector<std::string>& notes;
    std::function<bool()> isDue = [] { return true; };
    std::function<ResultsOfFlow()> followUp = [] { return ResultsOfFlow::Normal; };
};

class HomeFlowTest : public testing::Test {
protected:
    // The game member is built before this body runs, so whatever its start put into the two lists
    // is removed too, and only the test's own checks are noted.
    HomeFlowTest() {
        for (const PopupFlowType list : {ends, opens})
            CheckablePopupHelper::PopupCheckList(list).clear();
    }

    // The list owns the check through a pointer, so the returned reference stays good when later
    // checks make the list grow. Tests use it to replace isDue or followUp before they arrive.
    NotingCheck& Add(PopupFlowType list, const char* name) {
        auto& checks = CheckablePopupHelper::PopupCheckList(list);
        return static_cast<NotingCheck&>(*checks.emplace_back(std::make_unique<NotingCheck>(name, notes)));
    }

    // With Keep the first due popup is left standing for the test to act on; with Close the popups
    // are closed as they come, until the home is at rest.
    void Arrive(DuePopups due) {
        PageUtility::StartChange("MainPage");
        game.Settle(due);
    }

    static constexpr PopupFlowType ends = PopupFlowType::ContentsEnd,
                                   opens = PopupFlowType::ContentsCompleteOrOpen;
    // Declared before the game, so it is destroyed after it and outlives anything the closing game
    // still runs.
    std::vector<std::string> notes;
    HomeGame game{3};
};

TEST_F(HomeFlowTest, ShowsOnePopupAtATimeAndAsksEachCheckWhenItGetsThere) {
    bool isUnlocked = false;
    // The gift makes the next check due only when it has closed. Had the flow asked all checks at
    // the start, "unlock" would have been refused and would stand before "gift closed" in the
    // notes.
    Add(opens, "gift").followUp = [&] {
        isUnlocked = true;
        return ResultsOfFlow::RejectToGoPlayPage;
    };
    Add(opens, "unlock").isDue = [&] { return isUnlocked; };
    Add(opens, "never").isDue = [] { return false; };
    Add(ends, "end");
    LevelInformer::ReserveLevelClearAnim(true);

    Arrive(DuePopups::Keep);
    EXPECT_THAT(notes, ElementsAre("end"));
    EXPECT_TRUE(HomeFlowController::IsInFlow());
    game.Settle();
    EXPECT_THAT(notes,
                ElementsAre("end", "end closed", "gift", "gift closed", "unlock", "unlock closed", "never"));
    EXPECT_FALSE(LevelInformer::IsAfterLevelClear());
    EXPECT_EQ(game.Look().warnings, 0);
}

TEST_F(HomeFlowTest, WaitsForWhatThePlayerHasAskedFor) {
    std::optional<ui::ScreenMultiLock> loading;
    Add(ends, "end").followUp = [&] {
        // The lock is taken inside followUp, before the flow can move on. While it is held the
        // next check must not even be asked, which is why "gift" is missing after five seconds.
        loading.emplace();
        return ResultsOfFlow::Normal;
    };
    Add(opens, "gift");
    Arrive(DuePopups::Keep);
    ui::PopupManager::Close();
    game.Wait(5);
    EXPECT_THAT(notes, ElementsAre("end", "end closed"));
    loading.reset();
    game.Settle();
    EXPECT_THAT(notes, ElementsAre("end", "end closed", "gift", "gift closed"));
}

// The exception skips the rest of the first list and makes the one warning, but the second list
// still runs. GoToPlayPage then stops everything, so "too late" is never asked.
TEST_F(HomeFlowTest, AFailingCheckEndsItsListAloneAndALevelEndsAll) {
    Add(ends, "broken").isDue = []() -> bool { throw std::runtime_error("no data"); };
    Add(ends, "skipped");
    Add(opens, "play").followUp = [] { return ResultsOfFlow::GoToPlayPage; };
    Add(opens, "too late");
    Arrive(DuePopups::Close);
    EXPECT_THAT(notes, ElementsAre("broken", "play", "play closed"));
    EXPECT_EQ(game.Look().warnings, 1);
}

TEST_F(HomeFlowTest, EndsWithItsPageAndLeavesNothingBehind) {
    Add(opens, "gift");
    LevelInformer::ReserveLevelClearAnim(true);
    Arrive(DuePopups::Keep);
    game.StartLevel();
    // The page has already gone when the popup closes, so the flow must not resume: "gift closed"
    // is not noted, and the flow, the level clear mark and the screen lock are all released.
    ui::PopupManager::Close();
    game.Wait(1);
    EXPECT_THAT(notes, ElementsAre("gift"));
    EXPECT_FALSE(HomeFlowController::IsInFlow());
    EXPECT_FALSE(LevelInformer::IsAfterLevelClear());
    EXPECT_FALSE(ui::ScreenMultiLock::IsLock());
}

TEST_F(HomeFlowTest, NewDataStopTheRunningFlowAndRunItOnce) {
    Add(opens, "first");
    Add(opens, "second");
    Arrive(DuePopups::Keep);

    PlayerInfo::SetHighestClearedLevelIndex(5);
    // Two calls in a row must give one new run. The old run finishes only the popup it had open
    // and never reaches "second", so "first" appears twice and "second" once.
    DataSyncHelper::OnServerSelectedCallback().Call();
    DataSyncHelper::OnServerSelectedCallback().Call();
    game.Settle();
    EXPECT_THAT(notes,
                ElementsAre("first", "first closed", "first", "first closed", "second", "second closed"));
    EXPECT_TRUE(game.Look().Shows("Level 6"));
}

TEST_F(HomeFlowTest, RunsAgainForWhatANetworkThatWasAwayHasHeldBack) {
    Add(opens, "online").isDue = engine::Device::IsReachable;
    // The first press of this key takes the network away and the next brings it back.
    game.Key("End");
    Arrive(DuePopups::Close);
    game.Wait(5);
    // The check may have been asked while the network was away, so only its closing is ruled out.
    EXPECT_THAT(notes, Not(Contains("online closed")));
    game.Key("End");
    ASSERT_TRUE(game.WaitUntil([] { return ui::PopupManager::CurrentPopup() != nullptr; }, 20));
    game.Settle();

    // One that comes and goes while the home is at rest changes nothing.
    notes.clear();
    game.Key("End");
    game.Wait(5);
    game.Key("End");
    game.Wait(20);
    EXPECT_THAT(notes, IsEmpty());
}

TEST_F(HomeFlowTest, RunsAgainOnceForEachPieceOfNewsThatCameAfterItsCheck) {
    bool isOver = false;
    // Holds isOver by reference, so the copies given to the check and to TellNews both see the
    // later change.
    const auto isDue = [&] { return isOver; };
    Add(opens, "race").isDue = isDue;
    Arrive(DuePopups::Close);
    game.Wait(5);
    EXPECT_THAT(notes, ElementsAre("race"));

    notes.clear();
    isOver = true;
    for (int i = 0; i < 3; ++i) {
        // The same key is told three times while isDue stays true, but only the first telling
        // starts a run; without that memory the notes would hold three showings.
        HomeFlowRenewal::TellNews("race 7", isDue);
        game.Wait(3);
        game.Settle();
    }
    EXPECT_THAT(notes, ElementsAre("race", "race closed"));
}

TEST(HomeArrivalTest, ShowsTheNextLevelAndTheCoinsAfterAWinAndTheSameAfterALoss) {
    HomeGame game(3);
    const int before = Wallet::GetItemCount(ItemId::Coin);
    game.WinLevel();
    const int coins = Wallet::GetItemCount(ItemId::Coin);
    EXPECT_GT(coins, before);
    EXPECT_TRUE(game.Look().Shows(std::to_string(coins)));
    // Three cleared levels and this win make four, so the fifth is offered. The loss below leaves
    // that as it is.
    EXPECT_TRUE(game.Look().Shows("Level 5"));

    game.LoseLevel();
    EXPECT_TRUE(game.Look().Shows("Level 5"));
    EXPECT_EQ(PlayerInfo::FailCountInCurrentLevel(), 1);
    EXPECT_EQ(game.Look().warnings, 0);
}

TEST(HomeArrivalTest, WaitsForNoSyncWithoutANetwork) {
    program::DrivenGame game({"--cleared", "7", "--offline"});
    ASSERT_TRUE(game.WaitUntil(HomeFlowController::IsInFlow));
    // Either the flow has ended or it has got as far as a popup. Waiting for a sync that cannot
    // come would miss the three seconds.
    EXPECT_TRUE(game.WaitUntil(
        [] { return !HomeTab::Current()->IsFlowRunning() || ui::PopupManager::CurrentPopup(); }, 3));
}

TEST(HomeArrivalTest, TheDailyGiftComesByItselfAndIsPaid) {
    HomeGame game(7, DuePopups::Keep);
    DailyGiftManager::SetDailyGiftIndex(1);  // coins
    ASSERT_THAT(game.Look().popups, ElementsAre("DailyGiftPopup"));
    game.SaveScreen("home_daily_gift");
    const int coins = Wallet::GetItemCount(ItemId::Coin);

    game.Press("Claim");
    // The reward needs taps to go on. Tapping stops as soon as the coins change, and the limit of
    // 20 ends the loop if they never do.
    for (int tap = 0; tap < 20 && Wallet::GetItemCount(ItemId::Coin) == coins; ++tap) {
        game.Wait(1);
        game.Tap({0, -560});
    }
    game.Settle();
    EXPECT_TRUE(DailyGiftManager::IsTodayGiftReceived());
    EXPECT_GT(Wallet::GetItemCount(ItemId::Coin), coins);
    EXPECT_TRUE(game.Look().Shows(std::to_string(Wallet::GetItemCount(ItemId::Coin))));
    EXPECT_EQ(game.Look().warnings, 0);
}

TEST(HomeInvitationsTest, EndWithTheLastLevel) {
    for (const int levelsLeft : {1, 0}) {
        HomeGame game(31);
        // Counted so that the win below leaves levelsLeft. With 100 levels and one to be left, 98
        // are set as cleared and the win makes 99; with none left, 99 become 100 and the popup
        // must stay away.
        PlayerInfo::SetHighestClearedLevelIndex(LevelDataLoader::MaxLevel() - 1 - levelsLeft);
        PageUtility::StartChange("MainPage");
        game.Settle();
        game.WinLevel(DuePopups::Keep);
        EXPECT_EQ(game.Meets("ZazoviZarerStartPopup"), levelsLeft > 0) << levelsLeft;
    }
}

}  // namespace
}  // namespace game
