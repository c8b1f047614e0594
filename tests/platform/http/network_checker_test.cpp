#include "platform/http/network_checker.h"

#include "platform/http/global_network_checker.h"
#include "platform/http/service_address.h"
#include "support/platform_fixture.h"

namespace platform {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class NetworkCheckerTest : public PlatformTest {
protected:
    static constexpr CheckSchedule schedule{.maxTryCount = 5, .tryInterval = 2, .reachableInterval = 600};

    CheckRoutine::Callback Note() {
        return [this](bool isReachable) { verdicts.push_back(isReachable); };
    }
    size_t Probes() const { return servers.Requests("entry").size(); }

    std::vector<bool> verdicts;
};

TEST_F(NetworkCheckerTest, GivesUpOnADeadServerAfterFiveProbesAndTakesAnyAnswer) {
    servers.SetFault("entry", {.down = true});
    NetworkChecker::AddCheckerWithHttpHead(ServiceUrl("entry", "/unknown"), schedule, Note());
    ASSERT_TRUE(loop.RunUntil([&] { return !verdicts.empty(); }));
    EXPECT_EQ(Probes(), 5u);
    EXPECT_NEAR(loop.Time(), 8, 0.3);

    servers.ClearFaults();
    loop.RunFor(30);
    EXPECT_THAT(verdicts, ElementsAre(false, true));
    EXPECT_EQ(Probes(), 6u);

    servers.SetFault("entry", {.down = true, .times = 4});
    loop.RunFor(600);
    EXPECT_EQ(Probes(), 11u);
    EXPECT_THAT(verdicts, ElementsAre(false, true));
}

TEST_F(NetworkCheckerTest, ReportsOfflineInTheSameFrameAndProbesAsSoonAsItEnds) {
    NetworkChecker::AddCheckerWithPing(ServiceHost("entry"), schedule, Note());
    loop.RunFor(0.1);
    phone.device.SetOnline(false);
    loop.RunFrame();
    EXPECT_THAT(verdicts, ElementsAre(true, false));
    phone.device.SetOnline(true);
    loop.RunFor(0.1);
    EXPECT_THAT(verdicts, ElementsAre(true, false, true));
}

TEST_F(NetworkCheckerTest, ARemovedCheckIsSilentEvenIfItsOwnCallbackRemovedIt) {
    const int probing = NetworkChecker::AddCheckerWithHttpHead(ServiceUrl("entry"), schedule, Note());
    loop.RunFrame();
    NetworkChecker::RemoveChecker(probing);
    loop.RunFor(1);
    EXPECT_THAT(verdicts, IsEmpty());

    int key = 0;
    key = NetworkChecker::AddCheckerWithEngineDefault(schedule, [&, note = Note()](bool isReachable) {
        NetworkChecker::RemoveChecker(key);
        note(isReachable);
    });
    loop.RunFrame();
    phone.device.SetOnline(false);
    loop.RunFrame();
    EXPECT_THAT(verdicts, ElementsAre(true));
}

TEST_F(NetworkCheckerTest, TheGlobalCheckTellsLatecomersAndBeginsAnewWhenItIsReplaced) {
    const engine::Subscription early = GlobalNetworkChecker::OnNetworkStateChanged(Note());
    GlobalNetworkChecker::SetCheckerWithHttpHead(ServiceUrl("entry", "/entry"), schedule);
    EXPECT_THAT(verdicts, IsEmpty());
    loop.RunFor(0.1);
    EXPECT_TRUE(GlobalNetworkChecker::IsReachable());

    GlobalNetworkChecker::OnNetworkStateChanged(Note()).Cancel();
    GlobalNetworkChecker::SetCheckerWithEngineDefault(schedule);
    loop.RunFrame();
    EXPECT_THAT(verdicts, ElementsAre(true, true, true));
}

}  // namespace
}  // namespace platform
