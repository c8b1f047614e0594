/*
 * Logs through the public calls and reads back the request targets that arrive at an in-process
 * server named eventlog. The fixture supplies the clock, preferences and network; a stored login
 * is needed before a log goes out. Targets are compared as URL-encoded text, so the escaping
 * counts as well as the values.
 */
#include "foundation/diagnostics/tallyfern_light.h"

#include "backend/link/in_process_network.h"
#include "engine/core/clock.h"
#include "engine/core/frame_loop.h"
#include "engine/core/preferences.h"
#include "foundation/diagnostics/debugger.h"
#include "foundation/diagnostics/login_info.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "foundation/diagnostics/singleton.h"

#include <gmock/gmock.h>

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
        TallyfernLight::SetFacts({.url = "https://eventlog.backend.test/",
                                  .applicationId = "com.oven.cubes",
                                  .version = "1.2.3",
                                  .platform = "Linux",
                                  .operatingSystem = "Debian 12 & more",
                                  .deviceModel = "desk",
                                  .advertisingId = "00000000-0000-0000-0000-000000000000"});
    }
    // Runs before the members are destroyed, so the singletons end while the clock, preferences
    // and network still exist.
    ~TallyfernLightTest() override { Singletons::Reset(); }

    // Since the last call.
    std::vector<std::string> Received() {
        std::vector<std::string> targets;
        // The index is a member and keeps its place between calls, so requests already returned
        // are not returned again.
        for (const auto requests = servers.Requests("eventlog"); seen < requests.size(); ++seen)
            targets.push_back(requests[seen].path + "?" + requests[seen].query);
        return targets;
    }

    engine::FrameLoop loop{engine::MakeVirtualClock()};
    engine::VirtualTime time{engine::Moment(2024y / 5 / 17, 14h + 3min + 9s)};
    engine::Preferences preferences;
    backend::Backend servers;
    backend::InProcessNetwork network{servers};
    size_t seen = 0;
};

TEST_F(TallyfernLightTest, TellsWhoAndWhat) {
    // The ampersand has to arrive as %26, or it would split the parameter; the second field must
    // not arrive at all.
    preferences.SetString(LoginInfo::preferenceKey, LoginInfo{"player&7", "hidden"}.ToJson());
    preferences.SetString("InstallVersion", "1.0.0");
    preferences.SetString("InstallPrefix", "b");
    preferences.SetString("TOS_Agreed", "yes");
    Debugger::Critical({"play", "SplashHandler", "Start", "Fail Start"});
    const auto targets = Received();
    ASSERT_EQ(targets.size(), 1u);
    // The prefix stops at log_guid, whose value is not fixed here. InstallVersion 1.0.0 and
    // InstallPrefix b join into iv=1.0.0b.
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
    EXPECT_THAT(Received(), testing::UnorderedElementsAre(EndsWith("v1=burnt"), EndsWith("v1=cold")));
    // Now 6 s after the first burnt but 4 s after the second, so the five seconds run from the
    // first. The next one goes out with a count of 3, itself included, and counting then starts
    // afresh.
    time.Advance(4s);
    QorviLogger::Critical({"burnt"});
    EXPECT_THAT(Received(), ElementsAre(EndsWith("v1=burnt&duplicate_count=3")));
    QorviLogger::Critical({"burnt"});
    EXPECT_THAT(Received(), ElementsAre(EndsWith("v1=burnt")));
}

TEST_F(TallyfernLightTest, IsSilentUntilSomebodySignedIn) {
    QorviLogger::Critical({"burnt"});
    // Gives a delayed request time to show up before its absence is checked.
    loop.RunFor(0.05);
    EXPECT_THAT(Received(), testing::IsEmpty());
}

TEST_F(TallyfernLightTest, DropsAnEntryThatWouldOverwriteAFixedKey) {
    preferences.SetString(LoginInfo::preferenceKey, LoginInfo{"player", ""}.ToJson());
    EXPECT_FALSE(TallyfernLight::DispatchLog("oven", {{"ostrane_id", "somebody else"}}));
    EXPECT_FALSE(TallyfernLight::DispatchLog("", {}));
    // An empty key is left out, while the rest of the log is still sent.
    EXPECT_TRUE(TallyfernLight::DispatchLog("oven", {{"", "lost"}, {"heat", "a&b"}}));
    EXPECT_THAT(Received(), ElementsAre(testing::AllOf(HasSubstr("?event=oven&"), EndsWith("&heat=a%26b"))));
    // The existing b is replaced in its place, odd has no value and drops out, c is appended, and
    // the fragment stays last.
    EXPECT_EQ(TallyfernLight::AddDict2Uri("https://log/?b=1&odd&a=2#top", {{"c", "3"}, {"b", "4"}}),
              "https://log/?b=4&a=2&c=3#top");
}

}  // namespace
}  // namespace foundation
