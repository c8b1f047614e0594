/*
 * Plays the treats event through its pointers, its popup with the ladder of steps, its payouts and
 * its weekly rounds. Treats gathered in a level join the total only when it is won; the total
 * fills the steps in order, and each filled step waits to be claimed. Some tests win levels with a
 * chosen haul, others feed the manager directly, and restarts at chosen dates move the calendar.
 * The first steps take 80, 180, 300 and 500, and many of the expected texts follow from these.
 */
#include "event_player.h"
#include "game/meta/events/treats/user_vuzez_ariro_data_converter.h"
#include "game/play/play_page.h"
#include "support/recording_sender.h"

namespace game {
namespace {

using namespace std::chrono;
using State = VuzezAriroManager::RewardState;

class TreatsTest : public EventPlayer {
protected:
    // As one who has seen the popup and both pointers.
    void Join() {
        Start("2026-12-28T03:00:00", 50);
        Treats().SetHasEverOpened(true);
        Treats().SetHasShowUnlockPopup(true);
        Treats().SetHasShownInfoTutorial(true);
        Treats().SetHasShownPlayTutorial(true);
    }
    // Stands in for won levels: the progress is added first, and UpdateState then turns the filled
    // steps into claimable ones.
    static void Reach(int treats) {
        Treats().UpdateProgress(treats);
        Treats().UpdateState();
    }
    void OpenPopup() {
        game->Wait(1.1);
        game->Press("VuzezAriroBanner");
        WaitFor("VuzezAriroPopup");
    }
};

TEST_F(TreatsTest, ItOpensAfterALevelExplainsItselfOnceAndPutsTreatsOnTheCubes) {
    Start("2026-12-28T03:00:00", 50);
    EXPECT_FALSE(game->Offers("VuzezAriroBanner"));
    WinWith(Treats(), 30);
    // The event opens only after this level, so its 30 must not count.
    EXPECT_EQ(Treats().TotalCount(), 0);
    WaitFor("VuzezAriroPopup");
    game->Wait(0.5);
    ASSERT_TRUE(IsOpen("VuzezAriroInfoTutorialPopup"));
    game->SaveScreen("treats_info_pointer");
    game->Press("Info");
    game->Wait(2.5);
    game->SaveScreen("treats_info");
    game->Tap({0, -500});
    game->Wait(1.5);
    ASSERT_TRUE(IsOpen("VuzezAriroPopup"));
    EXPECT_TRUE(game->Look().Shows("0/80"));
    game->Press("Close");
    game->Settle();

    game->StartLevel();
    game->Wait(1);
    ASSERT_TRUE(IsOpen("VuzezAriroPlayTutorialPopup"));
    game->SaveScreen("treats_cube_pointer");
    game->Tap({0, 500});
    game->Wait(1);
    for (int move = 0; move < 3; ++move)
        game->Move();
    game->SaveScreen("treats_on_cubes");
    // Read before the win, which hands the level's own count over to the total.
    const int collected = Treats().TempCountInLevel();
    EXPECT_GT(collected, 0);
    game->WinLevel();
    EXPECT_EQ(Treats().TotalCount(), collected);

    game->StartLevel();
    game->Wait(1);
    // Both pointers were shown before, so this level must open with nothing in front of it.
    EXPECT_THAT(game->Look().popups, testing::IsEmpty());
    // Enough for the whole first step, so that giving up has a reward to warn of. The total must
    // still hold only what the won level brought.
    Treats().UpdateTempProgress(80);
    GiveUpUntil("you will lose this!");
    game->SaveScreen("treats_lost");
    GiveUpUntil("you will miss this reward!");
    game->SaveScreen("treats_missed");
    game->GoHome();
    EXPECT_EQ(Treats().TotalCount(), collected);
    EXPECT_EQ(game->Look().warnings, 0);
}

TEST_F(TreatsTest, AHaulThatFillsTwoStepsPlaysBothAndCarriesTheRestOver) {
    Join();
    const auto log = platform::RecordingSender::AddToHub(platform::ANALYTICS_TYPE::ALL);
    // 300 - 80 - 180 leaves 40 for the third step, with two steps ready to claim.
    WinWith(Treats(), 300);
    EXPECT_THAT(log->Take(),
                testing::Contains("Duze_treat|300|300_80|/000_NORMAL/000_NORMAL/52|0_0_0_0_0|0|15"));
    game->Settle();
    game->SaveScreen("treats_home_full");
    OpenPopup();
    EXPECT_TRUE(game->Look().Shows("40/300"));
    EXPECT_EQ(Treats().GetClaimCount(), 2);

    const int pins = Count(ItemId::RollingPin), scoops = Count(ItemId::Scoop);
    game->Press("Claim");
    game->Wait(0.3);
    game->SaveScreen("treats_claim");
    // The two steps hold one pin and one scoop. The sum rises by 1 whichever is claimed first.
    EXPECT_EQ(Count(ItemId::RollingPin) + Count(ItemId::Scoop), pins + scoops + 1);
    game->Wait(1);
    game->Tap({249, -306});
    game->Wait(0.5);
    game->SaveScreen("treats_bubble");
    game->Key("Escape");
    game->Settle();
    game->SaveScreen("treats_home");
    EXPECT_THAT(game->Look().texts, testing::IsSupersetOf({"40/300", "1"}));
    EXPECT_EQ(game->Look().warnings, 0);
}

TEST_F(TreatsTest, TheEndPopupPaysWhatWasLeftAlsoAtTheBackKey) {
    Join();
    // 10 more than the 80 + 180 of two steps, so exactly two rewards are left unclaimed.
    Reach(270);
    const int pins = Count(ItemId::RollingPin), scoops = Count(ItemId::Scoop);

    // Swept away, it comes again.
    Restart("2027-01-01T03:00:00");
    Restart("2027-01-02T03:00:00", DuePopups::Keep);
    WaitFor("VuzezAriroPopup");
    game->SaveScreen("treats_end");
    // The same popup serves as the end of the round, and then it has no info button.
    EXPECT_FALSE(game->Offers("Info"));
    // Leaving by the back key must pay as well, or the two rewards would be lost with the round.
    game->Key("Escape");
    ASSERT_TRUE(game->WaitUntil([this] { return !IsOpen("VuzezAriroPopup"); }, 10));
    game->Settle();
    EXPECT_EQ(Count(ItemId::RollingPin), pins + 1);
    EXPECT_EQ(Count(ItemId::Scoop), scoops + 1);
    EXPECT_FALSE(game->Offers("VuzezAriroBanner"));

    Restart("2027-01-03T14:59:30");
    // There is no timer between two rounds, so it has to be checked for null before use. The event
    // rests from Friday to Monday.
    EXPECT_EQ(Treats().GetUserEventTimer(), nullptr) << "on Sunday";
    // Thirty seconds to Monday and two more. The new round then ends on Friday the 8th.
    game->Wait(32);
    EXPECT_TRUE(game->Look().Shows("0/80"));
    EXPECT_EQ(Treats().GetUserEventTimer()->DestTime(), engine::DateTime(2027y / 1 / 8));
}

TEST_F(TreatsTest, AFullLadderTakesNoMoreAndTheEventStartsAgainAfterItWasClaimed) {
    Join();
    // 80 + 180 + 300 + 500 = 1060 fills four steps, and the win below fills what is left of the
    // ladder.
    Reach(1060);
    WinWith(Treats(), 760);
    game->Settle();
    OpenPopup();
    game->SaveScreen("treats_all_clear");
    EXPECT_TRUE(game->Look().Shows("You collected all of vuze'z ariro!\nClaim all rewards!"));

    Treats().UpdateProgress(50);
    EXPECT_EQ(Treats().TotalCount(), VuzezAriroManager::AllClearTotal);
    const int coins = Count(ItemId::Coin);
    while (game->Offers("Claim"))
        game->Press("Claim");
    // This step was claimed in the loop already; a second claim must add nothing to the 1500
    // coins.
    Treats().OnClaim(4);
    EXPECT_EQ(Count(ItemId::Coin), coins + 1500);
    game->Key("Escape");
    game->Wait(2);
    EXPECT_THAT(game->Look().popups, testing::IsEmpty());
    EXPECT_FALSE(game->Offers("VuzezAriroBanner"));

    Restart("2027-01-05T03:00:00");
    EXPECT_TRUE(game->Look().Shows("0/80"));
    EXPECT_EQ(Treats().GetRewardState(4), State::NONE);
}

TEST_F(TreatsTest, TheShareFollowsTheLevelAndIsNoneOffline) {
    Join();
    // The levels stand on both sides of the borders at 100 and 300, so a border moved by one level
    // is noticed.
    const struct {
        int level, least, most;
    } bands[] = {{100, 15, 40}, {101, 20, 35}, {300, 20, 35}, {301, 15, 30}};
    Treats().SetRandom(engine::Random(1));
    for (const auto& band : bands) {
        std::vector<long> drawn(300);
        // lrint rounds to the nearest whole per cent; cutting off could turn a share stored just
        // under 0.15 into 14. With 300 draws over at most 26 values both ends should turn up.
        std::ranges::generate(drawn, [&] { return std::lrint(Treats().GetValue(band.level) * 100); });
        EXPECT_EQ(std::ranges::min(drawn), band.least) << band.level;
        EXPECT_EQ(std::ranges::max(drawn), band.most) << band.level;
    }
    game->Key("End");
    EXPECT_EQ(Treats().GetValue(50), 0);
}

TEST_F(TreatsTest, ARestoredRecordKeepsItsStepsAndADamagedOneIsBroughtIntoRange) {
    Join();
    Reach(80 + 180);
    Treats().OnClaim(0);
    // With the first step claimed and the second waiting, 310 fills the third step's 300 and
    // leaves 10 for the fourth.
    Treats().UpdateProgress(310);
    UserVuzezAriroDataConverter converter;
    const auto saved = converter.LoadFromClient(-1);
    // Empties the event, so that all that is seen afterwards must come from the record.
    Treats().ResetEvent();

    converter.SaveToClient(*saved);
    OpenPopup();
    EXPECT_TRUE(game->Look().Shows("10/500")) << "the step that was filled is passed";
    EXPECT_EQ(Treats().GetRewardState(0), State::COMPLETED);
    EXPECT_EQ(Treats().GetClaimCount(), 2);
    game->Settle();

    // A reference into the saved record, not a copy. The index and the progress are below zero and
    // the list of states is damaged too; the event has to fall back to its first step.
    auto& record = dynamic_cast<UserVuzezAriroData&>(*saved);
    record.index = -4;
    record.progress = -1;
    record.rewardStateList = {7, 0, -1, -1, -1, 0, 0};
    converter.SaveToClient(record);
    game->Wait(3);
    EXPECT_TRUE(game->Look().Shows("0/80"));
    EXPECT_EQ(game->Look().warnings, 4);
}

}  // namespace
}  // namespace game
