#include "engine/scene/layout_rect.h"

#include "scene_fixture.h"

namespace engine {
namespace {

class LayoutRectTest : public SceneTest {
protected:
    LayoutRect& AddRect(SceneObject& parent, const char* name) {
        return parent.AddChild(name).Add<LayoutRect>();
    }
};

TEST_F(LayoutRectTest, FollowsItsParentsSize) {
    LayoutRect& panel = AddRect(root, "Panel");
    panel.SetSize({400, 200});
    LayoutRect& close = AddRect(panel.Object(), "Close");
    close.SetSize({50, 50});
    close.SetAnchors({1, 1});
    close.SetAnchoredPosition({-10, -10});
    LayoutRect& back = AddRect(panel.Object(), "Back");
    back.Fill({10, 20, 30, 40});
    EXPECT_EQ(close.Object().LocalPosition(), Vec3(190, 90));
    EXPECT_EQ(back.Size(), (Vec2{360, 140}));
    EXPECT_EQ(back.WorldArea(), (Rect{-190, -60, 360, 140}));

    panel.SetSize({500, 300});
    EXPECT_EQ(close.Object().LocalPosition(), Vec3(240, 140));
    EXPECT_EQ(close.Size(), (Vec2{50, 50}));
    EXPECT_EQ(back.WorldArea(), (Rect{-240, -110, 460, 240}));
}

TEST_F(LayoutRectTest, APositionSetOnTheObjectMovesTheAnchoredOne) {
    LayoutRect& bar = AddRect(root, "Bar");
    bar.SetAnchors({0.5f, 1});
    bar.Object().SetLocalPosition({0, 0});
    EXPECT_EQ(bar.AnchoredPosition(), (Vec2{0, -640}));
    scene.SetScreen(ScreenArea(720, 1560));
    EXPECT_EQ(bar.Object().LocalPosition(), Vec3(0, 140));
}

TEST_F(LayoutRectTest, TheScreenShowsAtLeastTheDesignSize) {
    const struct {
        int width, height;
        Rect world;
    } cases[]{
        {720, 1280, {-360, -640, 720, 1280}},
        {1080, 2340, {-360, -780, 720, 1560}},
        {1536, 2048, {-480, -640, 960, 1280}},
    };
    for (const auto& expected : cases) {
        const ScreenArea screen(expected.width, expected.height);
        EXPECT_EQ(screen.World(), expected.world);
        const Vec2 corner = screen.ToPixels({expected.world.x, expected.world.Top()});
        EXPECT_NEAR(corner.x, 0, 0.01);
        EXPECT_NEAR(corner.y, 0, 0.01);
    }
    const ScreenArea notched(1080, 2340, {0, 90, 0, 60});
    EXPECT_EQ(notched.Safe(), (Rect{-360, -740, 720, 1460}));
}

}  // namespace
}  // namespace engine
