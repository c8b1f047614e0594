/*
 * Checks that page transitions cover the screen while the page is swapped, and that a scene switch
 * reports progress, finishes once and fails without harm to the old scene. For pages, a shared
 * helper samples the overlay in each drawn frame and sorts the samples by the page then current;
 * each transition supplies its own measure of cover. For scenes, a listener records what the
 * switcher tells it.
 */
#include "engine/core/tasks/waits.h"
#include "engine/scene/layout_rect.h"
#include "engine/scene/scene_loader.h"
#include "engine/scene/touch_events.h"
#include "engine/ui/image.h"
#include "screens_fixture.h"
#include "ui/lock/screen_lock.h"
#include "ui/transition/fade_transition.h"
#include "ui/transition/scene_switcher.h"
#include "ui/transition/spotlight_transition.h"

#include <algorithm>

namespace ui {
namespace {

using namespace engine;

class TransitionsTest : public ScreensTest {
protected:
    // Changes the page; `cover` says of each frame how much of the screen the overlay hides.
    void ExpectHiddenSwitch(std::shared_ptr<IPageTransition> transition, const std::string& overlayName,
                            const std::function<float(const SceneObject&)>& cover) {
        // Home is set without a transition, so that only the change to Play runs the one under
        // test. The overlay is looked up right after Change, which must therefore have created it.
        PageManager::ChangeImmediate("Home");
        PageManager::SetTransition(std::move(transition));
        PageManager::Change("Play");
        const SceneObject& overlay = *scene.Root().Find(overlayName);
        std::vector<float> overHome, overPlay;
        // The callback holds references to the overlay and both vectors, so the subscription is
        // declared after them and ends before the vectors do.
        const Subscription drawing = loop.On(FramePhase::Draw, [&] {
            auto& frames = PageManager::CurrentPage()->GetName() == "Home" ? overHome : overPlay;
            frames.push_back(overlay.IsActive() ? cover(overlay) : 0);
        });
        Rest();
        // At 0.05 s a frame, ten frames put the swap at about 0.5 s, half of the 1 given to the
        // transitions. As an ASSERT it also keeps back() from being called on an empty vector.
        ASSERT_NEAR(overHome.size(), 10, 1);
        EXPECT_TRUE(std::ranges::is_sorted(overHome));
        EXPECT_EQ(overHome.back(), 1);
        // The overlay may already have begun to open in the first frame over Play, so slightly
        // less than full cover is accepted.
        EXPECT_GT(overPlay.front(), 0.85f);
        EXPECT_TRUE(std::ranges::is_sorted(overPlay, std::greater()));
        EXPECT_FALSE(overlay.IsActive());
        ExpectOrder();
    }
};

TEST_F(TransitionsTest, AFadeHidesTheSwitchAndNothingBefore) {
    const auto fade = std::make_shared<FadeTransition>(1);
    fade->SetFadeColor({1, 0, 0});
    EXPECT_FALSE(scene.Root().GetBelow<Image>(Search::Active));
    ExpectHiddenSwitch(fade, "[FadeTransition]", [](const SceneObject& overlay) {
        // The alpha is the cover: 0.5 counts as half hidden. The colour is compared with its alpha
        // set to 1, so it must be red at every stage of the fade.
        const Color color = overlay.GetBelow<Image>()->Tint();
        EXPECT_EQ(color.WithAlpha(1), (Color{1, 0, 0}));
        return color.a;
    });
}

TEST_F(TransitionsTest, ASpotlightHidesTheSwitch) {
    ExpectHiddenSwitch(
        std::make_shared<SpotlightTransition>(1), "[SpotlightTransition]", [](const SceneObject& overlay) {
            // The narrower the mask, the more is hidden: a quarter of the screen's diagonal gives
            // 0.75 and a closed mask 1. A mask wider than the diagonal would give a negative
            // value, which becomes 0.
            return std::max(0.0f, 1 - overlay.Find("Mask")->Rect()->Size().x / designSize.Length());
        });
}

struct NotingSceneListener final : IChangeScene {
    void OnChangeSceneUpdate(float progress) override { shown.push_back(progress); }
    void OnChangeSceneComplete() override { ++completions; }

    std::vector<float> shown;
    int completions = 0;
};

class SceneSwitcherTest : public ScreensTest {
protected:
    SceneSwitcherTest() {
        assets.templates.Add("Old", "{}");
        // The image fills the new scene, so a touch in the middle would reach it if nothing lay
        // above.
        assets.templates.Add("New", R"({"LayoutRect": {"fill": 0}, "Image": {}})");
        loader.Load("Old");
    }

    SceneLoader& loader = scene.Loader();
    const std::shared_ptr<NotingSceneListener> listener = std::make_shared<NotingSceneListener>();
};

TEST_F(SceneSwitcherTest, ShowsItsProgressOutlivesItsCallerAndStaysUnderALock) {
    const ScreenLock lock;
    // The routine belongs to an object of the old scene, which the switch removes, yet the
    // listener must still hear of the completion.
    loader.Active()->Add<Component>().StartRoutine(SceneSwitcher::Change("New", listener));
    loop.RunFor(1.9);
    EXPECT_FALSE(loader.Find("New"));
    loop.RunFor(0.6);
    EXPECT_TRUE(std::ranges::is_sorted(listener->shown));
    EXPECT_EQ(listener->shown.back(), 1);
    EXPECT_EQ(listener->completions, 1);
    EXPECT_EQ(loader.Active()->Name(), "New");
    EXPECT_FALSE(loader.Find("Old"));
    // The lock is still held here, so the indicator and not the new scene's image must take the
    // touch.
    EXPECT_TRUE(scene.Touches().TouchableAt({})->Object().GetAbove<IndicatorWithMessage>());
}

TEST_F(SceneSwitcherTest, AnUnknownSceneFailsAndLeavesTheOldOne) {
    Task<> change = SceneSwitcher::Change("Nowhere", listener);
    // The result is read only once the task is done; reading it then throws the failure.
    ASSERT_TRUE(loop.RunUntil([&] { return change.IsDone(); }));
    EXPECT_THROW(change.Result(), std::runtime_error);
    EXPECT_EQ(loader.Active()->Name(), "Old");
    EXPECT_EQ(listener->completions, 0);
}

}  // namespace
}  // namespace ui
