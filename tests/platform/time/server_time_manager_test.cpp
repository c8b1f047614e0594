#include "platform/time/server_time_manager.h"

#include "engine/core/application.h"
#include "platform/time/utility/timer_manager.h"
#include "support/platform_fixture.h"

namespace platform {
namespace {

using namespace std::chrono_literals;
using NamedTimers = utility::TimerManager;

class GameClockTest : public PlatformTest {
protected:
    GameClockTest() { time.SetTimeZone("Asia/Seoul"); }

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
        return std::chrono::duration<double, std::ratio<60>>(NamedTimers::GetTimer(key)->Span()).count();
    }

    std::optional<ServerTimeManager> gameClock;
};

TEST_F(GameClockTest, TimersFollowTheServerOnADeviceThatIsADayAheadAndSurviveARestart) {
    StartGame();
    NamedTimers::AddTimeToTimer("LIVES", 10, TimeBase::Server);
    NamedTimers::AddTimeToTimer("LIVES", 30, TimeBase::Server);
    NamedTimers::AddTimeToTimer("OFFER", 30, TimeBase::Device);
    EXPECT_EQ(
        preferences.GetString("LIVES"),
        R"({"startTimeString":"2025/03/01 21:00:00","destTimeString":"2025/03/01 21:40:00","useServerTime":true,"utcOffsetMinutes":540})");

    time.Sleep(5min);
    time.SetUtcNow(engine::Clock::UtcNow() + 24h);
    StartGame();
    EXPECT_TRUE(ServerTimeManager::CanUseServerTime());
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

TEST_F(GameClockTest, OfflineTimersRunOnButAClockThatIsSetBackEndsThem) {
    phone.device.SetOnline(false);
    StartGame();
    EXPECT_FALSE(ServerTimeManager::CanUseServerTime());
    NamedTimers::AddTimeToTimer("LIVES", 30, TimeBase::Server);
    NamedTimers::SetTimer("OVER", engine::Clock::Now() - 48h, TimeBase::Server);
    time.Sleep(10min);
    LeaveAndReturn();
    ServerTimeManager::CheckAbusing("LIVES");
    EXPECT_NEAR(MinutesLeft("LIVES"), 20, 0.1);

    time.SetUtcNow(engine::Clock::UtcNow() - 5min);
    LeaveAndReturn();
    StartGame();
    const auto heldByALabel = NamedTimers::GetTimer("LIVES");
    for (const char* key : {"LIVES", "OVER", "UNKNOWN"})
        ServerTimeManager::CheckAbusing(key);
    EXPECT_FALSE(NamedTimers::GetTimer("LIVES"));
    EXPECT_TRUE(NamedTimers::GetTimer("OVER"));
    EXPECT_THAT(heldByALabel->Display(), testing::StartsWith("00:24:"));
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
    EXPECT_EQ(asked(), atStart + 1);
    loop.RunFor(21);
    EXPECT_EQ(TimesLogged("is no time"), 1);
    EXPECT_TRUE(ServerTimeManager::CanUseServerTime());

    servers.SetFault("time", {.status = 500});
    LeaveAndReturn();
    loop.RunFor(1);
    EXPECT_FALSE(ServerTimeManager::CanUseServerTime());
}

TEST_F(GameClockTest, AnAnswerThatNeverComesDoesNotKeepTheNextReturnFromAsking) {
    servers.SetFault("time", {.silent = true});
    StartGame();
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
