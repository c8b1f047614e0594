#include "program/connection.h"

#include "engine/core/clock.h"
#include "engine/core/frame_loop.h"
#include "platform/http/web_request_helper.h"
#include "platform/time/server_time.h"
#include "platform/time/server_time_manager.h"
#include "support/driven_game.h"

#include <gmock/gmock.h>

namespace program {
namespace {

using namespace std::chrono_literals;
using platform::ServerTimeManager;

double HoursAheadOfDevice() {
    const engine::TimeSpan gap = ServerTimeManager::GetUtcCurrentServerTime() - engine::Clock::UtcNow();
    return std::chrono::duration<double, std::ratio<3600>>(gap).count();
}

TEST(ConnectionTest, TheGameTakesTheServersTimeOnceItIsOnline) {
    DrivenGame game({"--offline", "--device-clock", "+1d", "--server-clock", "-2h"});
    game.Wait(1);
    EXPECT_FALSE(ServerTimeManager::CanUseServerTime());
    EXPECT_NEAR(HoursAheadOfDevice(), 0, 0.01);
    EXPECT_THAT(game.Running().Servers().Requests("time"), testing::IsEmpty());
    // Those of the start: two for each fetch of remote values, and the game services' sign-in.
    const int warningsOffline = game.Look().warnings;
    EXPECT_EQ(warningsOffline, 5);

    game.Key("End");
    game.Away(600);
    game.Wait(2);
    EXPECT_TRUE(ServerTimeManager::CanUseServerTime());
    EXPECT_NEAR(HoursAheadOfDevice(), -26, 0.01);
    EXPECT_EQ(game.Look().warnings, warningsOffline);
}

TEST(ConnectionTest, AServiceFailsOnRequestAndTheGamePlaysOn) {
    DrivenGame game({"--fail", "time:status=503,retryAfter=60", "--fail", "country"});
    game.Wait(2);
    EXPECT_TRUE(platform::WebRequestHelper::GetServiceUnavailableUntilUtc());
    EXPECT_FALSE(platform::ServerTime::Instance().IsValidServerTime());
    game.Move();
}

TEST(ConnectionTest, AGameJoinsABackEndThatRunsAlone) {
    backend::Backend shared;
    const backend::LoopbackServer server(shared);
    shared.SetFault("time", {.body = "20300101000000"});

    DrivenGame game({"--backend", std::to_string(server.Port())});
    ASSERT_TRUE(game.Running().Loop().RunUntil(
        [] { return platform::ServerTime::Instance().IsValidServerTime(); }, 10));
    EXPECT_EQ(ServerTimeManager::GetUtcCurrentServerTime().Date(), 2030y / 1 / 1);
}

}  // namespace
}  // namespace program
