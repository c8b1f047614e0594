/*
 * Checks how a throttled event spaces a burst of reports, which value it passes on, and that it
 * still calls a listener that has thrown.
 */
#include "services/team/throttle_action.h"

#include "support/platform_fixture.h"

namespace services::team {
namespace {

using ThrottleActionTest = platform::PlatformTest;

TEST_F(ThrottleActionTest, ABurstEndsSoonerWithItsLastReportAndOutlivesAFailingListener) {
    ThrottleAction<int> event(1);
    std::vector<int> heard;
    const auto listening = event.AddListener([&](int value) {
        heard.push_back(value);
        // This report from within the call must not be heard: the expected list has no 0.
        event.ThrottleInvoke(0);
        throw std::runtime_error("a bad listener");
    });
    // With game time standing still, the calls must follow unscaled time.
    loop.SetTimeScale(0);
    const auto secondsUntilCall = [&] {
        const double start = loop.UnscaledTime();
        // Gives up after 2 seconds, so the last use below also shows that nothing follows the 4.
        for (const size_t before = heard.size(); heard.size() == before && loop.UnscaledTime() < start + 2;)
            loop.RunFrame();
        return loop.UnscaledTime() - start;
    };

    event.ThrottleInvoke(1);
    EXPECT_NEAR(secondsUntilCall(), 1, 0.03);
    for (const int value : {2, 3, 4})
        event.ThrottleInvoke(value);
    EXPECT_NEAR(secondsUntilCall(), 0.64, 0.03);
    secondsUntilCall();
    EXPECT_THAT(heard, testing::ElementsAre(1, 4));
}

}  // namespace
}  // namespace services::team
