/*
 * Compares the two ways to lock the screen: ScreenLock, which a single Unlock opens, and
 * ScreenMultiLock, which counts its holders. The scene is otherwise empty, so whatever touchable
 * object is found at the tested place belongs to a lock.
 */
#include "ui/lock/screen_lock.h"

#include "engine/core/resources.h"
#include "engine/motion/components.h"
#include "engine/motion/motion.h"
#include "engine/scene/components.h"
#include "engine/scene/scene.h"
#include "engine/scene/text_label.h"
#include "engine/scene/touch_events.h"
#include "engine/ui/components.h"
#include "foundation/diagnostics/singleton.h"
#include "ui/components.h"

#include <gtest/gtest.h>

namespace ui {
namespace {

using namespace engine;

class ScreenLockTest : public testing::Test {
protected:
    // Called from a member initializer, so that the component types are registered before assets
    // and scene are built.
    static SceneAssets LoadAssets() {
        RegisterSceneComponents();
        RegisterUiComponents();
        RegisterMotionComponents();
        RegisterUiFrameworkComponents();
        return SceneAssets(Resources::Root());
    }
    // Runs before the members are destroyed, so the singletons are reset while scene and loop
    // still exist.
    ~ScreenLockTest() override { foundation::Singletons::Reset(); }

    bool StopsTouches() { return scene.Touches().TouchableAt({100, 200}) != nullptr; }

    FrameLoop loop{MakeVirtualClock()};
    Motion motion{Resources::Root()};
    SceneAssets assets = LoadAssets();
    Scene scene{assets};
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
    // A count that had fallen to -1 would just come back to 0 here and leave the screen open.
    const ScreenMultiLock next;
    EXPECT_TRUE(ScreenMultiLock::IsLock());
}

TEST_F(ScreenLockTest, TheMessageComesWithTheCurtainOnly) {
    const auto message = [this] { return scene.Root().GetBelow<TextLabel>()->Text(); };
    ScreenLock::Lock({.enableCurtain = true});
    EXPECT_EQ(message(), "Loading...");
    // The second Lock replaces the look of the first, although the screen is locked already.
    ScreenLock::Lock({.message = "Hello"});
    EXPECT_EQ(message(), "");
}

}  // namespace
}  // namespace ui
