/*
 * Tests of the player's profile: user level, versions, install time, session figures and country.
 * Values are set through Profile's static methods or through the phone's facts, and Restart then
 * shows which of them come back from the preferences. Restart drops the singletons, so a figure
 * that still reads the same afterwards was stored and not merely remembered.
 */
#include "platform/profile/profile.h"

#include "engine/core/console.h"
#include "platform/core/platform.h"
#include "support/platform_fixture.h"

namespace platform {
namespace {

using namespace std::chrono_literals;

using ProfileTest = PlatformTest;

struct VersionWatcher final : engine::Component, IMessageReceiver {
    void OnMessage(std::string_view name, const std::any& parameter) override {
        const auto [old, current] = std::any_cast<std::array<std::string, 2>>(parameter);
        heard += std::string(name) + " " + old + " " + current;
    }

    std::string heard;
};

TEST_F(ProfileTest, TheUserLevelLosesItsTestBitsAndSwitchesTheLog) {
    // The bits 0x0F000000 are taken out, and a level with nothing positive left becomes 1024:
    // 0x6F804C00 keeps 0x60804C00, while 0x0F000000 ends as 1024.
    const std::pair<int, int> cases[] = {{0, 1024}, {-5, 1024}, {0x0F000000, 1024}, {0x6F804C00, 0x60804C00}};
    for (const auto& [given, kept] : cases) {
        Profile::SetUserLv(given);
        EXPECT_EQ(Profile::UserLv(), kept);
        EXPECT_EQ(engine::Console::IsEnabled(), kept != 1024);
    }
    Restart();
    StartPlatform();
    EXPECT_EQ(Profile::ToString(),
              "SU(True) LL(True) LR(False) EC(False) AT(False) DA(False) EI(True) IW(True) FQ(3)");
}

TEST_F(ProfileTest, AnUpdateIsAnnouncedInItsFirstRunAndFreezesTheInstallPrefix) {
    // Plays one whole run. Restart destroys the scene's objects, so each run needs a new watcher,
    // placed two levels below the root to show that the message reaches nested objects. The prefix
    // is set anew in each run, yet the one from 1.0.0 must stay.
    const auto startAs = [&](const char* version) {
        Restart();
        phone.device.facts.version = version;
        const auto& watcher = scene.Root().AddChild("Page").AddChild("Part").Add<VersionWatcher>();
        StartPlatform();
        Profile::SetPrefix(std::string("set ") + version);
        EXPECT_EQ(Profile::InstallVersion(), "1.0.0");
        EXPECT_EQ(Profile::InstallPrefix(), "set 1.0.0");
        EXPECT_EQ(Profile::IsVersionChanged(), !watcher.heard.empty());
        return watcher.heard;
    };
    EXPECT_EQ(startAs("1.0.0"), "");
    EXPECT_EQ(startAs("1.1.0"), "OnAppVersionChanged 1.0.0 1.1.0");
    EXPECT_EQ(startAs("1.1.0"), "");
}

TEST_F(ProfileTest, TheInstallTimeIsTheSameInEveryRunAndZone) {
    time.SetTimeZone("Asia/Seoul");
    time.SetUtcNow(engine::Moment(2024y / 1 / 2, 3h + 4min + 5s));
    // 21 hours make a full day here because calendar days count: 12:04 in Seoul on 2 January
    // becomes 09:04 on the 3rd.
    for (int day = 0; day < 2; ++day) {
        EXPECT_EQ(Profile::InstallTimeStr(), "2024-01-02+03%3a04%3a05+GMT");
        EXPECT_EQ(Profile::DaysAfterInstall(), day);
        Restart();
        time.Advance(21h);
    }
    preferences.SetString("InstallTime", "long ago");
    EXPECT_EQ(Profile::DaysAfterInstall(), 0);
    EXPECT_EQ(TimesLogged("Profile.InstallTime parse Error : long ago"), 1);
}

TEST_F(ProfileTest, DailyFiguresCountEachSecondOnceAndBeginAnewAtMidnight) {
    loop.RunFor(2);
    EXPECT_NEAR(Profile::DailySessionTime(), 2, 0.05);
    Profile::SetDailySessionCount(Profile::DailySessionCount() + 1);
    // The total is written back before the session's start moves. The 2 stored seconds and the 1
    // that follows make 3; with the old start the first two would count twice.
    Profile::SetAccumSessionTime(Profile::AccumSessionTime());
    Profile::UpdateSessionStartTime();
    loop.RunFor(1);
    EXPECT_NEAR(Profile::DailySessionTime(), 3, 0.05);
    EXPECT_NEAR(Profile::DailySessionTime(), 3, 0.05);
    EXPECT_EQ(Profile::DailySessionCount(), 1);
    time.Advance(12h);
    EXPECT_NEAR(Profile::DailySessionTime(), 1, 0.05);
    EXPECT_EQ(Profile::DailySessionCount(), 0);
    EXPECT_NEAR(Profile::AccumSessionTime(), 3, 0.05);
}

TEST_F(ProfileTest, ABadCountryReplyDoesNotKeepLaterLookUpsAway) {
    servers.SetFault("country", {.body = "<html>"});
    StartPlatform();
    const auto second = Profile::GetUserCountry();
    loop.RunFor(1);
    EXPECT_EQ(Profile::UserCountry(), "ZZ");

    servers.ClearFaults();
    // The look-up made offline reaches no server, so the two requests at the end are one with the
    // bad reply and one online.
    for (const bool isOnline : {false, true}) {
        phone.device.SetOnline(isOnline);
        const auto later = Profile::GetUserCountry();
        loop.RunFor(1);
    }
    EXPECT_EQ(Profile::UserCountry(), "US");
    EXPECT_EQ(servers.Requests("country").size(), 2u);
}

}  // namespace
}  // namespace platform
