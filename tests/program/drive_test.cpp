/*
 * Drives whole games by script and checks the driver itself: that commands do what they say, that
 * wrong ones change nothing, and that equal seeds give equal games. Commands go in as lines of
 * text and come back as one text of answers, while the tests look at the clock, the frame count or
 * the page for the effect. Where a restart matters, games follow one another on the same data
 * folder, each closed before the next is opened.
 */
#include "backend/backend.h"
#include "engine/core/application.h"
#include "engine/core/clock.h"
#include "engine/core/files.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "game/board/progress/player_info.h"
#include "program/drive/script.h"
#include "support/driven_game.h"
#include "support/folders.h"
#include "ui/lock/screen_lock.h"

#include <algorithm>
#include <sstream>

#include <gmock/gmock.h>

namespace program {
namespace {

using testing::HasSubstr;

// Commands are separated by line breaks. A command that fails is answered with an error in the
// text, where the direct calls on the game, such as Press, throw.
std::string AnswersTo(DrivenGame& game, const std::string& script) {
    std::istringstream commands(script);
    std::ostringstream answers;
    FollowScript(game.Running(), commands, answers);
    return answers.str();
}

TEST(DriveTest, WinsALevelAndFindsTheNextOneAfterARestart) {
    const TemporaryFolder folder;
    const std::vector<std::string> arguments{"--data", folder.Path()};
    {
        DrivenGame game(arguments);
        game.Wait(2);
        EXPECT_EQ(game.Look().page, "PlayPage");
        game.SaveScreen("play_page");
        // The answers are dropped, so moves that come after the win may fail without harm.
        for (int move = 0; move < 30; ++move)
            AnswersTo(game, "move");
        EXPECT_TRUE(game.WaitUntil([&] { return game.Look().FindButton("Next") != nullptr; }));
        EXPECT_THAT(game.Look().popups, testing::ElementsAre("ClearPopup"));
        game.Wait(1.5);
        game.SaveScreen("first_clear");
        EXPECT_EQ(game.Look().warnings, 0);
    }
    // The first game went out of scope above, so this one knows only what was saved in the folder.
    DrivenGame game(arguments);
    game.Wait(2);
    EXPECT_EQ(game.Look().page, "MainPage");
    EXPECT_EQ(game::PlayerInfo::HighestClearedLevelIndex(), 1);
}

TEST(DriveTest, TheSameSeedGivesTheSameGame) {
    const TemporaryFolder folder;
    const auto play = [&](const char* seed) {
        DrivenGame game({"--seed", seed, "--size", "180x320"});
        // The second board is drawn by the game, not by the option.
        const std::string answers =
            AnswersTo(game, "wait 3\nkey Escape\nwait 1\npress Exit\nwait 1\npress Try again\nwait 2\nmove");
        // Every play writes to the same file, so the picture is read back before the next one
        // replaces it.
        game.Picture(folder.Path() / "board.png");
        return std::pair(answers, engine::ReadFile(folder.Path() / "board.png"));
    };
    const auto first = play("3");
    EXPECT_THAT(first.first, testing::Not(HasSubstr("error")));
    // Compared inside EXPECT_TRUE so that a failure doesn't print the bytes of two pictures.
    EXPECT_TRUE(first == play("3"));
    EXPECT_FALSE(first == play("4"));
}

TEST(DriveTest, AWrongCommandChangesNothing) {
    DrivenGame game;
    const engine::Moment start = engine::Clock::UtcNow();
    // Covers unknown words, missing, extra and impossible numbers, and places off the screen. Some
    // are right in form and fail only because of the moment, such as "move" before the game has
    // run up to a board.
    for (const char* wrong : {"jump",
                              "wait",
                              "wait -1",
                              "wait nan",
                              "wait 1 2",
                              "tap 0",
                              "tap 5000 0",
                              "drag 0 0 0 9000",
                              "drag 0 0 0 9 -1",
                              "frames 0",
                              "hang -1",
                              "key Excape",
                              "press Nothing",
                              "fault",
                              "fault nobody:silent",
                              "fault time:sleepy",
                              "clock noon",
                              "zone Atlantis",
                              "reboot now",
                              "move",
                              "picture /proc/no/a.png"}) {
        EXPECT_THAT(AnswersTo(game, wrong), testing::StartsWith(R"({"error":")")) << wrong;
    }
    // Not even a part of a wrong wait may have passed.
    EXPECT_EQ(engine::Clock::UtcNow(), start);
}

TEST(DriveTest, TheHandGoesOnWhileAFrameLasts) {
    DrivenGame game;
    const engine::Input& input = game.Running().Scene().Input();
    const auto framesIn = [&](const char* script) {
        const long before = game.Running().Loop().FrameCount();
        AnswersTo(game, script);
        return game.Running().Loop().FrameCount() - before;
    };
    // A second is 60 frames unless told otherwise, and 8 after "frames 8".
    EXPECT_EQ(framesIn("wait 1"), 60);
    EXPECT_EQ(framesIn("frames 8\nwait 1"), 8);
    // The hang makes the coming frame last half a second. Both taps fall within it, so no frame is
    // counted yet.
    EXPECT_EQ(framesIn("frames 60\nhang 0.5\ntap 0 0\ntap 0 0"), 0);
    EXPECT_FALSE(input.IsUntouched());
    const engine::Moment start = engine::Clock::UtcNow();
    // The frame of 500 ms and six of a sixtieth of a second make 7 frames and 600 ms. The 100 ms
    // beyond the wait are the time the two taps had already taken.
    EXPECT_EQ(framesIn("wait 0.5"), 7);
    EXPECT_EQ(std::chrono::round<std::chrono::milliseconds>(engine::Clock::UtcNow() - start).count(), 600);
}

TEST(DriveTest, SetsThePhonesClockAndZoneAndRestartsThePhone) {
    using namespace std::chrono_literals;
    using engine::Clock;
    const TemporaryFolder folder;
    const std::vector<std::string> arguments{"--data", folder.Path()};
    std::string boot;
    {
        DrivenGame game(arguments);
        const engine::Moment now = Clock::UtcNow();
        AnswersTo(game, "clock +2h\nzone Asia/Seoul");
        EXPECT_EQ(Clock::UtcNow(), now + 2h);
        EXPECT_EQ(now.LocalOffset(), 9h);
        // The shift counts from the phone's original clock, not from the last setting, so +0h
        // undoes the +2h.
        AnswersTo(game, "clock +0h");
        EXPECT_EQ(Clock::UtcNow(), now);
        boot = Clock::BootId();
    }
    {
        DrivenGame game(arguments);
        // Restarting the game leaves the boot id as it was; only the reboot below changes it, as
        // the third game sees.
        EXPECT_EQ(Clock::BootId(), boot);
        AnswersTo(game, "reboot");
    }
    const DrivenGame game(arguments);
    EXPECT_NE(Clock::BootId(), boot);
}

TEST(DriveTest, ChangesTheServersFaultsWhileTheGameRuns) {
    DrivenGame game;
    // Asks the servers directly, so the answer shows the fault in force without waiting for the
    // game to make a request.
    const auto answerOf = [&](const char* service) {
        return game.Servers().Handle({.service = service, .method = "GET", .path = "/"}).fault;
    };
    // The later fault for all services leaves the silence of the time service in place.
    AnswersTo(game, "fault time:silent\nfault all:delay=3");
    EXPECT_TRUE(answerOf("time").silent);
    EXPECT_EQ(answerOf("country").delay, 3);
    AnswersTo(game, "fault none");
    EXPECT_FALSE(answerOf("time").silent);
}

TEST(DriveTest, ReachesNothingBehindALock) {
    DrivenGame game;
    game.Wait(2);
    // Shows that the button can be reached without the lock, so the errors below come from the
    // lock alone.
    EXPECT_TRUE(game.Look().FindButton("Gear"));
    const ui::ScreenLock lock;
    EXPECT_TRUE(game.Look().locked);
    EXPECT_THROW(game.Press("Gear"), DriveError);
    EXPECT_THROW(game.Move(), DriveError);
}

TEST(DriveTest, GoesAwayAndCountsWarnings) {
    DrivenGame game;
    std::vector<bool> pauses;
    const auto listening = engine::Application::OnPause([&](bool paused) { pauses.push_back(paused); });
    const engine::Moment start = engine::Clock::UtcNow();
    foundation::QorviLogger::LogWarning("one");
    // The script ends at "quit": the second "away" would add another pair of pauses and 5 seconds,
    // and neither appears.
    EXPECT_THAT(AnswersTo(game, "away 3600\nquit\naway 5"), HasSubstr(R"("warnings":1)"));
    EXPECT_THAT(pauses, testing::ElementsAre(true, false));
    // Rounded down because the frames around the absence add a fraction of a second.
    EXPECT_EQ(std::chrono::floor<std::chrono::seconds>(engine::Clock::UtcNow() - start).count(), 3600);
}

TEST(DriveTest, AnswersNothingAfterTheGameHasClosedItself) {
    DrivenGame game;
    // The game closes itself in the moment of coming back, while "away" is still being carried
    // out.
    const auto returning = engine::Application::OnPause([](bool paused) {
        if (!paused) engine::Application::Quit();
    });
    const std::string answers = AnswersTo(game, "away 60\nlook\nlook");
    // Each answer is one line: "away" still gets its own, the two looks get none.
    EXPECT_EQ(std::ranges::count(answers, '\n'), 1);
}

}  // namespace
}  // namespace program
