/*
 * Opens popups whose template carries a given animation and reads the panel's scale, opacity and
 * position at the start, midway, after closing and on reopening. ShowWith registers the template
 * and returns the popup at the first moment of its opening; the tests then move the frame loop on.
 * Closing with AfterClose::Keep leaves the object alive, so references taken at the start stay
 * usable.
 */
#include "engine/scene/drawing/sorting.h"
#include "engine/scene/layout_rect.h"
#include "engine/ui/image.h"
#include "screens_fixture.h"

#include <fmt/format.h>

namespace ui {
namespace {

using namespace engine;

class PopupAnimationsTest : public ScreensTest {
protected:
    SceneObject& ShowWith(std::string_view animation) {
        // The doubled braces are fmt's escapes; the single pair takes the animation's JSON.
        assets.templates.Add("Animated", fmt::format(R"({{"NotingPopup": {{}}, {}, "children": [
            {{"name": "Curtain", "Image": {{}}}}, {{"name": "Panel", "LayoutRect": {{}}}}]}})",
                                                     animation));
        PopupManager::Show("Animated");
        return PopupManager::CurrentPopup<NotingPopup>()->Object();
    }
};

TEST_F(PopupAnimationsTest, APopupThatShrankAndFadedOutOpensWholeAgain) {
    const SceneObject& popup = ShowWith(R"("ScaleAnimation": {"curtain": "Curtain", "root": "Panel",
        "inStartScale": 2, "inEaseType": "Linear", "inDuration": 0.2, "outDuration": 0.1, "outFadeRoot": true})");
    const SceneObject& panel = *popup.Find("Panel");
    const auto look = [&] {
        return std::tuple(panel.LocalScale().x, panel.Get<GroupOpacity>()->Opacity(),
                          popup.GetBelow<Image>()->Opacity());
    };
    EXPECT_EQ(look(), std::tuple(2, 1, 0));
    loop.RunFor(0.1);
    // Half of the 0.2 seconds, linear from 2 to 1, gives 1.5.
    EXPECT_NEAR(panel.LocalScale().x, 1.5, 0.01);
    Rest();
    PopupManager::Close({}, AfterClose::Keep);
    Rest();
    EXPECT_EQ(look(), std::tuple(0, 0, 0));
    Open("Animated");
    EXPECT_EQ(look(), std::tuple(1, 1, 0.75f));
}

TEST_F(PopupAnimationsTest, APopupThatSlidOutIsNotDrawnInTheMiddleAgain) {
    const SceneObject& popup =
        ShowWith(R"("DefaultAnimation": {}, "SlideAnimation": {"root": "Panel", "inDirection": "up"})");
    const LayoutRect& panel = *popup.Find("Panel")->Rect();
    EXPECT_EQ(panel.AnchoredPosition(), (Vec2{0, 1280}));
    Rest();
    EXPECT_EQ(panel.AnchoredPosition(), Vec2());

    PopupManager::Close({}, AfterClose::Keep);
    Vec2 lastDrawn;
    // Records frames drawn while the popup is active, so a panel moved back before it was hidden
    // would show as a last position of zero.
    const Subscription drawing = loop.On(FramePhase::Draw, [&] {
        if (popup.IsActive()) lastDrawn = panel.AnchoredPosition();
    });
    Rest();
    // A full width or height away, depending on whether it left sideways or vertically.
    EXPECT_THAT(lastDrawn.Length(), testing::AnyOf(720, 1280));
    EXPECT_EQ(panel.AnchoredPosition(), Vec2());
}

}  // namespace
}  // namespace ui
