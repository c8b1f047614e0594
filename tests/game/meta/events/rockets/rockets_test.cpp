/*
 * Plays the rockets event in a driven game: levels are won or given up with a chosen haul, then
 * popups, banner, wallet and analytics log are compared with the event's manager. The fixture
 * starts from a fixed instant, so the end of a round can be crossed by waiting, going away or
 * restarting. What a level yields is held in a count of its own and reaches the total only with a
 * win. The total moves the mission index on, and the rewards of the missions passed are paid
 * through popups afterwards.
 */
#include "backend/backend.h"
#include "engine/core/preferences.h"
#include "engine/scene/drawing/sorting.h"
#include "event_player.h"
#include "game/meta/economy/lives/heart_manager.h"
#include "game/meta/events/rockets/user_zazovi_zarer_data_converter.h"
#include "game/meta/events/rockets/zazovi_zarer_banner.h"
#include "game/meta/home/home_tab.h"
#include "game/ui/pages/page_utility.h"
#include "program/program.h"
#include "support/recording_sender.h"
#include "ui/popup/popup_manager.h"

namespace game {
namespace {

using namespace std::chrono;
using engine::DateTime;
using testing::IsSupersetOf;

class RocketsTest : public EventPlayer {
protected:
    // Clock times are nine hours behind the event's calendar: 03:00 is its noon, and 14:59:30 is
    // half a minute before the midnight that ends a round.
    static constexpr const char* mondayNoon = "2026-12-28T03:00:00";

    // As one who has seen the start popup.
    void Join(int mission = 0) {
        // The game is started first because the flags and the index belong to its event. The index
        // counts from 0, while the log numbers the same missions from 1.
        Start(mondayNoon, 21);
        Rockets().SetHasEverOpened(true);
        Rockets().SetHasShowUnlockPopup(true);
        Rockets().SetIndex(mission);
    }
    // An ASSERT can stand only in a function that returns void, and it leaves just that function:
    // after a failed wait here the calling test still runs on.
    void TapThrough(const std::string& popup, const char* picture) {
        WaitFor(popup);
        game->Wait(0.6);
        game->SaveScreen(picture);
        game->Tap({0, -300});
        ASSERT_TRUE(game->WaitUntil([&] { return !IsOpen(popup); }, 10));
        game->Settle();
    }
    // Tells whether the banner's canvas has a sorting of its own, which it has while the gain is
    // played. Each step is dereferenced, so ask only while the home tab and its banner exist.
    static bool IsBannerLifted() {
        return HomeTab::Current()
            ->Object()
            .GetBelow<ZazoviZarerBanner>()
            ->Object()
            .Get<engine::Canvas>()
            ->OverridesSorting();
    }
};

TEST_F(RocketsTest, ItOpensAfterALevelAndCountsWhatThePlayerMakesInTheLevelsThatHeWins) {
    Start(mondayNoon, 21);
    EXPECT_FALSE(game->Offers("ZazoviZarerBanner"));
    WinWith(Rockets(), 0);
    WaitFor("ZazoviZarerStartPopup");
    game->SaveScreen("rockets_start");
    game->Press("Play");
    WaitFor("ReadyPopup");
    game->Settle();

    game->StartLevel();
    // The moves go on until one of them yields something, 15 at most, to show that real play feeds
    // the count.
    for (int move = 0; move < 15 && Rockets().TempCountInLevel() == 0; ++move)
        game->Move();
    ASSERT_GT(Rockets().TempCountInLevel(), 0);
    // A fixed count makes the texts below certain whatever the moves yielded: 6 are about to be
    // lost, and against the first mission's 5 they read 5/5, not 6/5.
    Rockets().SetTempCountInLevel(6);
    GiveUpUntil("you will lose this!");
    EXPECT_TRUE(game->Look().Shows("+6"));
    game->SaveScreen("rockets_lost");
    GiveUpUntil("you will miss this reward!");
    EXPECT_TRUE(game->Look().Shows("5/5"));
    game->SaveScreen("rockets_missed");
    game->GoHome();
    // The level was given up, so its 6 must not have reached the total.
    EXPECT_EQ(Rockets().TotalCount(), 0);

    EXPECT_TRUE(game->Offers("ZazoviZarerBanner"));
    EXPECT_EQ(game->Look().warnings, 0);
    game->Key("End");
    game->Wait(1.1);
    EXPECT_FALSE(game->Offers("ZazoviZarerBanner")) << "offline";
}

TEST_F(RocketsTest, TheVeryLevelThatUnlocksThemOpensThem) {
    // One level below the unlock, so that the win itself reaches it.
    Start(mondayNoon, Rockets().UnlockLevel() - 1);
    WinWith(Rockets(), 0);
    WaitFor("ZazoviZarerStartPopup");
}

TEST_F(RocketsTest, AnInvitationThatOutlivesItsRoundLeadsToTheNext) {
    Start(mondayNoon, 21);
    WinWith(Rockets(), 0);
    WaitFor("ZazoviZarerStartPopup");
    EXPECT_TRUE(game->Shows("0/5"));
    // Four days after Monday noon is Friday noon, twelve hours past the end of the round, while
    // the invitation is still open.
    game->Away(4 * 24 * 3600);
    game->Wait(2);
    game->SaveScreen("rockets_start_over");
    EXPECT_FALSE(game->Shows("0/5"));
    EXPECT_TRUE(game->Shows("The rockets have landed!\nPlay a level to join the next round."));
    game->PressAndWait("Close");
    game->Settle();
    WinWith(Rockets(), 0);
    WaitFor("ZazoviZarerStartPopup");
    EXPECT_TRUE(game->Shows("0/5"));
}

TEST_F(RocketsTest, SeventeenPassTwoMissionsWhichOnePopupPays) {
    Join();
    const int bombs = Count(ItemId::Bomb);
    const auto log = platform::RecordingSender::AddToHub(platform::ANALYTICS_TYPE::ALL);
    // 17 fills the first mission's 5 and the second's 10, which leaves 17 - 5 - 10 = 2 of the
    // third one's 20.
    WinWith(Rockets(), 17);
    ASSERT_TRUE(game->WaitUntil([this] { return IsOpen("ZazoviZarerAnimPopup"); }));
    // Counted only now, after the win and before the payout, so that the difference below is the
    // missions' 100 alone.
    const int coins = Count(ItemId::Coin);
    game->Wait(0.6);
    game->SaveScreen("rockets_gain");
    EXPECT_TRUE(game->Look().Shows("+17"));
    EXPECT_TRUE(IsBannerLifted());

    TapThrough("ZazoviZarerRewardInfosPopup", "rockets_rewards");
    EXPECT_FALSE(IsBannerLifted());
    EXPECT_EQ(Count(ItemId::Bomb), bombs + 1);
    EXPECT_EQ(Count(ItemId::Coin), coins + 100);
    EXPECT_TRUE(game->Look().Shows("2/20"));
    game->SaveScreen("rockets_home");
    EXPECT_FALSE(Rockets().CanGainAnim()) << "or it would play at every arrival";
    using testing::StartsWith;
    // One haul is logged once for each mission it touches, with the part that fell to it. Only the
    // beginnings are compared; the rest of each line is left open.
    EXPECT_THAT(log->Take(), IsSupersetOf({StartsWith("Collect_mission|rocket|17|1|5_5|"),
                                           StartsWith("Collect_mission|rocket|17|2|10_10|"),
                                           StartsWith("Collect_mission|rocket|17|3|2_20|"),
                                           StartsWith("Collect_Phase|rocket|2|10_10|"),
                                           StartsWith("Collect_Phase|rocket|3|2_20|")}));

    game->Press("ZazoviZarerBanner");
    WaitFor("ZazoviZarerPopup");
    game->SaveScreen("rockets_missions");
    game->Press("Info");
    game->Wait(1.5);
    game->Press("Play");
    game->Wait(2.5);
    EXPECT_THAT(game->Look().popups, testing::ElementsAre("ReadyPopup"));
    EXPECT_EQ(game->Look().warnings, 0);
}

TEST_F(RocketsTest, ASingleRewardAndAGiftBoxHaveTheirOwnPopups) {
    Join(7);
    const int bombs = Count(ItemId::Bomb), rainbows = Count(ItemId::Rainbow);
    WinWith(Rockets(), 40);
    TapThrough("ZazoviZarerRewardPopup", "rockets_reward");
    EXPECT_EQ(Count(ItemId::Bomb), bombs + 1);

    game->Press("ZazoviZarerBanner");
    WaitFor("ZazoviZarerPopup");
    game->Press("Chest");
    game->Wait(0.5);
    game->SaveScreen("rockets_gift_bubble");
    game->Settle();

    // Each of the two hauls passes one mission, 7 and then 8, so each reward comes alone and the
    // index ends at 9.
    WinWith(Rockets(), 70);
    TapThrough("ZazoviZarerRewardChestPopup", "rockets_gift_box");
    EXPECT_EQ(Count(ItemId::Rainbow), rainbows + 1);
    EXPECT_EQ(Rockets().Index(), 9);
    EXPECT_EQ(game->Look().warnings, 0);
}

TEST_F(RocketsTest, AStopBetweenAMissionAndItsPayoutLosesNothingAndPaysOnce) {
    Join(22);
    const int coins = Count(ItemId::Coin), scoops = Count(ItemId::Scoop);
    // The last three missions take 100, 300 and 500; the 7 beyond them have no mission left to go
    // to.
    Rockets().UpdateProgress(100 + 300 + 500 + 7);
    while (Rockets().IsMissionClear())
        Rockets().SetNextMission();

    // The missions were passed but nothing was claimed, so the payout has to come from what was
    // stored. The due popups are kept because one of them is the payout.
    Restart("2026-12-28T04:00:00", DuePopups::Keep);
    TapThrough("ZazoviZarerRewardInfosPopup", "rockets_many_rewards");
    // The wallet is read only after one more start, so a second payout would show up in the sums.
    Restart("2026-12-28T05:00:00");
    EXPECT_EQ(Count(ItemId::Coin), coins + 5000);
    EXPECT_EQ(Count(ItemId::Scoop), scoops + 2);
    EXPECT_FALSE(game->Offers("ZazoviZarerBanner"));
    EXPECT_FALSE(Rockets().CanCollectInGame(ProgressType::Total));
}

TEST_F(RocketsTest, TheLastMissionStaysOpenWhenTheOneBeforeItIsPaid) {
    Join(23);
    Rockets().SetTotalCount(300);
    Rockets().SetNextMission();
    // The index already stands on the last mission when the one before it is claimed. That claim
    // must not mark the last one as paid too.
    Rockets().OnClaimReward({});
    Rockets().SetTotalCount(500);
    EXPECT_TRUE(Rockets().CanClaim(ProgressType::Total));
}

TEST_F(RocketsTest, HalfWeeksFollowEachOtherAcrossTheNewYearAndOnlyWhoTookPartSeesTheEnd) {
    Join(3);
    EXPECT_EQ(Rockets().GetUserEventTimer()->DestTime(), DateTime(2027y / 1 / 1));

    // Midnight finds him at home.
    Restart("2026-12-31T14:59:30");
    // Thirty seconds to midnight and two more for the banner to change.
    game->Wait(32);
    EXPECT_TRUE(game->Look().Shows("Finished!"));
    // The count of requests must stand still once the round is over, or the finished event would
    // go on asking the server.
    const size_t requests = game->Servers().Requests("imprinta").size();
    game->Wait(3);
    EXPECT_EQ(game->Servers().Requests("imprinta").size(), requests);
    EXPECT_EQ(Rockets().Index(), 3);

    Restart("2026-12-31T16:00:00", DuePopups::Keep);
    WaitFor("ZazoviZarerEndPopup");
    game->SaveScreen("rockets_end");
    game->Press("Continue");
    game->Settle();
    // The old index 3 is kept until the end popup has been closed; only then does the next round
    // begin from 0.
    EXPECT_EQ(Rockets().Index(), 0);
    EXPECT_EQ(Rockets().GetUserEventTimer()->DestTime(), DateTime(2027y / 1 / 4));
    EXPECT_FALSE(game->Offers("ZazoviZarerBanner"));

    // The round before this one passed without him, so there is no end to show him. Tuesday the
    // 12th lies in the half that ends on Friday the 15th.
    Restart("2027-01-12T03:00:00", DuePopups::Keep);
    EXPECT_FALSE(Rockets().CanShowEndPopup());
    EXPECT_EQ(Rockets().GetUserEventTimer()->DestTime(), DateTime(2027y / 1 / 15));
}

TEST_F(RocketsTest, TheBannerComesBackWhenItsPopupIsSweptAway) {
    Join();
    WinWith(Rockets(), 2);
    ASSERT_TRUE(game->WaitUntil([this] { return IsOpen("ZazoviZarerAnimPopup"); }));
    game->Wait(0.3);
    // Closing everything at once skips the popup's usual end, yet the banner must fall back to its
    // normal sorting and show the new count.
    ui::PopupManager::CloseAllImmediate();
    game->Settle();
    EXPECT_FALSE(IsBannerLifted());
    EXPECT_TRUE(game->Look().Shows("2/5"));
}

TEST_F(RocketsTest, ARestoredRecordReplacesAllAndAWrongMissionIsBroughtIntoRange) {
    Join(5);
    Rockets().SetTotalCount(44);
    UserZazoviZarerDataConverter converter;
    // LoadFromClient takes the record out of the running game and SaveToClient puts it back in.
    // The changes between them leave a claim pending, which the restored record must clear away.
    const auto saved = converter.LoadFromClient(-1);
    Rockets().SetIndex(0);
    Rockets().SetTotalCount(5);
    Rockets().SetNextMission();

    converter.SaveToClient(*saved);
    EXPECT_EQ(Rockets().Index(), 5);
    EXPECT_EQ(Rockets().IconCount(), 44);
    EXPECT_FALSE(Rockets().CanClaimReward());

    // The cast gives a reference into the saved record, so the same object is written again. Index
    // 99 is brought down to the last mission, the one that takes 500, and the 44 are kept.
    dynamic_cast<UserZazoviZarerData&>(*saved).index = 99;
    converter.SaveToClient(*saved);
    game->Wait(2);
    EXPECT_TRUE(game->Look().Shows("44/500"));
    EXPECT_EQ(game->Look().warnings, 1);
}

}  // namespace
}  // namespace game
