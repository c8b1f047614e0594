/*
 * Checks waiting for a task with the screen locked. AwaitOnScreen locks at once, shows the loading
 * text only after a moment, and gives up with an empty result after longestScreenWait while the
 * task runs on behind. The tests let virtual time pass and look at lock, text and result.
 */
#include "ui/lock/screen_wait.h"

#include "engine/scene/drawing/text_label.h"
#include "engine/scene/touch_events.h"
#include "screens_fixture.h"

namespace ui {
namespace {

using namespace engine;

class ScreenWaitTest : public ScreensTest {
protected:
    ScreenWaitTest() { scene.Assets().templates.Create("ToastLayer", scene.Root()); }

    bool SaysThatItLoads() {
        for (const TextLabel* label : scene.Root().AllBelow<TextLabel>(Search::Active)) {
            if (label->Text() == "Loading...") return true;
        }
        return false;
    }
    // Asks for both the counted lock and something that catches the touch, as one without the
    // other would not hold the player.
    bool IsHeld() { return ScreenMultiLock::IsLock() && scene.Touches().TouchableAt({100, 200}); }

    static Task<int> AnswerAfter(double seconds) {
        co_await Delay(seconds);
        co_return 7;
    }
};

TEST_F(ScreenWaitTest, OnlyAWaitThatIsLongerThanABlinkShowsThatItLoads) {
    Task<std::optional<int>> waiting = AwaitOnScreen(AnswerAfter(3));
    EXPECT_TRUE(IsHeld());
    // The screen is locked from the start, yet at 0.3 seconds nothing is shown; by 0.8 the text is
    // there.
    loop.RunFor(0.3);
    EXPECT_FALSE(SaysThatItLoads());
    loop.RunFor(0.5);
    EXPECT_TRUE(SaysThatItLoads());
    loop.RunFor(2.5);
    EXPECT_EQ(waiting.Result(), 7);
    EXPECT_FALSE(IsHeld());
    EXPECT_FALSE(SaysThatItLoads());
}

TEST_F(ScreenWaitTest, AfterTheLongestWaitThePlayerIsFreeAndTheFlowEndsBehind) {
    std::optional<int> late;
    // The task needs 25 seconds, longer than the screen waits. The result is then empty, and the
    // answer goes to the callback instead.
    Task<std::optional<int>> waiting =
        AwaitOnScreen<int>(AnswerAfter(25), [&](const int& result) { late = result; });
    loop.RunFor(longestScreenWait - 0.5);
    EXPECT_TRUE(IsHeld());
    loop.RunFor(1);
    EXPECT_EQ(waiting.Result(), std::nullopt);
    EXPECT_FALSE(IsHeld());
    // The player is free half a second past the limit, but the task has not ended, so the callback
    // has not been called.
    EXPECT_EQ(late, std::nullopt);
    loop.RunFor(20);
    EXPECT_EQ(late, 7);
}

TEST_F(ScreenWaitTest, ALockThatMustLastOpensInTimeAndLeavesALaterOneAlone) {
    ScreenLock::Lock({.enableCurtain = true});
    // Sets a time limit for the lock above, which is then opened by hand before the limit is
    // reached.
    OpenScreenLockInTime();
    loop.RunFor(10);
    ScreenLock::Unlock();
    loop.RunFor(0.1);
    ScreenLock::Lock({.enableCurtain = true});
    // By now 20 seconds have passed since the first limit was set. It has run out, but it belonged
    // to the earlier lock and must not open this one.
    loop.RunFor(10);
    EXPECT_TRUE(ScreenLock::IsLock());
    OpenScreenLockInTime();
    // The second limit is meant for the present lock and opens it within 12.1 seconds.
    loop.RunFor(12.1);
    EXPECT_FALSE(ScreenLock::IsLock());
}

}  // namespace
}  // namespace ui
