#include "foundation/diagnostics/tallyfern_light.h"

#include "engine/core/clock.h"
#include "engine/core/frame_loop.h"
#include "engine/core/preferences.h"
#include "foundation/diagnostics/debugger.h"
#include "foundation/diagnostics/login_info.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "foundation/diagnostics/singleton.h"

#include <thread>

#include <gmock/gmock.h>
#include <httplib.h>

namespace foundation {
namespace {

using namespace std::chrono_literals;
using testing::ElementsAre;
using testing::EndsWith;
using testing::HasSubstr;

class TallyfernLightTest : public testing::Test {
protected:
    TallyfernLightTest() {
        Singletons::Reset();
        server.Get("/", [this](const httplib::Request& request, httplib::Response&) {
            const std::lock_guard lock(mutex);
            received.push_back(request.target);
        });
        server.set_keep_alive_max_count(1);
        const int port = server.bind_to_any_port("127.0.0.1");
        thread = std::thread([this] { server.listen_after_bind(); });
        // A server that is stopped before it runs would run for ever.
        while (!server.is_running())
            std::this_thread::yield();
        TallyfernLight::SetFacts({.url = "http://127.0.0.1:" + std::to_string(port) + "/",
                                  .applicationId = "com.oven.cubes",
                                  .version = "1.2.3",
                                  .platform = "Linux",
                                  .operatingSystem = "Debian 12 & more",
                                  .deviceModel = "desk",
                                  .advertisingId = "00000000-0000-0000-0000-000000000000"});
    }
    ~TallyfernLightTest() override {
        Singletons::Reset();
        server.stop();
        thread.join();
    }

    std::vector<std::string> Received(size_t atLeast) {
        loop.RunUntil(
            [&] {
                const std::lock_guard lock(mutex);
                return received.size() >= atLeast;
            },
            5);
        const std::lock_guard lock(mutex);
        return std::exchange(received, {});
    }

    engine::FrameLoop loop{engine::MakeRealClock(1000)};
    engine::VirtualTime time{engine::DateTime(2024y / 5 / 17, 14h + 3min + 9s)};
    engine::Preferences preferences;
    httplib::Server server;
    std::thread thread;
    std::mutex mutex;
    std::vector<std::string> received;
};

TEST_F(TallyfernLightTest, TellsWhoAndWhat) {
    preferences.SetString(LoginInfo::preferenceKey, LoginInfo{"player&7", "hidden"}.ToJson());
    preferences.SetString("InstallVersion", "1.0.0");
    preferences.SetString("InstallPrefix", "b");
    preferences.SetString("TOS_Agreed", "yes");
    Debugger::Critical({"play", "SplashHandler", "Start", "Fail Start"});
    const auto targets = Received(1);
    ASSERT_EQ(targets.size(), 1u);
    EXPECT_THAT(targets[0],
                testing::StartsWith("/?event=critical&logdate=2024-05-17%2014%3A03%3A09%20GMT&a=cubes&"
                                    "b=com.oven.cubes&vid=empty&v=1.2.3&dv=1.2.3&"
                                    "o=Debian%2012%20%26%20more&d=desk&iv=1.0.0b&ostrane_id=player%267&"
                                    "agreed_ad_targeting=false&agreed_tos=true&log_guid="));
    EXPECT_THAT(targets[0], EndsWith("&platform=Linux&v1=play&v2=SplashHandler&v3=Start&v4=Fail%20Start"));
    EXPECT_THAT(targets[0], testing::Not(HasSubstr("hidden")));
}

TEST_F(TallyfernLightTest, CountsWhatRepeatsWithinFiveSeconds) {
    preferences.SetString(LoginInfo::preferenceKey, LoginInfo{"player", ""}.ToJson());
    QorviLogger::Critical({"burnt"});
    time.Advance(2s);
    QorviLogger::Critical({"burnt"});
    QorviLogger::Critical({"cold"});
    EXPECT_THAT(Received(2), testing::UnorderedElementsAre(EndsWith("v1=burnt"), EndsWith("v1=cold")));
    time.Advance(4s);
    QorviLogger::Critical({"burnt"});
    EXPECT_THAT(Received(1), ElementsAre(EndsWith("v1=burnt&duplicate_count=3")));
    QorviLogger::Critical({"burnt"});
    EXPECT_THAT(Received(1), ElementsAre(EndsWith("v1=burnt")));
}

TEST_F(TallyfernLightTest, IsSilentUntilSomebodySignedIn) {
    QorviLogger::Critical({"burnt"});
    loop.RunFor(0.05);
    EXPECT_THAT(Received(0), testing::IsEmpty());
}

}  // namespace
}  // namespace foundation
