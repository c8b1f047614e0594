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

enum class Link { InProcess, Loopback };

// A device that is online: frame loop, clocks, preferences and the back end. It is Friday, 17 May 2024,
// 14:03:09 in UTC, which is the device's zone. In-process time is virtual; over loopback it really passes.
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
    std::string complaints;
    engine::Subscription listening;
};

// Runs each of its tests both ways: derive from it, then write ON_BOTH_LINKS(TheSuite).
class BothLinksTest : public OnlineTest, public testing::WithParamInterface<Link> {
protected:
    BothLinksTest() : OnlineTest(GetParam()) {}
};

void PrintTo(Link link, std::ostream* stream);

#define ON_BOTH_LINKS(suite)                                                                              \
    INSTANTIATE_TEST_SUITE_P(, suite, testing::Values(backend::Link::InProcess, backend::Link::Loopback), \
                             testing::PrintToStringParamName())

}  // namespace backend
