/*
 * Puts screens of various sizes and insets before an ExtensibleSafeArea and compares the anchors
 * of its frame, which are fractions of the screen. AnchorsOn sets the screen and runs a frame, in
 * which the area adapts. Extensions added to the same object change the result.
 */
#include "engine/core/application.h"
#include "engine/device/desktop/desktop_phone.h"
#include "engine/scene/layout_rect.h"
#include "scene_fixture.h"
#include "ui/safe_area/safe_area_extensions.h"

#include <gmock/gmock.h>

namespace ui {
namespace {

using namespace engine;

class ExtensibleSafeAreaTest : public SceneTest {
protected:
    // The editor flag would otherwise reach the next test.
    ~ExtensibleSafeAreaTest() override { Application::SetEditor(false); }

    // Left, bottom, right, top.
    std::vector<float> AnchorsOn(const ScreenArea& screen) {
        scene.SetScreen(screen);
        loop.RunFrame();
        return {rect.AnchorMin().x, rect.AnchorMin().y, rect.AnchorMax().x, rect.AnchorMax().y};
    }
    static auto Are(std::vector<float> anchors) {
        return testing::Pointwise(testing::FloatNear(0.0001f), anchors);
    }

    // The insets are 100 of 2340 pixels or 0.0427, hence the anchors 0.0427 and 0.9573 below.
    const ScreenArea notched{1080, 2340, {0, 100, 0, 100}};
    SceneObject& frame = root.AddChild("Frame");
    LayoutRect& rect = frame.Add<LayoutRect>();
    ExtensibleSafeArea& area = frame.Add<ExtensibleSafeArea>();
};

TEST_F(ExtensibleSafeAreaTest, FollowsTheScreenAndNarrowsAWideOne) {
    frame.Add<PortraitSafeArea>();
    EXPECT_THAT(AnchorsOn(notched), Are({0, 0.0427f, 1, 0.9573f}));
    EXPECT_THAT(AnchorsOn({1080, 2340}), Are({0, 0, 1, 1}));
    EXPECT_THAT(AnchorsOn({1536, 2048}), Are({0, 0, 1, 1}));
    // The width is held to 3/4 of the height: 1152 of 2048 pixels, which leaves 448 or 0.21875 on
    // either side. 1536 by 2048 is exactly at that limit.
    EXPECT_THAT(AnchorsOn({2048, 1536}), Are({0.21875f, 0, 0.78125f, 1}));
    EXPECT_FALSE(area.NeedUpdate());
}

TEST_F(ExtensibleSafeAreaTest, OffsetsHoldOnlyForANotchOnIos) {
    auto& offsets = frame.Add<IosNotchOffsetSafeAreaExtension>();
    offsets.bottomRatioOffset = -0.02f;
    offsets.topRatioOffset = 0.01f;
    EXPECT_THAT(AnchorsOn(notched), Are({0, 0.0427f, 1, 0.9573f}));
    const DesktopPhone phone({.platform = RuntimePlatform::IPhone});
    EXPECT_THAT(AnchorsOn({1080, 2340}), Are({0, 0, 1, 1}));
    // 0.0427 - 0.02 and 0.9573 + 0.01: a negative offset at the bottom enlarges the area.
    EXPECT_THAT(AnchorsOn(notched), Are({0, 0.0227f, 1, 0.9673f}));
}

TEST_F(ExtensibleSafeAreaTest, PretendsOnlyForTesters) {
    auto& offsets = frame.Add<IosNotchOffsetSafeAreaExtension>();
    offsets.topRatioOffset = 0.01f;
    area.fakeNotch = offsets.fakeDevice = true;
    EXPECT_THAT(AnchorsOn({720, 1280}), Are({0, 0, 1, 1}));
    Application::SetEditor(true);
    // The pretended notch takes 0.05 at both ends, and the top offset turns 0.95 into 0.96.
    EXPECT_THAT(AnchorsOn({720, 1600}), Are({0, 0.05f, 1, 0.96f}));
}

}  // namespace
}  // namespace ui
