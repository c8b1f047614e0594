/*
 * Checks how the game gets its time and its answers under different connections: offline and then
 * online, with failing services, with servers in its own process, and with a back end that runs
 * apart from it. A valid server time is the usual sign that the servers were reached.
 */
#include "program/connection.h"

#include "backend/link/loopback_server.h"
#include "engine/core/clock.h"
#include "engine/core/frame_loop.h"
#include "platform/http/web_request_helper.h"
#include "platform/time/server_time.h"
#include "platform/time/server_time_manager.h"
#include "support/driven_game.h"
#include "support/folders.h"

#include <gmock/gmock.h>
#include <netinet/in.h>

namespace program {
namespace {

using namespace std::chrono_literals;
using platform::ServerTimeManager;

// Falls to 0 while the server time is only the device's own clock. The ratio makes the unit an
// hour, with fractions.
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
    // Coming back after ten minutes away, now online, the game fetches the time it could not get
    // before.
    game.Away(600);
    game.Wait(2);
    EXPECT_TRUE(ServerTimeManager::CanUseServerTime());
    // The server is 2 hours behind and the device 24 ahead, which makes -26.
    EXPECT_NEAR(HoursAheadOfDevice(), -26, 0.01);
    EXPECT_EQ(game.Look().warnings, warningsOffline);
}

TEST(ConnectionTest, AServiceFailsOnRequestAndTheGamePlaysOn) {
    // Only the time service names a moment to retry, and that is enough to mark the services as
    // unavailable for a while.
    DrivenGame game({"--fail", "time:status=503,retryAfter=60", "--fail", "country"});
    game.Wait(2);
    EXPECT_TRUE(platform::WebRequestHelper::GetServiceUnavailableUntilUtc());
    EXPECT_FALSE(platform::ServerTime::Instance().IsValidServerTime());
    game.Move();
}

// Of this process, at which others could knock.
std::vector<int> OpenPorts() {
    std::vector<int> ports;
    // Lists every open descriptor of the process by its number; those that aren't sockets drop out
    // because getsockname fails on them.
    for (const auto& entry : std::filesystem::directory_iterator("/proc/self/fd")) {
        const int file = std::stoi(entry.path().filename());
        sockaddr_in own{}, peer{};
        socklen_t size = sizeof own, peerSize = sizeof peer;
        const bool isNamed = getsockname(file, reinterpret_cast<sockaddr*>(&own), &size) == 0;
        const bool isConnected = getpeername(file, reinterpret_cast<sockaddr*>(&peer), &peerSize) == 0;
        // Family and port lie at the same place in IPv4 and IPv6 addresses, so the smaller
        // structure serves for both.
        const bool isInternet = own.sin_family == AF_INET || own.sin_family == AF_INET6;
        // A bound port without a peer is one that waits for others. Connected sockets are the
        // process's own calls and don't count.
        if (isNamed && isInternet && own.sin_port != 0 && !isConnected) ports.push_back(ntohs(own.sin_port));
    }
    return ports;
}

TEST(ConnectionTest, AGameInAWindowReachesItsServersAndLetsNobodyElseIn) {
    const TemporaryFolder folder;
    Program game(Options{.dataFolder = folder.Path()});
    game.OpenGame(game::StartRoad::Direct);
    EXPECT_TRUE(
        game.Loop().RunUntil([] { return platform::ServerTime::Instance().IsValidServerTime(); }, 10));
    // The time has already arrived, so the servers were reached without an open port.
    EXPECT_THAT(OpenPorts(), testing::IsEmpty());

    // The counterpart: with a door opened on purpose, the same function finds its port, on two
    // sockets. The empty list above therefore means something.
    const backend::LoopbackServer door(game.Servers());
    EXPECT_THAT(OpenPorts(), testing::ElementsAre(door.Port(), door.Port()));
}

TEST(ConnectionTest, AGameJoinsABackEndThatRunsAlone) {
    backend::Backend shared;
    const backend::LoopbackServer server(shared);
    // A date that only this back end gives, so seeing it in the game proves which servers were
    // asked.
    shared.SetFault("time", {.body = "20300101000000"});

    DrivenGame game({"--backend", std::to_string(server.Port())});
    ASSERT_TRUE(game.Running().Loop().RunUntil(
        [] { return platform::ServerTime::Instance().IsValidServerTime(); }, 10));
    EXPECT_EQ(ServerTimeManager::GetUtcCurrentServerTime().ToUtc().Date(), 2030y / 1 / 1);
}

}  // namespace
}  // namespace program
