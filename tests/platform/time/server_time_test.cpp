/*
 * Checks the server clock against simulated time sources: each source must yield the servers'
 * time, bad answers must end in Invalid, and a change of source must discard the fetch under way.
 * The loop carries the fetches, and the fixture collects the state changes in order, so that a
 * test can assert the whole sequence. The conversion between dates and timestamps is tested at the
 * end without any server.
 */
#include "platform/time/server_time.h"

#include "backend/services/time_services.h"
#include "platform/http/service_address.h"
#include "platform/time/client_time.h"
#include "platform/time/date_time_extension.h"
#include "support/online_test.h"

namespace platform {
namespace {

using namespace std::chrono_literals;
using enum ServerTimeState;

double SecondsOf(engine::TimeSpan span) {
    return std::chrono::duration<double>(span).count();
}

using TimeSourceTest = backend::EachLinkTest;
ON_EACH_LINK(TimeSourceTest);

TEST_P(TimeSourceTest, EachSourceGivesTheServersTime) {
    ServerTime& clock = ServerTime::Instance();
    const std::function<void()> switches[] = {
        [] {},
        [&] { clock.SwitchToGoogle(); },
        [&] { clock.SwitchToFirebaseAPI("https://db.example", "test"); },
        [&] { clock.SwitchToVostrel(); },
    };
    for (const auto& switchSource : switches) {
        // The servers jump a day before each switch, so a clock still running on the former
        // source's time would be 24 hours off and miss the 2-second limit.
        servers.SetUtcNow(servers.UtcNow() + 24h);
        switchSource();
        EXPECT_TRUE(loop.RunUntil(
            [&] { return std::abs(SecondsOf(clock.GetServerTime() - servers.UtcNow())) < 2; }, 5));
        EXPECT_EQ(clock.State(), Valid);
    }
    EXPECT_EQ(servers.Requests("timefunction").back().query,
              "dbUrl=https://db.example&bundleId=" + ServerTime::GetBundleId() + "&dbName=test");
}

class ServerTimeTest : public backend::OnlineTest {
protected:
    std::vector<ServerTimeState> states;
    // Declared after the vector, so it is destroyed first and no callback can reach a dead vector.
    engine::Subscription watching =
        ServerTime::OnServerTimeStateChanged([this](ServerTimeState state) { states.push_back(state); });
};

TEST_F(ServerTimeTest, RunsThroughSleepAndIgnoresTheDevicesClockEvenBeforeAFetch) {
    ServerTime& clock = ServerTime::Instance();
    time.SetUtcNow(start - 24h);
    time.Sleep(1h);
    engine::Moment now;
    // The call reports that no fetch has succeeded, yet fills in a time counted on from the start:
    // the hour slept is in it, the 24 hours set back are not.
    EXPECT_FALSE(clock.TryGetServerTime(now));
    EXPECT_EQ(now, start + 1h);
}

TEST_F(ServerTimeTest, AsksAgainWhenTheDeviceSleptOverTheAnswer) {
    ServerTime& clock = ServerTime::Instance();
    ASSERT_TRUE(loop.RunUntil([&] { return clock.State() == Receiving; }));
    // The answer is still on its way here. Used unchanged after the sleep, it would leave the
    // clock about 3,600 seconds behind.
    time.Sleep(1h);
    ASSERT_TRUE(loop.RunUntil([&] { return clock.State() == Valid; }));
    EXPECT_NEAR(SecondsOf(clock.GetServerTime() - servers.UtcNow()), 0, 1.1);
}

TEST_F(ServerTimeTest, TriesFourTimesWhateverIsWrongWithTheAnswer) {
    const std::string url = ServiceUrl("timefunction", "/getTime");
    const struct {
        const char* service;
        std::string body;
    } cases[] = {
        {"time", "20240517140309\n"},
        {"time", "20241317140309"},
        {"ntp", std::string(48, '\0')},
        {"ntp", "short"},
        {"timefunction", "<html>"},
        {"timefunction", R"({"diff":5})"},
        {"timefunction", R"({"now":9223372036854775807})"},
    };
    ServerTime& clock = ServerTime::Instance();
    for (const auto& [service, body] : cases) {
        servers.SetFault(service, {.body = body});
        if (service == std::string("time")) clock.SwitchToVostrel();
        if (service == std::string("ntp")) clock.SwitchToGoogle();
        if (service == std::string("timefunction")) clock.SwitchToCustomAPI(url);
        loop.RunFor(10);
        // The clock has not been valid yet, so each of the four tries shows as Receiving and not
        // as Updating. The exchange empties the list for the next case.
        EXPECT_THAT(std::exchange(states, {}),
                    testing::ElementsAre(Receiving, Receiving, Receiving, Receiving, Invalid))
            << body;
    }
}

TEST_F(ServerTimeTest, StaysValidWhileItUpdatesAndDropsTheFetchOfAFormerSource) {
    ServerTime& clock = ServerTime::Instance();
    loop.RunFor(1);
    // This answer arrives during the 5 seconds after the switch to Google. If it were accepted,
    // the clock would fall back to 1970; it must be dropped without a log entry.
    servers.SetFault("timefunction", {.body = R"({"now":0})", .delay = 2});
    clock.SwitchToFirebaseAPI("db", std::nullopt);
    loop.RunFor(1);
    EXPECT_TRUE(clock.IsValidServerTime());
    clock.SwitchToGoogle();
    loop.RunFor(5);
    EXPECT_THAT(states, testing::ElementsAre(Receiving, Valid, Updating, Updating, Valid));
    EXPECT_NEAR(SecondsOf(clock.GetServerTime() - servers.UtcNow()), 0, 0.1);
    EXPECT_EQ(TakeComplaints(), "");
}

TEST_F(ServerTimeTest, OnlyACheaterJumps) {
    servers.Get<backend::TimeFunctionService>().SetJump(1h);
    ServerTime& clock = ServerTime::Instance();
    clock.SwitchToFirebaseAPI("db", std::nullopt);
    ClientTime::SetJumpSec(60);
    loop.RunFor(1);
    const engine::Moment honest = clock.GetClientTime();
    EXPECT_NEAR(SecondsOf(honest - servers.UtcNow()), 0, 0.1);
    clock.SetIsCheater(true);
    // The service's jump of 3,600 seconds and the client's 60 make 3,660. Ignore leaves out the
    // service's part, and before the flag was set neither counted.
    EXPECT_NEAR(SecondsOf(ClientTime::GetClientTime() - honest), 3660, 0.01);
    EXPECT_EQ(ClientTime::GetClientTime(ServerJump::Ignore), honest + 60s);
}

TEST(DateTimeExtensionTest, CutsTowardsTheEpochAndKeepsNever) {
    const engine::DateTime epoch(1970y / 1 / 1);
    // -1.5 milliseconds become -1, where rounding down would give -2. The zero date stands for
    // never and must come back as zero.
    EXPECT_EQ(DateTimeExtension::ToTimestamp(epoch - 1500us), -1);
    EXPECT_EQ(DateTimeExtension::ToDateTime(86'400'000), epoch + 24h);
    EXPECT_TRUE(DateTimeExtension::ToDateTime(DateTimeExtension::ToTimestamp({})).IsZero());
}

}  // namespace
}  // namespace platform
