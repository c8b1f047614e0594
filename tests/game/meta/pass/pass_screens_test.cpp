/*
 * Plays the season pass through its screens: how it opens, its tutorial, keys and claims, the
 * places that sell it, and the end of a season. A test starts a game at a chosen step, presses
 * what a player would press and uses Await to stop at each popup in turn, often taking a picture
 * there. The track is checked by reading which parts of a row are switched on, and the payments by
 * comparing coins and hearts before and after. Helpers that press or read something expect its
 * popup to be on the screen already.
 */
#include "engine/scene/layout_rect.h"
#include "engine/scene/scene.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/button.h"
#include "game/board/setup/custom_play_game_controller.h"
#include "game/meta/economy/lives/heart_manager.h"
#include "game/meta/economy/wallet/wallet.h"
#include "game/meta/pass/offers/premium_pass_store_item.h"
#include "game/meta/pass/premium_pass_cheat_helper.h"
#include "game/meta/pass/premium_pass_helper.h"
#include "game/meta/pass/track/premium_pass_popup.h"
#include "game/meta/shop/popups/shop_popup.h"
#include "game/meta/shop/store/store_data.h"
#include "game/play/play_page.h"
#include "game/ui/pages/page_utility.h"
#include "game/ui/status/heart_status.h"
#include "support/coins.h"
#include "support/home_game.h"
#include "support/recording_sender.h"
#include "ui/lists/table_view.h"
#include "ui/popup/popup_manager.h"

#include <gmock/gmock.h>

namespace game {
namespace {

using program::DuePopups;
using testing::ElementsAre;
using testing::IsSupersetOf;
using testing::MatchesRegex;
using ui::PopupManager;

// With each flow, this also sees that the clips call what it waits for.
class PassScreensTest : public testing::Test {
protected:
    // Reads the game without a check, so each test has to create one, with Start or by itself.
    void TearDown() override { EXPECT_EQ(game->Look().warnings, 0); }

    static PremiumPassController& Pass() { return PremiumPassHelper::Manager(); }

    // At home in a season whose start he has seen, at the beginning of that step.
    void Start(int stepNumber, std::vector<std::string> arguments = {}) {
        // Replaces any game that is still there, so a test may call this in a loop and begin
        // afresh each time.
        game.emplace(31, DuePopups::Close, std::move(arguments));
        ContentsOpenHelper::SetHasEverOpened(ContentsOpenHelper::Contents::PremiumPass, true);
        PremiumPassHelper::OnEnterMainPage();
        PremiumPassUserData record = PremiumPassHelper::LoadUserDataOnDataSync();
        // Both marks keep the season's start popup and its tutorial from coming up in tests about
        // something else.
        record.hasEverExposedStartPopup = record.hasEverSeenTutorial = true;
        PremiumPassHelper::SaveUserDataOnDataSync(record);
        PremiumPassCheatHelper::CheatMoveStep(stepNumber);
        // Gives the icon column time to notice that the pass is open, since OpenTrack presses the
        // icon.
        game->Wait(1.1);
    }
    // Until it waits for the player. What the home's other features show meanwhile is closed.
    void Await(const std::string& popup, const char* screen = nullptr) {
        // Looks again until the popup is on top and nothing is moving or locked. An empty name
        // waits until no popup is left. A popup of the pass, the tutorial or the shop is never
        // closed here, so a wrong one ends in the error below, which names it. Any other popup on
        // top is closed, even one that the test itself has opened.
        const bool came = game->WaitUntil(
            [&] {
                if (PopupManager::IsChanging() || ui::ScreenLock::IsLock() || ui::ScreenMultiLock::IsLock())
                    return false;
                const std::string top = game->TopPopup();
                if (top == popup) return true;
                if (!top.empty() && !top.starts_with("PremiumPass") && top != "ContentsTutorialPopup" &&
                    top != "ShopPopup")
                    PopupManager::Close();
                return false;
            },
            30);
        // An exception ends the whole test, while a failed ASSERT would only leave this helper and
        // let the test go on with the wrong popup.
        if (!came) throw std::runtime_error("waited for " + popup + ", and saw " + game->TopPopup());
        if (!screen) return;
        // The popup may still be playing its opening clips, and the picture should show it at
        // rest.
        game->Wait(1.5);
        game->SaveScreen(screen);
    }
    void OpenTrack(const char* screen = nullptr) {
        game->Press("PremiumPassIcon");
        Await("PremiumPassPopup", screen);
    }
    void TapToGoOn() {
        game->Wait(1.5);
        game->Tap({0, -550});
    }
    void ComeHomeAgain() {
        PageUtility::StartChange("MainPage");
        game->Wait(1);
    }
    void Decline() {
        Await("PremiumPassPurchasePopup");
        game->Press("Close");
    }
    void Accept(const char* offerScreen = nullptr, const char* successScreen = nullptr) {
        Await("PremiumPassPurchasePopup", offerScreen);
        game->Press("Buy");
        Await("PremiumPassPurchaseSuccessPopup", successScreen);
        game->Press("OK");
    }
    // Call this after a purchase, when the gain popup is due or already standing. The coins are
    // counted first, as the hundred are paid on the way from that popup to the track. Eight is the
    // number of hearts a pass holder has, and nothing may be left to process afterwards.
    void SeeWhatFollowsAnActivation() {
        const int coins = Coins();
        Await("PremiumPassGainPopup");
        TapToGoOn();
        Await("PremiumPassPopup");
        EXPECT_EQ(Coins(), coins + 100);
        EXPECT_EQ(HeartManager::Instance().GetHeart(), 8);
        EXPECT_FALSE(PremiumPassHelper::CanProcessPurchase());
    }
    void TapOn(const engine::SceneObject& object) {
        game->Tap({object.WorldPosition().x, object.WorldPosition().y});
    }
    // Other offers have buttons of that name too.
    void PressPriceOfPass() {
        // Searches the whole scene, where other pages may hold the same offer switched off, and
        // takes the first that is active.
        const auto offers = engine::Scene::Current().Root().AllBelow<PremiumPassStoreItemBundle>();
        const auto shown = std::ranges::find_if(offers, &engine::Component::IsActive);
        ASSERT_NE(shown, offers.end());
        engine::SceneObject* const buy = (*shown)->Object().FindBelow("Buy");
        const engine::Vec2 place = buy->WorldPosition().Flat();
        game->Press({.name = "Buy", .text = "", .place = place, .isDeliberate = true, .object = buy});
    }
    // The track must be on top and the cell in view, because rows are reused; use ScrollTo for one
    // further down. Step 0 is in cell 2, so a step's cell is its index plus two.
    static engine::SceneObject& RowObject(int cell) {
        return PremiumPassPopup::OnTop()->TableView().GetListItem(cell)->Object();
    }
    // The parts that are switched on.
    static std::vector<std::string> Row(int cell) {
        // The parts are listed in the fixed order of the names below, whatever their order in the
        // row, so expected lists must keep to it. A part that a row does not have counts as
        // switched off.
        engine::SceneObject& row = RowObject(cell);
        std::vector<std::string> parts;
        for (const char* part :
             {"Lock", "InProgress", "Waiting", "Claimable", "BehindTicket", "NeedsTicket", "Check"}) {
            if (const auto* const object = row.FindBelow(part); object && object->IsActive())
                parts.emplace_back(part);
        }
        return parts;
    }
    void ScrollTo(int cell) {
        // Jumps without an animation; the short wait lets the rows that come into view be filled
        // before they are read.
        PremiumPassPopup::OnTop()->TableView().FocusItem(cell, 0.5f, 0);
        game->Wait(0.05);
    }

    std::optional<program::HomeGame> game;
};

TEST_F(PassScreensTest, LevelThirtyOpensThePassWithATutorialThatEndsInTheOffer) {
    game.emplace(29);
    EXPECT_FALSE(game->Look().FindButton("PremiumPassIcon"));
    game->WinLevel(DuePopups::Keep);
    Await("PremiumPassOpenPopup", "pass_open");
    // The popup must not close on this key: "Continue" is pressed right after it.
    game->Key("Escape");
    game->Press("Continue");

    Await("ContentsTutorialPopup", "pass_tutorial_1");
    game->Press("Claim");
    Await("ContentsTutorialPopup", "pass_tutorial_2");
    // The first reward, claimed a moment ago, was a time of endless hearts.
    EXPECT_TRUE(HeartManager::Instance().IsInfiniteHeart());
    game->Press("Keys");
    Await("PremiumPassInfoPopup", "pass_info");
    TapToGoOn();
    Await("ContentsTutorialPopup", "pass_tutorial_3");
    game->Press("Activate");
    Decline();
    Await("PremiumPassPopup");
    // The row claimed in the tutorial is ticked, and the tutorial has added no keys to the count.
    EXPECT_THAT(Row(0), ElementsAre("Check"));
    EXPECT_EQ(PremiumPassHelper::TotalCount(), 0);
}

TEST_F(PassScreensTest, ATutorialWithoutItsFirstStepStillTakesTaps) {
    Start(1);
    // With everything already claimed there is nothing for the tutorial's first step to point at.
    // It has to move on to the keys and must not keep the screen from taking taps.
    PremiumPassCheatHelper::CheatClaimAllByCurrentTier();
    PopupManager::Show(PremiumPassPopup::Name, PremiumPassPopup::AnimType::Tutorial);
    Await("ContentsTutorialPopup");
    game->Press("Keys");
    Await("PremiumPassInfoPopup");
}

TEST_F(PassScreensTest, KeysAreCountedByTheIconAndThenOnceByTheTrack) {
    // Level 32 is a hard one.
    Start(1);
    game->SaveScreen("pass_icon");
    game->WinLevel();
    // The icon counts the keys at once, while the track shows them only when it is opened.
    EXPECT_EQ(PremiumPassHelper::IconCount(), 3);
    EXPECT_TRUE(PremiumPassHelper::CanShowIconOpenView());
    game->Wait(1.1);
    game->SaveScreen("pass_icon_open");

    OpenTrack("pass_track");
    // The three keys complete steps 0 and 1 and put one of two into step 2, which is cell 4. Cell
    // 3 is step 1, reached but behind the ticket.
    EXPECT_TRUE(game->Look().Shows("1/2"));
    EXPECT_THAT(Row(3), ElementsAre("Lock", "Waiting", "BehindTicket"));
    EXPECT_THAT(Row(4), ElementsAre("InProgress"));
    game->Press("Reward");
    game->Wait(0.3);
    game->SaveScreen("pass_bubble");
    ScrollTo(2);
    const int rockets = Wallet::GetItemCount("booster_rocket");
    auto* const claim = RowObject(2).FindBelow("Claim");
    // Clicks the button itself twice without a frame between, so that the second click meets a
    // claim that has just been made. One rocket must be paid, not two.
    for (int tap = 0; tap < 2; ++tap)
        claim->Get<engine::Button>()->Click();
    EXPECT_EQ(Wallet::GetItemCount("booster_rocket"), rockets + 1);
    game->Press("Close");

    // Keys within a step take no hold of the screen, and so must give none back.
    Await("");
    PremiumPassCheatHelper::CheatMoveStep(5);
    Pass().UpdateProgress(2);
    game->Press("PremiumPassIcon");
    game->Wait(0.7);
    EXPECT_FALSE(game->Look().locked);
    // Held while the track animates the new keys. If the track released a lock it had never taken,
    // the screen would be free below although this one is still alive.
    const ui::ScreenMultiLock somebodyElses;
    game->Wait(1.5);
    EXPECT_TRUE(game->Look().locked);
    EXPECT_EQ(PremiumPassHelper::PopupCount(), PremiumPassHelper::TotalCount());
}

TEST_F(PassScreensTest, ActivatingFromTheTrackLetsTheLocksFall) {
    Start(3);
    // Added before the purchase, so that opening the track and buying are both recorded.
    const auto log = platform::RecordingSender::AddToHub(platform::ANALYTICS_TYPE::ALL);
    OpenTrack();
    game->Press("ClaimWithTicket");
    // Being a paying player must follow from the purchase, so it is checked on both sides of it.
    EXPECT_FALSE(StoreData::IsRich());
    Accept("pass_offer", "pass_success");
    EXPECT_TRUE(StoreData::IsRich());
    EXPECT_THAT(
        log->Take(),
        IsSupersetOf(
            {MatchesRegex(R"(Premiumpass\|.+\|Open\|.+\|3\|2\|0\|0)"),
             MatchesRegex(R"(Premiumpass\|.+\|Purchase\|.+\|iap_premiumpass\|*)"),
             MatchesRegex(
                 R"(Chanceinfo\|iap\|success\|icon_touch\|iap_premiumpass\|premiumpassbundle\|.*)")}));
    // The gain popup belongs to the flow that the purchase started. A second call while it stands
    // must return finished instead of showing or paying anything again.
    Await("PremiumPassGainPopup", "pass_gain");
    // A second flow finds nothing to do.
    EXPECT_TRUE(PremiumPassHelper::ProcessAfterPurchase().IsDone());
    const int coins = Coins();
    TapToGoOn();
    ASSERT_TRUE(game->WaitUntil(PremiumPassPopup::OnTop));
    game->Wait(1.9);
    game->SaveScreen("pass_unlock");
    // The track is open but its unlock animation still runs, so step 1 looks as it did before the
    // purchase. Await then waits for the locks to go, and the row has become claimable.
    EXPECT_THAT(Row(3), ElementsAre("Lock", "Waiting", "BehindTicket"));
    Await("PremiumPassPopup", "pass_premium");
    EXPECT_THAT(Row(3), IsSupersetOf({"Waiting", "Claimable"}));
    EXPECT_EQ(Coins(), coins + 100);
    game->Press("Close");
    game->Settle();
    EXPECT_THAT(game->Look().texts, IsSupersetOf({"8"}));
}

TEST_F(PassScreensTest, TheLifeBarGoesOnThoughNothingFollowsThePurchase) {
    Start(3);
    OpenTrack();
    game->Press("ClaimWithTicket");
    Await("PremiumPassPurchasePopup");
    game->Press("Buy");
    Await("PremiumPassPurchaseSuccessPopup");
    EXPECT_FALSE(HeartStatus::AutoUpdate());
    // The purchase has stopped the life bar from updating itself. Closing all popups unanswered
    // cuts off the steps that would normally follow, and the bar must start again all the same.
    PopupManager::CloseAll(ui::Unanswered());
    game->Wait(1);
    EXPECT_TRUE(HeartStatus::AutoUpdate());
}

TEST_F(PassScreensTest, TheShopAndItsPopupSellThePassAndLeadHome) {
    // The same sale in two places: first the shop tab, then the shop as a popup. Start gives each
    // round a new game, so the pass is unsold again.
    for (const bool isPopup : {false, true}) {
        Start(1);
        isPopup ? ShopPopup::Show(nullptr) : game->Press("ShopButton");
        game->Wait(1);
        game->SaveScreen(isPopup ? "pass_shop_popup" : "pass_shop");
        PressPriceOfPass();
        Accept();
        SeeWhatFollowsAnActivation();
        EXPECT_FALSE(PremiumPassHelper::CanShowStoreItem());
    }
}

TEST_F(PassScreensTest, TheHeartStoreComesBackWhenItsOfferIsDeclined) {
    Start(1);
    HeartManager::Instance().UseHeart(4, "playscene");
    const auto log = platform::RecordingSender::AddToHub(platform::ANALYTICS_TYPE::ALL);
    PopupManager::Show("HeartStorePopup");
    Await("HeartStorePopup", "pass_heart_store");
    PressPriceOfPass();
    Decline();
    Await("HeartStorePopup");
    // A declined offer is logged as a failed chance under the banner's name. The store must be
    // back on top by then, because its price is pressed a second time.
    EXPECT_THAT(log->Take(),
                testing::Contains(testing::StartsWith("Chanceinfo|iap|fail|icon_touch|banner_premiumpass|")));
    PressPriceOfPass();
    Accept();
    SeeWhatFollowsAnActivation();
    EXPECT_THAT(game->Look().popups, ElementsAre("PremiumPassPopup"));
}

TEST_F(PassScreensTest, AnActivationContinuesTheLevelAndTheRestFollowsAtHome) {
    Start(11);
    // One key short of the step, so that the gauge shown after the failure can reach "5/5".
    PremiumPassCheatHelper::CheatLocalCount(4);
    game->StartLevel();
    CustomPlayGameController& board = *PlayPage::Instance()->Controller();
    // No moves are left and the board is told that the level has failed, which brings up the offer
    // to continue without playing the level out.
    board.SetAllowedMove(0);
    board.PushState(board::GameStateIndex::FAIL);
    Await("ContinuePopup", "pass_continue");
    // Closing the popup leads from one of its views to the next. The loop stops at the one with
    // the full gauge, and after three at the latest.
    for (int view = 0; view < 3 && !game->Look().Shows("5/5"); ++view) {
        game->Press("Close");
        game->Wait(1);
    }
    game->SaveScreen("pass_fail_gauge");
    EXPECT_TRUE(game->Look().Shows("5/5"));

    PressPriceOfPass();
    Decline();
    Await("ContinuePopup");
    PressPriceOfPass();
    Accept("pass_offer_continue", "pass_success_continue");
    // The purchase continues the level with five moves where there were none. The pass's own
    // rewards wait until the level is won and the player is at home, where the gain popup comes.
    EXPECT_TRUE(game->WaitUntil([&board] { return board.AllowedMove() == 5; }, 10));
    game->WinLevel(DuePopups::Keep);
    Await("PremiumPassGainPopup");
    SeeWhatFollowsAnActivation();
}

TEST_F(PassScreensTest, TheLastKeysOpenTheSpecialPrize) {
    Start(54);
    // Bought directly, without popups, so that the premium rows are open and no gain popup stands
    // in the way. The returned value is of no interest here.
    static_cast<void>(Pass().Buy(PremiumPassBuyPlaceType::Shop));
    Pass().UpdateProgress(50);
    OpenTrack("pass_special_row");
    const int coins = Coins();
    // The 54 steps fill cells 2 to 55, so this is the row after the last of them, with the special
    // prize.
    EXPECT_THAT(Row(56), ElementsAre("Claimable"));
    TapOn(*RowObject(56).FindBelow("Claim"));
    Await("PremiumPassSpecialRewardPopup", "pass_special");
    TapToGoOn();
    Await("");
    EXPECT_EQ(Coins(), coins + 500);
    EXPECT_TRUE(PremiumPassHelper::CanShowIcon());
}

TEST_F(PassScreensTest, MidnightEndsTheSeasonWhichPaysAllAndTheNextBeginsBare) {
    // Half a minute before midnight in a fixed time zone, so the wait of 30 seconds below ends on
    // the next day wherever the test runs.
    Start(1, {"--date", "2027-01-22T23:59:30", "--zone", "UTC"});
    static_cast<void>(Pass().Buy(PremiumPassBuyPlaceType::Shop));
    Pass().UpdateProgress(318);
    game->Wait(30);
    // The extra hearts of the pass are gone with the season: five again and not eight.
    EXPECT_EQ(HeartManager::Instance().GetHeart(), 5);
    game->SaveScreen("pass_icon_ended");

    // Counted before the end popup. The 1800 cover the special prize and all rewards left
    // unclaimed, which are paid without a visit to the track.
    const int coins = Coins();
    // The new day brings it.
    Await("PremiumPassEndPopup", "pass_end");
    game->Press("Continue");
    Await("PremiumPassSpecialRewardPopup");
    TapToGoOn();
    Await("PremiumPassLastRewardPopup", "pass_last_rewards");
    TapToGoOn();
    Await("");
    EXPECT_EQ(Coins(), coins + 1800);
    EXPECT_FALSE(game->Look().FindButton("PremiumPassIcon"));

    // The next season begins only with a new arrival at home. It must start with no keys and
    // without the ticket bought for the last one.
    ComeHomeAgain();
    Await("PremiumPassOpenPopup");
    game->Press("Continue");
    Await("PremiumPassPopup");
    game->Wait(1);
    // The player knows the pass from the season before, so after a second no tutorial may lie over
    // the track.
    EXPECT_THAT(game->Look().popups, ElementsAre("PremiumPassPopup"));
    EXPECT_EQ(PremiumPassHelper::TotalCount(), 0);
    EXPECT_FALSE(PremiumPassHelper::IsPremiumUser());
}

TEST_F(PassScreensTest, ARecycledRowShowsOnlyItsOwnStepOnATallAndAWideScreen) {
    for (const std::string size : {"600x1400", "1280x960"}) {
        constexpr int inProgress = 26;
        Start(inProgress + 1, {"--size", size});
        // Claims steps 0, 6, 12, 18 and 24, all of them free ones, so that ticked rows and open
        // ones alternate while rows are reused.
        for (int step = 0; step < inProgress; step += 6)
            PremiumPassHelper::OnClaim(step);
        OpenTrack(("pass_track_" + size).c_str());
        // Its animations are under way when it leaves the view.
        ScrollTo(24);
        // Cell 24 is step 22. Its claim is still playing when the loop scrolls away, and a reused
        // row must not carry that animation on to another step.
        TapOn(*RowObject(24).FindBelow("Claim"));
        for (int step = 0; step < 54; ++step) {
            ScrollTo(step + 2);
            // Odd steps need the ticket, which is not bought here. So step 7 shows Lock, Waiting
            // and BehindTicket, step 8 Waiting and Claimable, step 26 InProgress alone, and step
            // 27 Lock and NeedsTicket.
            const bool isPremium = step % 2 == 1, isTaken = PremiumPassHelper::HasEverGotReward(step);
            std::vector<std::string> expected;
            if (isPremium) expected.emplace_back("Lock");
            if (step == inProgress) expected.emplace_back("InProgress");
            if (isTaken) {
                expected.emplace_back("Check");
            } else if (step < inProgress) {
                expected.insert(expected.end(), {"Waiting", isPremium ? "BehindTicket" : "Claimable"});
            } else if (isPremium) {
                expected.emplace_back("NeedsTicket");
            }
            EXPECT_EQ(Row(step + 2), expected) << step;
            // However far the track is scrolled, its content holds at most ten children, which
            // shows that rows are reused and not made anew for each step.
            EXPECT_LE(PremiumPassPopup::OnTop()->TableView().Content()->Object().ChildCount(), 10);
        }
        ScrollTo(56);
        game->SaveScreen("pass_track_end_" + size);
    }
}

}  // namespace
}  // namespace game
