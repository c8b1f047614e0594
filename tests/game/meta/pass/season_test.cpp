/*
 * Drives the premium pass through its seasons against a movable clock and a saved record, and
 * checks keys, rewards, lives, season dates and reminders. The fixture sets the date and the
 * cleared level before it initializes the pass and enters the main page, so a test begins with an
 * open, unpaid season. The tests share the one controller behind PremiumPassHelper; after
 * KillAndStart or StartWithRecord its state has to come from the saved record.
 */
#include "engine/core/random.h"
#include "foundation/extensions/date_text.h"
#include "game/board/progress/player_info.h"
#include "game/board/storage/prefs_helper.h"
#include "game/meta/economy/alarm_manager.h"
#include "game/meta/economy/gifts/custom_hollicot_helper.h"
#include "game/meta/economy/lives/heart_manager.h"
#include "game/meta/pass/premium_pass_converter.h"
#include "game/meta/pass/premium_pass_helper.h"
#include "game/meta/shop/store/store_data.h"
#include "game/play/level_data_loader.h"
#include "support/economy_fixture.h"

#include <gmock/gmock.h>

namespace game {
namespace {

using namespace std::chrono_literals;
using engine::DateTime;
using std::chrono::days;
using StepType = PremiumPassStep::Type;

// Season 40 runs, from 24 December to 23 January.
class SeasonTest : public EconomyTest {
protected:
    SeasonTest() {
        time.SetTimeZone("UTC");
        scene.Root().AddChild("DayTicker").Add<RegulatEventInvoker::Worker>();
        GoTo(DateTime(2026y / 12 / 26, 12h));
        PlayerInfo::SetHighestClearedLevelIndex(PremiumPassSetting::UnlockLevel);
        HeartManager::Instance().GetHeart();
        PremiumPassHelper::Initialize();
        ContentsOpenHelper::CheckContentsOpened();
        PremiumPassHelper::OnEnterMainPage();
    }

    static PremiumPassController& Pass() { return PremiumPassHelper::Manager(); }
    static void Activate() {
        StoreData::Initialize();
        static_cast<void>(Pass().Buy(PremiumPassBuyPlaceType::MainPopup));
    }
    static int MaxLives() { return HeartManager::Instance().MaxHeart(); }

    // To the tick, by the server's clock.
    void GoTo(DateTime local) {
        using engine::Moment;
        // The distance is taken between two Moments, not two local times: from December to April
        // in Berlin the local difference is an hour longer than the time that passes. The jump
        // aims a minute short, and Advance covers what is then still missing, measured afresh, so
        // the clock lands exactly on the wanted local time.
        StayAway(Moment::FromLocal(local) - 1min - Moment::FromLocal(PremiumPassPeriod::Now()));
        time.Advance(local - PremiumPassPeriod::Now());
    }
    void KillAndStart() {
        Kill();
        PremiumPassHelper::Initialize();
    }
    void StartWithRecord(const std::string& text) {
        StartWith(PremiumPassUserData::SaveKey, text);
        PremiumPassHelper::Initialize();
    }
};

TEST_F(SeasonTest, SeasonsChangeAtLocalMidnightInAnyYearAndAcrossSummerTime) {
    EXPECT_EQ(Pass().StartTime(), DateTime(2026y / 12 / 24));
    EXPECT_EQ(Pass().Timer()->DestTime(), DateTime(2027y / 1 / 23));
    EXPECT_EQ(Pass().TotalSeasonNumber(), 42);

    time.SetTimeZone("Europe/Berlin");
    // Seasons last 30 days, so season 43 runs from 24 March to 23 April, over the change to summer
    // time. The exact midnight still counts as 43 but can't open; a second later it is 44. 1
    // January 2040 is 4756 days after the start of season 40, which makes 158 whole seasons: 40 +
    // 158 = 198.
    const struct {
        DateTime local;
        int season;
        bool canOpen;
    } moments[]{{DateTime(2027y / 4 / 23) - 1s, 43, true},
                {DateTime(2027y / 4 / 23), 43, false},
                {DateTime(2027y / 4 / 23) + 1s, 44, true},
                {DateTime(2040y / 1 / 1, 12h), 198, true}};
    for (const auto& [local, season, canOpen] : moments) {
        GoTo(local);
        EXPECT_EQ(Pass().CalculateLocalSeasonNumber(), season);
        EXPECT_EQ(Pass().CanOpen(), canOpen) << season;
    }
}

TEST_F(SeasonTest, PeriodsKnowTheirPausesTheirEndsAndNumbersThatAreNoSeason) {
    const DateTime now = PremiumPassPeriod::Now();
    // Ten days of season follow five of pause: season 1 ran from day -12 to day -2, and season 2
    // runs from day 3 to day 13. Now lies in the pause, so one season has begun and none can open.
    const PremiumPassRegularPeriod paused(now - days(12), 5, 10);
    EXPECT_EQ(paused.SumSeasonLocalNumber(), 1);
    EXPECT_FALSE(paused.IsThereAnySeasonCanOpenNowInPeriod());
    EXPECT_EQ(paused.CalculateSeasonEndTime(2), now + days(13));
    for (const int number : {0, -3, 2'000'000'000})
        EXPECT_TRUE(paused.CalculateSeasonEndTime(number).IsZero()) << number;

    // Twenty days without pauses hold two seasons of ten. A third would begin just as the period
    // ends, so it has no start, and its end is held at the end of the period.
    const PremiumPassExpiredRegularPeriod expired(now - days(25), now - days(5), 0, 10);
    EXPECT_FALSE(expired.IsInvolvedPeriodNow());
    EXPECT_TRUE(expired.CalculateSeasonStartTime(3).IsZero());
    EXPECT_EQ(expired.CalculateSeasonEndTime(3), now - days(5));

    const PremiumPassPilotPeriod pilots({{now - days(20), 5}, {now, 5}});
    EXPECT_TRUE(pilots.IsThereAnySeasonCanOpenNowInPeriod());
    EXPECT_EQ(pilots.SumSeasonLocalNumber(), 2);
    EXPECT_EQ(pilots.CalculateSeasonStartTime(7), now);
}

TEST_F(SeasonTest, KeysClimbOneChainOfSteps) {
    // Count and goal are the progress within the current step. The first three steps take 1, 1 and
    // 2 keys, so 5 keys leave 1 in step 3. Steps 0 to 52 take 277, step 53 takes 11 and step 54
    // takes 30, together 318; what 330 would add beyond that is dropped.
    const struct {
        int keys, step, count, goal;
    } marks[]{{0, 0, 0, 1},      {1, 1, 0, 1},      {5, 3, 1, 2},
              {287, 53, 10, 11}, {317, 54, 29, 30}, {330, 54, 30, 30}};
    Activate();
    for (const auto& [keys, step, count, goal] : marks) {
        // Lets the popup's own progress catch up before the gain, so the tier check below sees
        // this gain alone. The first mark adds no keys and has nothing to animate.
        Pass().UpdatePopupProgress();
        Pass().UpdateProgress(keys - Pass().TotalCount());
        EXPECT_EQ(
            std::tuple(Pass().GetStepIndex(ProgressType::Total), Pass().GetLocalCount(ProgressType::Total),
                       Pass().GetLocalGoal(ProgressType::Total)),
            std::tuple(step, count, goal));
        EXPECT_EQ(Pass().CanAnimPopupUpgradeTier(), keys > 0) << keys;
        EXPECT_EQ(Pass().CanGetSpecialReward(), keys >= 318) << keys;
    }
    EXPECT_EQ(Pass().TotalCount(), 318);
    EXPECT_FALSE(Pass().CanCollect());
}

TEST_F(SeasonTest, IsForThoseWhoHaveLevelsLeft) {
    const int levels = LevelDataLoader::MaxLevel();
    PlayerInfo::SetHighestClearedLevelIndex(levels);
    EXPECT_TRUE(Pass().CanCollect()) << "the last level earns its keys after it was cleared";
    Pass().UpdateProgress(5);
    EXPECT_FALSE(Pass().CanShowBundle());
    EXPECT_TRUE(Pass().CanGetReward(0, ProgressType::Total));

    GoTo(DateTime(2027y / 1 / 24));
    PremiumPassUserData paidOut = Pass().LoadUserDataOnDataSync();
    // With the reset reserved in the saved record, entering the main page may drop the old season.
    // No new one starts while no level is left; one level short of the end, a season opens with 0
    // keys.
    paidOut.hasReservedReset = true;
    Pass().SaveUserDataOnDataSync(paidOut);
    Pass().OnEnterMainPage();
    EXPECT_FALSE(Pass().IsPlaying());
    PlayerInfo::SetHighestClearedLevelIndex(levels - 1);
    Pass().OnEnterMainPage();
    EXPECT_TRUE(Pass().CanShowBundle());
    EXPECT_EQ(Pass().TotalCount(), 0);
}

class WholeSeasonTest : public SeasonTest, public testing::WithParamInterface<StepType> {};

// Whatever the order of taps, restarts and purchase, the gain must equal the reward table: claims
// that are early, repeated or out of range pay nothing, and nothing due is lost. The fixed seed
// makes a failure repeatable.
TEST_P(WholeSeasonTest, ClaimsAtRandomMomentsWithRestartsPayExactlyTheTable) {
    const bool activates = GetParam() == StepType::Premium;
    const auto counted = [] {
        return std::array{Count("coin"), Count("booster_rainbow"), Count("item_scoop"),
                          Count("item_mixingbowl")};
    };
    std::array expected = counted();
    const std::array sums = activates ? std::array{1800, 11, 10, 9} : std::array{400, 6, 2, 2};
    std::ranges::transform(expected, sums, expected.begin(), std::plus());

    engine::Random random(32);
    for (int level = 1; Pass().CanCollect(); ++level) {
        Pass().UpdateProgress(1 + 2 * random.Next(0, 3));
        // A late purchase must still pay the premium part of steps already claimed for free. Round
        // 40 comes before the chain is full, as 39 gains of at most 7 keys make 273 of 318.
        if (activates && level == 40) Activate();
        // Also what is not due, or was paid.
        for (int tap = 0; tap < 4; ++tap)
            Pass().OnClaim(random.Next(-1, 56));
        Pass().OnClaimStartReward(static_cast<StepType>(random.Next(0, 2)));
        if (level % 15 == 0) KillAndStart();
    }
    // Collects the steps that the random taps missed. Start rewards are not claimed here, so the
    // draws above have to hit them.
    for (int step = 0; step < Pass().StepCount(); ++step)
        Pass().OnClaim(step);
    KillAndStart();
    EXPECT_EQ(counted(), expected);
    EXPECT_EQ(Pass().CountUnreceivedReward(ProgressType::Total), 0);
}

INSTANTIATE_TEST_SUITE_P(Tracks, WholeSeasonTest, testing::Values(StepType::Free, StepType::Premium));

TEST_F(SeasonTest, EightLivesLastOverARestartAndFallAtTheVeryTickOfTheEnd) {
    Activate();
    KillAndStart();
    EXPECT_EQ(std::pair(Count("heart"), MaxLives()), std::pair(8, 8));

    GoTo(DateTime(2027y / 1 / 23));
    // At this tick the old season is over and the next can't open yet, so lives must fall to 5
    // without waiting for a new season.
    Pass().OnDayChanged();
    EXPECT_EQ(std::pair(Count("heart"), MaxLives()), std::pair(5, 5));
    KillAndStart();
    EXPECT_EQ(std::pair(Count("heart"), MaxLives()), std::pair(5, 5));
    EXPECT_TRUE(Pass().CanProcessEnd());
    EXPECT_FALSE(Pass().CanCollect());
}

TEST_F(SeasonTest, AGoldTicketThatIsSentActivatesThisSeasonOrElseTheNext) {
    StoreData::Initialize();
    CustomHollicotHelper::HandleItemInfo({"", "shop", PremiumPassController::BundleId, 1});
    EXPECT_TRUE(Pass().IsPremiumUser());
    EXPECT_EQ(MaxLives(), 8);
    // The season is already premium, so this ticket is kept for the next one. The reservation has
    // to outlive the restart, and Reset uses it up.
    CustomHollicotHelper::HandleItemInfo({"", "inventory", ItemId::GoldTicket, 1});
    KillAndStart();
    GoTo(DateTime(2027y / 1 / 24));
    Pass().Reset();
    EXPECT_TRUE(Pass().IsPremiumUser());
    EXPECT_EQ(Pass().LoadUserDataOnDataSync().hasPaidForNextSeason, false);
}

TEST_F(SeasonTest, TwoGoldTicketsAreForTwoSeasons) {
    CustomHollicotHelper::HandleItemInfo({"", "inventory", ItemId::GoldTicket, 2});
    EXPECT_TRUE(Pass().IsPremiumUser() && Pass().LoadUserDataOnDataSync().hasPaidForNextSeason);
}

TEST_F(SeasonTest, ARestoreBringsKeysClaimsCountdownAndLivesOrTakesThemAway) {
    UserPremiumPassDataConverter converter;
    const auto freePlayer = converter.LoadFromClient(0);
    Activate();
    Pass().UpdateProgress(7);
    Pass().OnClaim(1);
    const auto premiumPlayer = converter.LoadFromClient(0);

    converter.SaveToClient(*freePlayer);
    EXPECT_EQ(MaxLives(), 5);

    // The second restore meets a pass that counts as not yet opened, so it has to bring back the
    // countdown as well as the keys, claims and lives.
    ContentsOpenHelper::SetHasEverOpened(ContentsOpenHelper::Contents::PremiumPass, false);
    StartWithRecord("");
    converter.SaveToClient(*premiumPlayer);
    EXPECT_EQ(Pass().TotalCount(), 7);
    EXPECT_TRUE(Pass().HasEverGotReward(1));
    EXPECT_EQ(MaxLives(), 8);
    ASSERT_TRUE(Pass().Timer());
    EXPECT_EQ(Pass().Timer()->DestTime(), DateTime(2027y / 1 / 23));
}

TEST_F(SeasonTest, AWrongRecordIsRepairedAndAnUnreadableOneKeptAside) {
    // Period 3 and season 40 are the running ones. A wrong period, season or type leaves the 20
    // keys alone, 999 is cut to 318 and -1 raised to 0. The claim list comes out with 55 entries,
    // for steps 0 to 54, and the premium state survives.
    const std::pair<const char*, int> records[]{
        {R"("playingPeriodNumber": 9, "playingSeasonLocalNumber": 2, "totalCount": 20)", 20},
        {R"("playingPeriodNumber": 3, "playingSeasonLocalNumber": -4, "totalCount": 20, "playingSeasonType": 5)",
         20},
        {R"("playingPeriodNumber": 3, "playingSeasonLocalNumber": 40, "totalCount": 999, "rewardClaimList": [true])",
         318},
        {R"("playingPeriodNumber": 3, "playingSeasonLocalNumber": 40, "totalCount": -1, "popupCount": 400)",
         0}};
    for (const auto& [members, keys] : records) {
        StartWithRecord(std::string(R"({"isPremiumUser": true, )") + members + "}");
        EXPECT_EQ(std::pair(Pass().TotalCount(), MaxLives()), std::pair(keys, 8)) << members;
        EXPECT_EQ(PremiumPassUserData::Initialize().rewardClaimList.value().size(), 55u) << members;
    }

    const std::string cutOff = R"({"isPremiumUser": true, "totalCo)";
    // The text breaks off inside a member name and can't be parsed. The pass starts afresh, and
    // the second start must not lose the copy put aside.
    StartWithRecord(cutOff);
    KillAndStart();
    EXPECT_TRUE(Pass().CanCollect());
    EXPECT_EQ(PrefsHelper::GetString("PREMIUM_PASS_USER_DATA_damaged_1"), cutOff);
}

TEST_F(SeasonTest, RemindsOfTheEndOnlyThoseWhoHaveTakenPart) {
    const auto reminders = [this] {
        AlarmManager::RegisterAlarms();
        std::vector<std::string> times;
        for (const auto& entry : phone.notifications.Scheduled()) {
            if (entry.title.find("Rovudir Ovuz") != std::string::npos)
                times.push_back(foundation::ToText(entry.dueUtc.ToUtc(), "d HH:mm"));
        }
        return times;
    };
    EXPECT_THAT(reminders(), testing::IsEmpty());
    Pass().OnClaimStartReward(StepType::Free);
    // Claiming the free start reward is enough to take part. The season ends at midnight as the
    // 23rd begins, so the last reminder comes six hours before it and the other six days earlier.
    EXPECT_THAT(reminders(), testing::ElementsAre("16 18:00", "22 18:00"));
}

}  // namespace
}  // namespace game
