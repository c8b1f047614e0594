#pragma once

#include "backend/backend.h"
#include "engine/core/clock.h"
#include "engine/core/frame_loop.h"
#include "engine/core/preferences.h"
#include "engine/net/network.h"

#include <optional>

#include <gmock/gmock.h>

namespace backend {

class LoopbackServer;

// A driven game's way to the back end, that of a game in a window, and that to a back end that runs alone.
enum class Link { InProcess, OwnThread, Loopback };

// A device that is online: frame loop, clocks, preferences and the back end. It is Friday, 17 May 2024,
// 14:03:09 in UTC, which is the device's zone. In-process time is virtual; on the other links it really
// passes.
class OnlineTest : public testing::Test {
protected:
    static constexpr engine::Moment start{std::chrono::year(2024) / 5 / 17,
                                          std::chrono::seconds(14 * 3600 + 3 * 60 + 9)};
    // Its host answers with the body that it was sent, or else with the query. /go?status=302&to=URL
    // redirects.
    static constexpr const char* echo = "https://echo.backend.test";

    explicit OnlineTest(Link link = Link::InProcess);
    ~OnlineTest() override;

    template <typename T>
    T Await(engine::Task<T> task, double atMostSeconds = 120) {
        loop.RunUntil([&] { return task.IsDone(); }, atMostSeconds);
        return task.Result();
    }
    // The warnings and errors on the console since the last call.
    std::string TakeComplaints();

    engine::FrameLoop loop;
    engine::VirtualTime time{start};
    engine::Preferences preferences;
    Backend servers;
    std::unique_ptr<LoopbackServer> server;
    std::unique_ptr<engine::Network> network;

private:
    std::unique_ptr<engine::Network> Connect(Link link);

    std::string complaints;
    engine::Subscription listening;
};

// Runs each of its tests in all ways: derive from it, then write ON_EACH_LINK(TheSuite).
class EachLinkTest : public OnlineTest, public testing::WithParamInterface<Link> {
protected:
    EachLinkTest() : OnlineTest(GetParam()) {}
};

void PrintTo(Link link, std::ostream* stream);

#define ON_EACH_LINK(suite)                                                                           \
    INSTANTIATE_TEST_SUITE_P(                                                                         \
        , suite,                                                                                      \
        testing::Values(backend::Link::InProcess, backend::Link::OwnThread, backend::Link::Loopback), \
        testing::PrintToStringParamName())

}  // namespace backend
