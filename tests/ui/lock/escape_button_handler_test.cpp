/*
 * Checks which listener hears the back key. The handler keeps a stack of listeners and passes a
 * press to the top one, unless a lock holds it back or a gate postpones it. The fixture puts two
 * counters on the stack, and the tests press, remove or destroy and then read the counts, names or
 * console.
 */
#include "engine/core/scope_guards.h"
#include "engine/scene/tap_gate.h"
#include "foundation/diagnostics/debugger.h"
#include "screens_fixture.h"
#include "ui/lock/screen_lock.h"

namespace ui {
namespace {

using testing::Contains;
using testing::HasSubstr;

struct KeyCounter : engine::Component, IEscapeDetailListener {
    void OnEscape() override {
        ++count;
        // Destroys its own object in the middle of the call, as a popup that closes on the back
        // key would.
        if (closes) Object().Destroy();
    }
    std::string EscapeListenerName() const override { return Object().Name(); }
    int count = 0;
    bool closes = false;
};

class BackKeyTest : public ScreensTest {
protected:
    BackKeyTest() {
        handler.PushListener(&upper);
        // Inserted at 0, below the listener that was pushed first, so upper stays on top.
        handler.Insert(0, &lower);
    }

    EscapeButtonHandler& handler = EscapeButtonHandler::Instance();
    KeyCounter& lower = scene.Root().AddChild("Lower").Add<KeyCounter>();
    KeyCounter& upper = scene.Root().AddChild("Upper").Add<KeyCounter>();
};

TEST_F(BackKeyTest, OnlyTheTopListenerHearsItAndOnlyWhileNothingIsLocked) {
    // The lock passed in is a temporary that lives until the end of the whole call, so the press
    // happens while it is held, and the next line starts unlocked.
    const auto pressUnder = [this](const auto&) { PressBack(); };
    pressUnder(EscapeLock());
    pressUnder(ScreenLock());
    pressUnder(ScreenMultiLock());
    // A frame shows that the presses were dropped and not merely delayed.
    loop.RunFrame();
    EXPECT_EQ(upper.count, 0);
    PressBack();
    handler.PopListener();
    PressBack();
    EXPECT_EQ(upper.count, 1);
    EXPECT_EQ(lower.count, 1);
}

TEST_F(BackKeyTest, APressThatWasHeldBackIsDoneAlsoIfItClosesItsListener) {
    engine::TapGate::Deed held;
    // The keeper refers to the local held and would outlive the test, so it is taken out again,
    // also when a check fails early.
    const engine::ScopeExit opened([] { engine::TapGate::SetKeeper({}); });
    engine::TapGate::SetKeeper([&held](engine::TapGate::Deed deed) { held = std::move(deed); });
    upper.closes = true;
    PressBack();
    // The press was kept and not done. Doing it now reaches the listener, which destroys itself; a
    // second try finds nobody and says so.
    EXPECT_TRUE(held());
    EXPECT_FALSE(held()) << "it is gone by now";
}

TEST_F(BackKeyTest, MistakesAreReportedAndChangeNothing) {
    // With two listeners, 3 is out of range for inserting, as are 2 and -1 for removing, and the
    // stack stays as it was.
    handler.Insert(3, &lower);
    handler.Remove(2);
    handler.Remove(-1);
    upper.Object().Destroy();
    loop.RunFrame();
    PressBack();
    // The destroyed listener keeps its place as null. The press stops at it and does not fall
    // through to the lower one.
    EXPECT_THAT(handler.GetListenerNames(), testing::ElementsAre("Lower", "null"));
    EXPECT_EQ(lower.count, 0);
    EXPECT_THAT(console, Contains(HasSubstr("i:3,_listener_count:_2")));
    EXPECT_THAT(console, Contains(HasSubstr("EscapeListener가_null입니다")));
}

TEST_F(BackKeyTest, ItsLogShowsTheStackAfterEachChange) {
    foundation::Debugger::SetEnableLocalLog(true);
    foundation::Debugger::SetCurrentLogLevel(foundation::LogLevel::Verbose);
    handler.SetEnableLog(true);
    handler.Remove(0);
    // The log names the removed listener and then what remains on the stack.
    EXPECT_THAT(console, Contains(HasSubstr("EscapeButtonHandler >> Remove 0 : Lower, Current: (Upper)")));
}

}  // namespace
}  // namespace ui
