/*
 * Checks what the platform keeps about runs: the times of installing and playing, returns from the
 * background, the frame rate and echoed touches. The tests prepare preferences or handlers, start
 * the platform and then move the clock, the loop or the phone's screens. Returns are counted
 * through OnEnterFromApplicationPause(), which must tell a player who really left from one who
 * merely saw a screen of the system.
 */
#include "platform/core/platform_context.h"

#include "engine/core/application.h"
#include "platform/core/platform.h"
#include "platform/device/native_interface.h"
#include "platform/profile/profile.h"
#include "support/platform_fixture.h"

namespace platform {
namespace {

using namespace std::chrono_literals;

class PlatformContextTest : public PlatformTest {
protected:
    // Leaves the game for a second and comes back, which counts as one real return.
    void VisitBackground() {
        phone.ToggleBackground();
        loop.RunFor(1);
        phone.ToggleBackground();
    }
};

TEST_F(PlatformContextTest, OnlyTheRunBeforeTheFirstPauseOrQuitIsTheFirst) {
    StartPlatform();
    time.Advance(1h);
    engine::Application::Quit();
    // Quitting stores the time, but this run remains the first until the next start.
    EXPECT_TRUE(PlatformContext::Instance()->IsFirstRun());
    Restart();
    time.Advance(1h);
    StartPlatform();
    EXPECT_FALSE(PlatformContext::Instance()->IsFirstRun());
    EXPECT_EQ(PlatformContext::Instance()->InstalledUtc().ToUtc().TimeOfDay(), 12h);
    // Installed at 12:00, quit at 13:00 and started again at 14:00: the time last played is that
    // of the quit, not of the new start.
    EXPECT_EQ(PlatformContext::Instance()->LastPlayedUtc().ToUtc().TimeOfDay(), 13h);
}

TEST_F(PlatformContextTest, TimesOfOlderVersionsAreRewrittenOrReplaced) {
    preferences.SetString("lastPlayed", "05/17/2024 14:03:09");
    preferences.SetString("installed", "some day");
    StartPlatform();
    EXPECT_EQ(preferences.GetString("lastPlayed"), "2024-05-17 14:03:09");
    // A text that cannot be read as a time gives way to the time of this start, while the readable
    // one above keeps its value in the new format.
    EXPECT_EQ(preferences.GetString("installed"), "2025-03-01 12:00:00");
    EXPECT_TRUE(PlatformContext::IsCompletedMigration());
}

TEST_F(PlatformContextTest, ComingBackFromAScreenOfTheSystemIsNoReturnButTheNextRealOneIs) {
    StartPlatform();
    int returns = 0;
    const auto counting = Platform::OnEnterFromApplicationPause().Add([&] { ++returns; });
    // Each entry opens a screen and lists the presses that close it. The link "Terms" leads out of
    // the alert, so it takes a way back before "OK" can be pressed.
    const std::pair<std::function<void()>, std::vector<std::string>> visits[] = {
        {[] { Platform::SystemAlert("Title", "Message", "OK", "", nullptr); }, {"OK"}},
        {[] {
             NativeInterface::ShowAlertWithLinks("Title", "Message", "OK", {"Terms"}, {"https://a.b"},
                                                 nullptr);
         },
         {"Terms", "Back to the game", "OK"}},
        {[] { NativeInterface::ShowAlertWithNumberInput("Title", "Message", "OK", nullptr); }, {"1", "OK"}},
        {[] { NativeInterface::ShowDateOfBirthPicker("Title", "Message", "OK", nullptr); }, {"OK"}},
        {[] { NativeInterface::ShowShare("Title", "Message"); }, {"Mail"}},
        {[] { NativeInterface::SelectAlbum(1, 1, "me.png", nullptr); }, {"Cancel"}},
        {[] { NativeInterface::OpenURL("https://a.b"); }, {"Back to the game"}},
        {[] { NativeInterface::OpenReviewPage("a.b"); }, {"Back to the game"}}};
    for (const auto& [open, presses] : visits) {
        returns = 0;
        open();
        // at(0) throws if no screen was opened, so a visit that shows nothing cannot pass
        // unnoticed.
        SCOPED_TRACE(phone.screens.Names().at(0));
        for (const std::string& name : presses)
            EXPECT_TRUE(phone.screens.Press(name));
        EXPECT_EQ(returns, 0);
        // Ignoring the screen's return must not use up the next real one, so a true visit follows
        // each screen.
        VisitBackground();
        EXPECT_EQ(returns, 1);
    }
}

TEST_F(PlatformContextTest, AnAlertThatAReturnOpensIsNoSecondReturn) {
    StartPlatform();
    int returns = 0;
    const auto alerting = Platform::OnEnterFromApplicationPause().Add([&] {
        // The condition keeps a wrongly counted second return from opening yet another alert.
        if (++returns == 1) Platform::SystemAlert("Title", "Message", "OK", "", nullptr);
    });
    VisitBackground();
    EXPECT_TRUE(phone.screens.Press("OK"));
    EXPECT_EQ(returns, 1);
}

TEST_F(PlatformContextTest, SamplesTheFrameRateAndEchoesTheTouchesOfMarkedPlayers) {
    // The marks are read from the preferences, so they are set before the start.
    preferences.SetInt("Profile.userLv", Profile::ECHO_INPUT | Profile::LOG_LOCAL);
    StartPlatform();
    // Stands until the first sample has been taken, and 2.1 seconds are enough for one.
    EXPECT_EQ(Profile::FPS(), 1e9f);
    scene.Input().TouchDown(1, {0, 0});
    scene.Input().TouchUp(1, {0, 0});
    loop.RunFor(2.1);
    EXPECT_EQ(Profile::FPS(), 60);
    // The touch at {0, 0} of the scene is echoed in other coordinates, as (360,640).
    EXPECT_EQ(TimesLogged("EI] Began (360,640)"), 1);
}

}  // namespace
}  // namespace platform
