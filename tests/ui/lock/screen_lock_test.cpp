/*
 * Checks the two ways of locking the screen against touches. ScreenLock is a plain switch that one
 * Unlock opens, while ScreenMultiLock counts its holders and opens with the last; the two do not
 * affect each other. The tests look at both the lock's own state and whether a touch would meet a
 * cover.
 */
#include "ui/lock/screen_lock.h"

#include "engine/scene/drawing/text_label.h"
#include "engine/scene/scene_loader.h"
#include "engine/scene/touch_events.h"
#include "foundation/diagnostics/debugger.h"
#include "screens_fixture.h"

namespace ui {
namespace {

using namespace engine;

class ScreenLockTest : public ScreensTest {
protected:
    // Nothing else in these scenes takes a touch at this point, so whatever is found there is the
    // cover.
    bool StopsTouches() { return scene.Touches().TouchableAt({100, 200}) != nullptr; }
};

TEST_F(ScreenLockTest, OneUnlockOpensTheScreenHoweverOftenItWasLocked) {
    ScreenLock::Lock();
    ScreenLock::Lock({.enableCurtain = true});
    EXPECT_TRUE(ScreenLock::IsLock());
    EXPECT_TRUE(StopsTouches());
    ScreenLock::Unlock();
    EXPECT_FALSE(ScreenLock::IsLock());
    EXPECT_FALSE(StopsTouches());
}

TEST_F(ScreenLockTest, CountedLocksOpenTheScreenWithTheLastOne) {
    {
        const ScreenMultiLock outer;
        { const ScreenMultiLock inner({.enableCurtain = true}); }
        EXPECT_TRUE(ScreenMultiLock::IsLock());
        EXPECT_TRUE(StopsTouches());
        ScreenLock::Lock();
        ScreenLock::Unlock();
        EXPECT_TRUE(StopsTouches()) << "the two locks open each other";
    }
    EXPECT_FALSE(StopsTouches());
    // One too many is reported, and the next pair works as always.
    ScreenMultiLock::Unlock();
    // Had the extra Unlock taken the count below zero, this lock would only bring it back to zero
    // and the screen would stay open.
    const ScreenMultiLock next;
    EXPECT_TRUE(ScreenMultiLock::IsLock());
}

TEST_F(ScreenLockTest, TheMessageComesWithTheCurtainOnly) {
    // Looks the label up anew at each call, since a later Lock may change the cover.
    const auto message = [this] { return scene.Root().GetBelow<TextLabel>()->Text(); };
    ScreenLock::Lock({.enableCurtain = true});
    EXPECT_EQ(message(), "Loading...");
    // This lock has no curtain, so its text is not shown, and the one from the curtain before it
    // is cleared.
    ScreenLock::Lock({.message = "Hello"});
    EXPECT_EQ(message(), "");
}

TEST_F(ScreenLockTest, ALockCoversTheSceneThatIsLoadedAfterIt) {
    // The high sortingOrder would draw this scene above an ordinary cover.
    assets.templates.Add("Next", R"({"template": "BasePopup", "Canvas": {"sortingOrder": 100000}})");
    scene.Loader().Load("Next");
    const ScreenLock lock;
    // This load happens while the lock is held. The cover has to survive the change of scenes and
    // stay on top of the new one.
    scene.Loader().Load("Next");
    EXPECT_TRUE(scene.Touches().TouchableAt({})->Object().GetAbove<IndicatorWithMessage>());
}

TEST_F(ScreenLockTest, TheLockHoldsThoughItsCoverIsDamaged) {
    // Replaces the cover's template with an empty object; the lock must count all the same.
    assets.templates.Add("IndicatorWithMessage", "{}");
    const ScreenMultiLock lock;
    EXPECT_TRUE(ScreenMultiLock::IsLock());
}

TEST_F(ScreenLockTest, TheLogNamesWhoHasLocked) {
    foundation::Debugger::SetEnableLocalLog(true);
    foundation::Debugger::SetCurrentLogLevel(foundation::LogLevel::Verbose);
    // Changing the page takes a ScreenLock itself, so the test needs none of its own.
    PageManager::Change("Home");
    using testing::HasSubstr;
    EXPECT_THAT(console, testing::Contains(testing::AllOf(HasSubstr("@@ ScreenLock Called! @@\n >> "),
                                                          HasSubstr("\n >> ScreenLock.ScreenLock\n"))));
}

}  // namespace
}  // namespace ui
