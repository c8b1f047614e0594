/*
 * Drives a framed button with one simulated finger and checks how its shadow and tint follow. The
 * fixture nests an icon picture in a frame picture and puts the button on the frame. Each test
 * then moves the finger, runs frames and reads the offsets or shades. State carries over from step
 * to step within a test, so the order of the calls matters.
 */
#include "engine/scene/layout_rect.h"
#include "engine/ui/drop_shadow.h"
#include "engine/ui/image.h"
#include "scene_fixture.h"
#include "ui/effects/button_graphics.h"
#include "ui/effects/selectable_effect_shadow.h"

namespace ui {
namespace {

using namespace engine;

class PressEffectsTest : public SceneTest {
protected:
    // The body runs after the members below it are built, so the button already exists here.
    PressEffectsTest() {
        button.SetColors({.pressed = {0.5f, 0.5f, 0.5f}, .multiplier = 2, .fadeDuration = 0.4f});
    }

    static Image& AddPicture(SceneObject& parent) {
        SceneObject& object = parent.AddChild("Picture");
        object.Add<LayoutRect>();
        return object.Add<Image>();
    }
    // The step picks TouchDown, TouchMove or TouchUp. The finger is always number 1, so successive
    // calls continue the same touch.
    void Finger(void (Input::*step)(int, Vec2), Vec2 place, int frames) {
        (scene.Input().*step)(1, place);
        for (int i = 0; i < frames; ++i)
            loop.RunFrame();
    }

    Image& frame = AddPicture(root);
    Image& icon = AddPicture(frame.Object());
    ButtonGraphics& button = frame.Object().Add<ButtonGraphics>();
};

TEST_F(PressEffectsTest, ShadowsSinkWhileTheButtonIsHeldAndUnderTheFinger) {
    auto &shadow = frame.Object().Add<DropShadow>(), &fixed = icon.Object().Add<DropShadow>();
    shadow.SetOffset({4, -8});
    // The icon's shadow is the control: the effect is added to the frame alone, so this offset
    // must stay {-2, -2}.
    fixed.SetOffset({-2, -2});
    frame.Object().Add<SelectableEffectShadow>();

    Finger(&Input::TouchDown, {0, 0}, 2);
    EXPECT_NEAR(shadow.Offset().y, -4, 0.01f);
    // Let out from half way, it sweeps the whole way in half the time.
    Finger(&Input::TouchMove, {300, 0}, 1);
    // The frame in which the finger leaves still shows the half way offset of -4; the two frames
    // after it bring back -8.
    EXPECT_NEAR(shadow.Offset().y, -4, 0.01f);
    Finger(&Input::TouchMove, {310, 0}, 2);
    EXPECT_EQ(shadow.Offset(), (Vec2{4, -8}));
    Finger(&Input::TouchMove, {0, 0}, 5);
    EXPECT_EQ(shadow.Offset(), Vec2());
    EXPECT_EQ(fixed.Offset(), (Vec2{-2, -2}));

    // Switched off under the finger, it comes back at rest, and a finger that only passes moves nothing.
    frame.Object().SetActive(false);
    Finger(&Input::TouchUp, {0, 0}, 1);
    frame.Object().SetActive(true);
    // This touch begins outside the button and then slides over it, so the button was never
    // pressed.
    Finger(&Input::TouchDown, {300, 0}, 1);
    Finger(&Input::TouchMove, {0, 0}, 5);
    EXPECT_EQ(shadow.Offset(), (Vec2{4, -8}));
}

TEST_F(PressEffectsTest, TheTintReachesWhatWasBelowTheButtonAtFirst) {
    // Added after the constructor set up the button but before any frame has run, so the set of
    // tinted pictures is already fixed by then.
    const Image& late = AddPicture(frame.Object());
    Finger(&Input::TouchDown, {0, 0}, 5);
    EXPECT_EQ(frame.Shade(), button.Colors().pressed);
    EXPECT_EQ(icon.Shade(), button.Colors().pressed);
    EXPECT_EQ(late.Shade(), white);
    Finger(&Input::TouchUp, {0, 0}, 5);

    // With sprites swapped instead of tinted, the same press leaves the icon white. The release
    // above gives the earlier tint time to fade first.
    button.SetTransitionMode(Transition::SpriteSwap);
    Finger(&Input::TouchDown, {0, 0}, 5);
    EXPECT_EQ(icon.Shade(), white);
}

}  // namespace
}  // namespace ui
