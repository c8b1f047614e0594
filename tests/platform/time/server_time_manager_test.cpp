/*
 * Runs the game clock and the named timers on a simulated phone and compares them with the
 * simulated servers' time. Sleeping moves true time on, whereas setting the clock changes just
 * what the device believes. Answers arrive while the loop runs, and what the game learns lies in
 * the preferences, which outlive a restart. So a test starts the game, alters clock or network,
 * and then returns to the game or starts it again to see what it makes of the change.
 */
#include "platform/time/server_time_manager.h"

#include "engine/core/application.h"
#include "platform/http/service_address.h"
#include "platform/http/web_request_helper.h"
#include "platform/time/client_time.h"
#include "platform/time/utility/timer_manager.h"
#include "support/platform_fixture.h"

namespace platform {
namespace {

using namespace std::chrono_literals;
using NamedTimers = utility::TimerManager;

class GameClockTest : public PlatformTest {
protected:
    GameClockTest() { time.SetTimeZone("Asia/Seoul"); }

    // The old manager goes before Restart and the new one comes after it, so that no manager spans
    // two runs. The second of loop time lets an undelayed answer of the time service arrive.
    void StartGame() {
        gameClock.reset();
        Restart();
        gameClock.emplace();
        loop.RunFor(1);
    }
    static void LeaveAndReturn() {
        engine::Application::SetPaused(true);
        engine::Application::SetPaused(false);
    }
    static double MinutesLeft(const std::string& key) {
        const auto timer = NamedTimers::GetTimer(key, utility::StartTimeUpdate::Update);
        return std::chrono::duration<double, std::ratio<60>>(timer->Span()).count();
    }

    static double HoursBetween(engine::Moment a, engine::Moment b) {
        return std::chrono::duration<double, std::ratio<3600>>(a - b).count();
    }

    std::optional<ServerTimeManager> gameClock;
};

TEST_F(GameClockTest, TimersFollowTheServerOnADeviceThatIsADayAheadAndSurviveARestart) {
    StartGame();
    NamedTimers::AddTimeToTimer("LIVES", 10, TimeBase::Server);
    NamedTimers::AddTimeToTimer("LIVES", 30, TimeBase::Server);
    NamedTimers::AddTimeToTimer("OFFER", 30, TimeBase::Device);
    // The second call extends the first: 10 + 30 minutes from 21:00 end at 21:40. Seoul is nine
    // hours ahead of UTC, hence the 540.
    EXPECT_EQ(
        preferences.GetString("LIVES"),
        R"({"startTimeString":"2025/03/01 21:00:00","destTimeString":"2025/03/01 21:40:00","useServerTime":true,"utcOffsetMinutes":540})");

    time.Sleep(5min);
    time.SetUtcNow(engine::Clock::UtcNow() + 24h);
    StartGame();
    EXPECT_TRUE(ServerTimeManager::CanUseServerTime());
    // The gap is server time minus device time, so a device 24 hours ahead gives -86,400 seconds.
    // LIVES follows the server and has 40 - 5 = 35 minutes left, while OFFER follows the device
    // clock and ended with its jump.
    EXPECT_NEAR(preferences.GetFloat("GAP_TOTAL_SECONDS"), -86'400, 1);
    EXPECT_NEAR(MinutesLeft("LIVES"), 35, 0.1);
    ASSERT_TRUE(NamedTimers::GetTimer("OFFER")->IsDone());
    NamedTimers::AddTimeToTimer("OFFER", 30, TimeBase::Device);
    EXPECT_NEAR(MinutesLeft("OFFER"), 30, 0.1);

    time.Sleep(1h);
    LeaveAndReturn();
    EXPECT_TRUE(NamedTimers::GetTimer("LIVES")->IsDone());
    EXPECT_THAT(preferences.GetString("LIVES_START"), testing::StartsWith("2025/03/01 22:05"));
    EXPECT_EQ(preferences.GetString("MOST_RECENT_START_SERVER_TIME"), preferences.GetString("LIVES_START"));
}

TEST_F(GameClockTest, TheTimeGoesOnWithoutNetworkAndIsAGuessOnceThePhoneWasSwitchedOff) {
    const auto clockIsOffBy = [&] {
        return HoursBetween(ServerTime::Instance().GetServerTime(), servers.UtcNow());
    };
    StartGame();
    phone.device.SetOnline(false);
    time.SetUtcNow(time.TrueNow() + 240h);
    time.Sleep(48h);
    // No reboot lies between, so the 48 hours count exactly, without a network and with a device
    // clock that is ten days wrong.
    StartGame();
    EXPECT_TRUE(ClientTime::GetTrustedTime());
    EXPECT_NEAR(clockIsOffBy(), 0, 0.01);

    // What he sets while the game can't see it, and by how much the guess is wrong then.
    const std::pair<engine::TimeSpan, double> cases[] = {{240h, 0}, {0h, 0}, {241h, 1}, {-720h, -5}};
    // The return shows the game a clock 240 hours ahead, then 5 hours pass unseen. Left at 240h,
    // the clock has moved by those 5 hours and the guess is right. At 241h it has moved by 6, so
    // the guess is an hour ahead. At -720h it can't be used, and the guess stays at the last known
    // time, 5 hours behind.
    for (const auto& [error, expected] : cases) {
        time.SetUtcNow(time.TrueNow() + 240h);
        LeaveAndReturn();
        time.Sleep(5h);
        time.SetUtcNow(time.TrueNow() + error);
        Reboot();
        StartGame();
        EXPECT_FALSE(ClientTime::GetTrustedTime());
        EXPECT_NEAR(clockIsOffBy(), expected, 0.01);
        phone.device.SetOnline(true);
        loop.RunFor(5);
        EXPECT_TRUE(ClientTime::GetTrustedTime());
        phone.device.SetOnline(false);
    }
}

TEST_F(GameClockTest, WhatHasPassedWhileThePhoneWasOnNeverComesBack) {
    StartGame();
    phone.device.SetOnline(false);
    const engine::Moment before = servers.UtcNow();
    // He sets the date back before each start, and plays for three hours.
    for (int starts = 1; starts <= 3; ++starts) {
        time.SetUtcNow(engine::Clock::UtcNow() - 720h);
        Reboot();
        StartGame();
        // The date goes back 30 days before each start, yet the time resumes where play ended: 0,
        // 3 and 6 hours after the first moment.
        EXPECT_NEAR(HoursBetween(ServerTime::Instance().GetServerTime(), before), 3 * (starts - 1), 0.01);
        if (starts == 1) {
            // As an earlier version stored it, which knew the last answer only.
            auto record = engine::JsonValue::Parse(preferences.GetString("KNOWN_TIME"));
            // A record without this entry must still be accepted, and the next two rounds build on
            // it.
            record.Set("earliestAtBoot", nullptr);
            preferences.SetString("KNOWN_TIME", record.ToText());
            StartGame();
        }
        time.Sleep(3h);
        LeaveAndReturn();
    }
}

TEST_F(GameClockTest, AHalfHourThatBeginsByAWrongClockLastsHalfAnHour) {
    int timesPutRight = 0;
    for (const engine::TimeSpan error : {240h, 24h, -2h, -720h}) {
        phone.device.SetOnline(false);
        time.SetUtcNow(time.TrueNow() + error);
        // Offline, rebooted and with nothing stored, the game has just the wrong device clock to
        // begin the timer by. The network goes off first, or an answer could tell the true time
        // too early.
        preferences.DeleteAll();
        Reboot();
        StartGame();
        NamedTimers::AddTimeToTimer("LIVES", 10, TimeBase::Server);
        NamedTimers::AddTimeToTimer("LIVES", 20, TimeBase::Server);
        time.Sleep(5min);
        LeaveAndReturn();
        EXPECT_NEAR(MinutesLeft("LIVES"), 25, 0.1);

        // The player puts the clock right, but the phone knows no better.
        time.SetUtcNow(time.TrueNow());
        StartGame();
        EXPECT_NEAR(MinutesLeft("LIVES"), 25, 0.1);
        engine::Subscription counting = NamedTimers::OnPutRight().Add([&] { ++timesPutRight; });
        phone.device.SetOnline(true);
        loop.RunFor(5);
        // The answer moves the timer to the true time but keeps what was left of it. The tolerance
        // covers the 5 seconds of the loop.
        EXPECT_NEAR(MinutesLeft("LIVES"), 25, 0.2);
        EXPECT_THAT(preferences.GetString("LIVES"), testing::Not(testing::HasSubstr("trusted")));
        counting.Cancel();
        StartGame();
        EXPECT_NEAR(MinutesLeft("LIVES"), 25, 0.2);
    }
    EXPECT_EQ(timesPutRight, 4);
}

TEST_F(GameClockTest, AsksAgainAtEachReturnUnlessItStillWaits) {
    const auto asked = [&] {
        return std::ranges::count(servers.Requests("time"), "GET", &backend::Request::method);
    };
    StartGame();
    const auto atStart = asked();
    servers.SetFault("time", {.body = "noon", .delay = 20});
    LeaveAndReturn();
    LeaveAndReturn();
    // The first return asks, and its answer is 20 seconds away, so the second return sends
    // nothing.
    EXPECT_EQ(asked(), atStart + 1);
    loop.RunFor(21);
    EXPECT_EQ(TimesLogged("is no time"), 1);
    EXPECT_TRUE(ServerTimeManager::CanUseServerTime());

    servers.SetFault("time", {.status = 500});
    LeaveAndReturn();
    loop.RunFor(1);
    EXPECT_FALSE(ServerTimeManager::CanUseServerTime());
}

TEST_F(GameClockTest, AnAnswerThatLayUnreadInTheBackgroundIsNotTheTime) {
    // These are the steps of StartGame without its run of the loop, so the device sleeps two hours
    // before the answer can be read. Taken for the present time, it would put the gap near -7,200
    // seconds.
    gameClock.reset();
    Restart();
    gameClock.emplace();
    time.Sleep(2h);
    loop.RunFor(5);
    EXPECT_TRUE(ServerTimeManager::CanUseServerTime());
    EXPECT_NEAR(HoursBetween(ServerTime::Instance().GetServerTime(), servers.UtcNow()), 0, 0.01);
    EXPECT_NEAR(preferences.GetFloat("GAP_TOTAL_SECONDS"), 0, 2);
}

TEST_F(GameClockTest, AnyFreshAnswerTellsTheTimeWhileTheTimeServiceDoesNot) {
    const auto post = [&] {
        const auto answer = WebRequestHelper::Post(ServiceUrl("imprinta"), "", 60, std::nullopt);
        loop.RunFor(21);
        return ClientTime::GetTrustedTime();
    };
    servers.SetFault("time", {.status = 503});
    time.SetUtcNow(time.TrueNow() + 24h);
    preferences.DeleteAll();
    Reboot();
    StartGame();
    servers.SetFault("imprinta", {.delay = 20});
    // An answer that was 20 seconds under way is too old to tell the time; the undelayed one below
    // will do. The device is a day ahead, so the match can't come from its clock.
    EXPECT_FALSE(post());
    servers.SetFault("imprinta", {});
    const std::optional<engine::Moment> known = post();
    ASSERT_TRUE(known);
    EXPECT_NEAR(HoursBetween(*known, servers.UtcNow()), 0, 0.01);
}

TEST_F(GameClockTest, AnAnswerThatNeverComesDoesNotKeepTheNextReturnFromAsking) {
    servers.SetFault("time", {.silent = true});
    StartGame();
    // A return asks nothing while a request still waits, so the silent one must be given up within
    // these 31 seconds.
    loop.RunFor(31);
    servers.ClearFaults();
    LeaveAndReturn();
    loop.RunFor(1);
    EXPECT_TRUE(ServerTimeManager::CanUseServerTime());
}

TEST_F(GameClockTest, ATimerThatEndsBeyondTheCalendarCanBeReadAgain) {
    const engine::DateTime end(std::chrono::year(10'000) / 1 / 5);
    utility::TimerManager::SaveTimer("far", utility::Timer(end, TimeBase::Server));
    EXPECT_NE(utility::TimerManager::GetTimer("far"), nullptr);
}

// Broken JSON, missing fields and an unreadable date all give no timer. Three failed reads leave
// one log entry, not three.
TEST_F(GameClockTest, ADamagedTimerCountsAsAbsentAndStaysStored) {
    for (const char* text :
         {"{", "{}", R"({"startTimeString":"2025/03/01 21:00:00","destTimeString":"soon"})"}) {
        preferences.SetString("LIVES", text);
        EXPECT_FALSE(NamedTimers::GetTimer("LIVES")) << text;
        EXPECT_EQ(preferences.GetString("LIVES"), text);
    }
    EXPECT_EQ(TimesLogged("The timer LIVES can't be read"), 1);
}

TEST_F(GameClockTest, ShowsAsMuchOfACountdownAsItNeeds) {
    const std::pair<engine::TimeSpan, const char*> cases[] = {
        {25min, "25:00"}, {1h, "01:00:00"}, {53h + 3min + 9s, "2D 05:03:09"}};
    for (const auto& [span, text] : cases) {
        const utility::Timer timer(engine::Clock::Now() + span, TimeBase::Device);
        EXPECT_EQ(timer.DisplayByFormat(NamedTimers::GetHeartTimeFormat(timer.Span())), text);
    }
}

}  // namespace
}  // namespace platform
