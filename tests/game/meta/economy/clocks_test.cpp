/*
 * Checks that lives, boosters, the pass, events, the daily gift and timers hold when the phone
 * changes zone, goes offline, restarts or has a wrong clock. ClocksTest builds one fixed state and
 * saves it, and ExpectAllThere later compares with it. Periods begin and end through ArriveAtHome,
 * so a test moves the time first and calls that or StartAgain next. Remaining times are measured
 * against HeartManager::StandardTime, while TrueNow gives the time that a wrong clock does not
 * change.
 */
#include "engine/core/clock.h"
#include "game/board/progress/player_info.h"
#include "game/meta/economy/boosters/booster_data.h"
#include "game/meta/economy/daily_gift/daily_gift_manager.h"
#include "game/meta/economy/lives/heart_manager.h"
#include "game/meta/economy/wallet/wallet.h"
#include "game/meta/events/cake/zedo_zariz_manager.h"
#include "game/meta/events/rockets/zazovi_zarer_manager.h"
#include "game/meta/home/progress/contents_open_helper.h"
#include "game/meta/pass/premium_pass_helper.h"
#include "game/meta/sync/converters/economy_converters.h"
#include "game/social/timers/timer_datasource.h"
#include "support/economy_fixture.h"

#include <ostream>

#include <fmt/format.h>

namespace game {
namespace {

using namespace std::chrono_literals;
using engine::Moment;

// A player in Auckland in the first hours of a season, with all that depends on the time: a life on its way,
// unlimited rockets, the paid track of the pass, an event under way, and the day's gift taken.
class ClocksTest : public EconomyTest {
protected:
    ClocksTest() {
        time.SetTimeZone("Pacific/Auckland");
        scene.Root().AddChild("DayTicker").Add<RegulatEventInvoker::Worker>();
        // The absence is as long as it takes to reach 05:00 UTC, which is 18:00 in Auckland,
        // thirteen hours ahead in its summer.
        StayAway(Moment(2026y / 12 / 24, 5h) - engine::Clock::UtcNow());
        PlayerInfo::SetHighestClearedLevelIndex(45);
        HeartManager::Instance().GetHeart();
        PremiumPassHelper::Initialize();
        ContentsOpenHelper::CheckContentsOpened();
        ArriveAtHome();

        PremiumPassUserData pass = PremiumPassHelper::LoadUserDataOnDataSync();
        pass.totalCount = 5;
        pass.isPremiumUser = true;
        PremiumPassHelper::SaveUserDataOnDataSync(pass);
        Rockets().SetHasEverOpened(true);
        Rockets().SetIndex(2);
        Rockets().SetTotalCount(3);
        DailyGiftManager::SetDailyGiftIndex(1);
        DailyGiftManager::SetClaim();
        HeartManager::Instance().UseHeart(1, "playscene");
        BoosterData::AddInfiniteBoosterTime(BoosterType::ROCKET, 60);
        // Saved now, so that the state is there after a Kill in the test body.
        stored->Save();
    }
    // The clock's error is static and would carry over into the next test.
    ~ClocksTest() override { engine::Clock::SetDateError({}); }

    static ZazoviZarerManager& Rockets() { return ZazoviZarerManager::Instance(); }
    static void ArriveAtHome() {
        CollectEventController::InitEventList();
        PremiumPassHelper::OnEnterMainPage();
        CollectEventController::CheckAndResetEvents();
    }
    void StartAgain() {
        Kill();
        PremiumPassHelper::Initialize();
        ArriveAtHome();
    }
    // It measures from the game's time, not the phone's clock, and rounds off the seconds the test
    // itself has used.
    static auto MinutesTo(Moment end) {
        return std::chrono::round<std::chrono::minutes>(end - HeartManager::StandardTime()).count();
    }
    // The numbers are those set in the constructor. No end may be due, and no gift, as today's is
    // claimed.
    static void ExpectAllThere() {
        EXPECT_EQ(PremiumPassHelper::TotalCount(), 5);
        EXPECT_TRUE(PremiumPassHelper::IsPremiumUser());
        EXPECT_FALSE(PremiumPassHelper::CanProcessEnd());
        EXPECT_EQ(HeartManager::Instance().MaxHeart(), PremiumPassHelper::MaxHeart);
        EXPECT_EQ(std::pair(Rockets().Index(), Rockets().TotalCount()), std::pair(2, 3));
        EXPECT_FALSE(Rockets().CanShowEndPopup());
        EXPECT_FALSE(DailyGiftManager::CanShowPopup());
    }
};

struct Journey {
    const char* zone;
    bool isOnline = true;
};
// GoogleTest finds this function through the type's namespace and uses it to print the parameter.
void PrintTo(const Journey& journey, std::ostream* stream) {
    *stream << journey.zone << (journey.isOnline ? "" : ", offline");
}

class JourneyTest : public ClocksTest, public testing::WithParamInterface<Journey> {};

TEST_P(JourneyTest, TakesAndGivesNothing) {
    time.SetTimeZone(GetParam().zone);
    phone.device.SetOnline(GetParam().isOnline);
    // Five minutes are gone from the life's 30 and the rockets' 60, hence 25 and 55 below,
    // whatever the zone.
    time.Sleep(5min);
    StartAgain();
    ExpectAllThere();
    EXPECT_EQ(HeartManager::Instance().GetHeart(), 5);
    EXPECT_EQ(MinutesTo(HeartManager::Instance().GetHeartTimer()->End()), 25);
    ASSERT_TRUE(BoosterData::IsInfiniteBoosterWithTimer(BoosterType::ROCKET));
    EXPECT_EQ(MinutesTo(BoosterData::GetInfiniteBoosterTimer(BoosterType::ROCKET)->End()), 55);

    time.SetTimeZone("Pacific/Auckland");
    phone.device.SetOnline(true);
    StartAgain();
    ExpectAllThere();
}

// At 05:00 UTC on the 24th it is still the 23rd in Honolulu, at 19:00, and 19:00 on the 24th in
// Kiritimati. A day worked out from local time alone would therefore go back or come nearer its
// end. The two extremes are repeated offline.
INSTANTIATE_TEST_SUITE_P(Zones, JourneyTest,
                         testing::Values(Journey{"Pacific/Honolulu"}, Journey{"Europe/London"},
                                         Journey{"Pacific/Kiritimati"}, Journey{"Pacific/Honolulu", false},
                                         Journey{"Pacific/Kiritimati", false}));

// The values index the texts in PrintTo, so both have to keep the same order.
enum class TimeService { Offline, Silent, Failing };

struct WrongClock {
    std::chrono::hours error;
    TimeService service;
};
void PrintTo(const WrongClock& clock, std::ostream* stream) {
    constexpr const char* services[] = {" h, offline", " h, silent", " h, failing"};
    *stream << clock.error.count() << services[static_cast<int>(clock.service)];
}

class WrongClockTest : public ClocksTest, public testing::WithParamInterface<WrongClock> {
protected:
    // The phone was switched off, and so knows no better than its clock.
    void LoseTheTime() {
        engine::Clock::SetDateError(GetParam().error);
        phone.device.SetOnline(GetParam().service != TimeService::Offline);
        servers.SetFault("time", GetParam().service == TimeService::Silent ? backend::Fault{.silent = true}
                                                                           : backend::Fault{.status = 503});
        Reboot();
    }
    void FindTheTime() {
        engine::Clock::SetDateError({});
        phone.device.SetOnline(true);
        servers.ClearFaults();
    }
};

TEST_P(WrongClockTest, EndsBeginsAndPaysNothingUntilTheServersHaveAnswered) {
    LoseTheTime();
    StartAgain();
    ExpectAllThere();

    phone.device.SetOnline(true);
    servers.ClearFaults();
    // A source that was out of order is asked again, in the same run.
    loop.RunFor(130);
    ArriveAtHome();
    ExpectAllThere();
    // The phone's clock is still wrong here, so this agreement can come from the servers alone.
    EXPECT_LT(std::chrono::abs(HeartManager::StandardTime() - servers.UtcNow()), 2s);

    engine::Clock::SetDateError({});
    StartAgain();
    ExpectAllThere();
}

// The errors reach past real boundaries: a day ahead would bring the next gift, 30 days ahead
// lands on 23 January, after the season's end, and the negative ones lie before the state was
// made.
INSTANTIATE_TEST_SUITE_P(
    Errors, WrongClockTest,
    testing::Values(WrongClock{-2h, TimeService::Silent}, WrongClock{24h, TimeService::Offline},
                    WrongClock{-5 * 24h, TimeService::Offline}, WrongClock{-2500 * 24h, TimeService::Failing},
                    WrongClock{30 * 24h, TimeService::Silent}, WrongClock{300 * 24h, TimeService::Offline}));

// What was promised while nobody knew the time, by the true time of its end.
TEST_P(WrongClockTest, WhatBeginsMeanwhileLastsAsLongAsPromised) {
    using platform::TimerManager;
    const platform::TimerType teamsWait = TimerTypeImpl::TeamRequestHeartCooltime.type;
    const auto startAgain = [&] {
        StartAgain();
        TimerManager::Instance().Initialize(std::make_unique<TimerDatasource>());
    };
    LoseTheTime();
    startAgain();
    HeartManager::Instance().SetMaxHeartStatus("test");
    HeartManager::Instance().UseHeart(HeartManager::Instance().MaxHeart(), "playscene");
    BoosterData::AddInfiniteBoosterTime(BoosterType::BOMB, 60);
    TimerManager::Instance().AddTimer(teamsWait, 240);
    // Taken from the true time, so the later sums do not depend on the wrong clock.
    const Moment begun = time.TrueNow();
    const auto expectEnds = [&](const char* when) {
        const Moment now = HeartManager::StandardTime(), truth = time.TrueNow();
        const auto minutesFromBegin = [&](Moment end) {
            // Time left plus true time gone gives the promised length, whichever clock "now" comes
            // from: ten minutes on, a life has 20 left, and 20 + 10 = 30.
            return std::chrono::duration<double, std::ratio<60>>(end - now + (truth - begun)).count();
        };
        // This holds while less than 30 minutes have passed since "begun"; longer waits in this
        // test would bring a life.
        EXPECT_EQ(HeartManager::Instance().GetHeart(), 0) << when;
        EXPECT_NEAR(minutesFromBegin(HeartManager::Instance().GetHeartTimer()->End()), 30, 0.1) << when;
        EXPECT_NEAR(minutesFromBegin(BoosterData::GetInfiniteBoosterTimer(BoosterType::BOMB)->End()), 60, 0.1)
            << when;
    };
    const auto expectWait = [&](const char* when) {
        const std::chrono::duration<double, std::ratio<60>> wait =
            TimerManager::Instance().GetEndTime(teamsWait) - HeartManager::StandardTime() +
            (time.TrueNow() - begun);
        EXPECT_NEAR(wait.count(), 240, 0.1) << when;
    };
    StayAway(10min);
    expectEnds("still wrong");
    startAgain();
    expectEnds("still wrong, at the next start");
    expectWait("still wrong, at the next start");

    FindTheTime();
    startAgain();
    loop.RunFor(5);
    expectEnds("right again");
    expectWait("right again");

    const auto ofLives = UserHeartDataConverter().LoadFromClientWithSetAdditionalInfo(UserData::single);
    const auto ofBoosters = UserBoosterDataConverter().LoadFromClientWithSetAdditionalInfo(UserData::single);
    // The emptied store plays the second phone. Its own unlimited time has to give way to the data
    // loaded above, and its lives are used up because expectEnds wants none.
    stored->DeleteAll();
    startAgain();
    HeartManager::Instance().AddInfiniteHeartTime(60);
    BoosterData::AddInfiniteBoosterTime(BoosterType::FIRECRACKER, 60);
    Wallet::Use(ItemId::Heart, Wallet::GetItemCount(ItemId::Heart));
    UserHeartDataConverter().SaveToClient(*ofLives);
    UserBoosterDataConverter().SaveToClient(*ofBoosters);
    expectEnds("on a second phone");
    // What that phone's own copy had is gone with it.
    EXPECT_FALSE(HeartManager::Instance().IsInfiniteHeart());
    EXPECT_FALSE(BoosterData::IsInfiniteBoosterWithTimer(BoosterType::FIRECRACKER));
}

TEST_F(ClocksTest, TimersOfAnEarlierVersionAreReadAndMendedWhereTheyCannotBeTrue) {
    const auto storedBefore = [](const char* start, const char* end, const char* more) {
        return fmt::format(R"({{"startTimeString":"{}","destTimeString":"{}"{}}})", start, end, more);
    };
    const auto teamsWait = [] {
        platform::TimerManager& timers = platform::TimerManager::Instance();
        timers.Initialize(std::make_unique<TimerDatasource>());
        return MinutesTo(timers.GetEndTime(TimerTypeImpl::TeamRequestHeartCooltime.type));
    };
    constexpr const char* byServer = R"(,"useServerTime":true,"utcOffsetMinutes":0)";
    // This timer and the next start ten days ahead of the present, which no running timer can, so
    // the full length of 30 or 45 minutes counts from now.
    StartWith("TIMER_HEART", storedBefore("2027/01/03 05:00:00", "2027/01/03 05:30:00", byServer));
    EXPECT_EQ(MinutesTo(HeartManager::Instance().GetHeartTimer()->End()), 30);
    StartWith("TIMER_INFINITE_BOMB", storedBefore("2027/01/03 05:00:00", "2027/01/03 05:45:00", byServer));
    EXPECT_EQ(MinutesTo(BoosterData::GetInfiniteBoosterTimer(BoosterType::BOMB)->End()), 45);
    // The start is local time and the end UTC: 17:00 in Auckland is 04:00 UTC, and 06:00 lies an
    // hour ahead of the present 05:00.
    StartWith("TIMER_KEY_6", storedBefore("2026/12/24 17:00:00", "2026/12/24 06:00:00", ""));
    EXPECT_EQ(teamsWait(), 60);
    // Here 18:00 in Auckland is 05:00 UTC, so the timer spans four hours, but ten days ahead. It
    // is mended to the full 240 minutes from now.
    StartWith("TIMER_KEY_6", storedBefore("2027/01/03 18:00:00", "2027/01/03 09:00:00", ""));
    EXPECT_EQ(teamsWait(), 240);
}

TEST_F(ClocksTest, AQuarterOfAnHourLastsThroughTheNightInWhichSummerTimeBegins) {
    time.SetTimeZone("Europe/Berlin");
    // Ten minutes before Berlin's clocks jump from 02:00 to 03:00. After eleven minutes the wall
    // clock has moved by 71, but 15 - 11 = 4 minutes must be left.
    StayAway(Moment(2027y / 3 / 28, 50min) - engine::Clock::UtcNow());
    HeartManager::Instance().AddInfiniteHeartTime(15);
    StayAway(11min);
    EXPECT_EQ(MinutesTo(HeartManager::Instance().GetInfiniteHeartTimer()->End()), 4);
    StartAgain();
    EXPECT_TRUE(HeartManager::Instance().IsInfiniteHeart());
}

TEST_F(ClocksTest, MidnightBringsTheNextGiftAndAPeriodsEnd) {
    StayAway(5h + 58min);  // 23:58 on a Thursday
    ExpectAllThere();
    StayAway(3min);
    ArriveAtHome();
    EXPECT_TRUE(DailyGiftManager::CanShowPopup());
    EXPECT_TRUE(Rockets().CanShowEndPopup());
}

TEST_F(ClocksTest, ASeasonStaysOverWhenAJourneyWestBringsItsLastHoursBack) {
    // 00:05 on 23 January in Auckland, just after the season's end. In Honolulu it is 01:05 on the
    // 22nd, a day that by the local calendar still belongs to the season.
    StayAway(Moment(2027y / 1 / 22, 11h + 5min) - engine::Clock::UtcNow());
    ArriveAtHome();
    ASSERT_TRUE(PremiumPassHelper::CanProcessEnd());
    PremiumPassUserData paidOut = PremiumPassHelper::LoadUserDataOnDataSync();
    paidOut.hasReservedReset = true;
    paidOut.hasPaidForNextSeason = true;
    time.SetTimeZone("Pacific/Honolulu");
    PremiumPassHelper::SaveUserDataOnDataSync(paidOut);
    stored->Save();
    StartAgain();
    EXPECT_FALSE(PremiumPassHelper::Manager().IsPlaying());
    // A day later it is the 23rd in Honolulu as well: the next season begins, with the paid track
    // already bought and the count at 0.
    StayAway(24h);
    ArriveAtHome();
    EXPECT_TRUE(PremiumPassHelper::Manager().IsPlaying() && PremiumPassHelper::IsPremiumUser());
    EXPECT_EQ(PremiumPassHelper::TotalCount(), 0);
}

TEST_F(ClocksTest, AnEventsPeriodStaysOverWhenAJourneyWestBringsItsLastHoursBack) {
    ZedoZarizManager& cake = ZedoZarizManager::Instance();
    StayAway(Moment(2027y / 1 / 2) - engine::Clock::UtcNow());
    ArriveAtHome();
    ASSERT_TRUE(cake.GetUserEventTimer());
    Rockets().ShowEndPopup();
    Rockets().SetHasEverOpened(true);
    Rockets().SetTotalCount(3);
    // 00:05 on Monday in Auckland, but 01:05 on Sunday in Honolulu, where periods that were over
    // must not open again. 24 hours later it is Monday there too and the rockets begin; four days
    // on, on Friday, the cake has begun as well.
    StayAway(Moment(2027y / 1 / 3, 11h + 5min) - engine::Clock::UtcNow());
    ASSERT_TRUE(cake.IsFinished(ProgressType::Icon));
    // Its end popup is closed here, that of the rockets there.
    cake.ResetEvent();
    time.SetTimeZone("Pacific/Honolulu");
    Rockets().ShowEndPopup();
    ArriveAtHome();
    EXPECT_FALSE(cake.GetUserEventTimer() || Rockets().GetUserEventTimer());
    StayAway(24h);
    ArriveAtHome();
    EXPECT_TRUE(Rockets().GetUserEventTimer());
    StayAway(4 * 24h);
    ArriveAtHome();
    EXPECT_TRUE(cake.GetUserEventTimer());
}

TEST_F(ClocksTest, ATimerThatAWrongClockHasSetCountsAsNone) {
    const engine::DateTime now = Rockets().Now();
    // A start 300 days off cannot belong to a running event, so the timer is ignored. Closing the
    // period then gives one that ends at the coming midnight.
    Rockets().SetUserEventTimer(now + 300 * 24h, now + 304 * 24h);
    EXPECT_FALSE(Rockets().GetUserEventTimer());
    Rockets().ShowEndPopup();
    EXPECT_EQ(Rockets().GetUserEventTimer()->DestTime(), engine::DateTime(2026y / 12 / 25));
}

}  // namespace
}  // namespace game
