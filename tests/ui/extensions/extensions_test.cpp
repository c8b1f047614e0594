/*
 * Checks helpers that trim textures, search the object tree for cameras, and read or set names,
 * bounds, sorting orders and canvas positions. The object tests share the chain A, B, C, each the
 * child of the one before, and add just the components they need. Several first call a helper with
 * something missing, to see its fallback or its message.
 */
#include "engine/graphics/texture.h"
#include "engine/scene/drawing/sorting.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/layout_rect.h"
#include "scene_fixture.h"
#include "ui/extensions/pixel_image_extension.h"
#include "ui/extensions/scene_extensions.h"
#include "ui/extensions/ui_convert_utils.h"

#include <gmock/gmock.h>

namespace ui {
namespace {

using namespace engine;
using testing::HasSubstr;

class ExtensionsTest : public SceneTest {
protected:
    SceneObject& a = root.AddChild("A");
    SceneObject& b = a.AddChild("B");
    SceneObject& c = b.AddChild("C");
};

TEST_F(ExtensionsTest, TrimmingKeepsEveryVisiblePixel) {
    // Trim keeps the smallest box around the non-zero alphas. In the first case these are 1, 2 and
    // 3, in two rows and two columns, and the zero inside the box stays: {1, 2, 0, 3}. A picture
    // without any visible pixel shrinks to 0 x 0.
    const struct {
        std::vector<std::uint8_t> alpha;
        int width, height;
        std::vector<std::uint8_t> kept;
    } cases[]{{{0, 0, 0, 0, 1, 2, 0, 0, 3}, 2, 2, {1, 2, 0, 3}},
              {{0, 0, 0, 0, 5, 0, 0, 0, 0}, 1, 1, {5}},
              {{0, 0, 0, 0, 0, 0, 0, 0, 0}, 0, 0, {}}};
    for (const auto& [alpha, width, height, kept] : cases) {
        auto image = Texture::FromAlpha(3, 3, alpha);
        PixelImageExtension::Trim(image);
        EXPECT_EQ(image->Width(), width);
        EXPECT_EQ(image->Pixels(), Texture::FromAlpha(width, height, kept)->Pixels());
    }
}

TEST_F(ExtensionsTest, ACameraIsLookedForBelowTheNearestHandlerThatHasOne) {
    struct Handler : Component, IHandlerBase {
        void DoDataExchange() override {}
    };
    struct Camera : Component {};
    Camera& outer = a.AddChild("Outer").Add<Camera>();
    Camera& inner = b.AddChild("Inner").Add<Camera>();
    // Cameras exist, but no object above C carries a handler yet, so there is nowhere to search.
    EXPECT_EQ(SceneObjectExtension::FindCameraForObject<Camera>(c), nullptr);
    a.Add<Handler>();
    b.Add<Handler>();
    EXPECT_EQ(SceneObjectExtension::FindCameraForObject<Camera>(c), &inner);
    inner.Object().SetActive(false);
    // With the inner camera switched off, B's handler has none to offer and the search climbs to
    // A. Inner lies below A as well and must be passed over again.
    EXPECT_EQ(SceneObjectExtension::FindCameraForObject<Camera>(c), &outer);
}

TEST_F(ExtensionsTest, NamesBoundsAndSortsObjects) {
    // The root itself is left out of the path.
    EXPECT_EQ(SceneNodeExtension::GetFullName(c), "A/B/C");
    b.SetLocalScale(2);
    c.Add<LayoutRect>().SetPivot({0, 0});
    // The rect is 100 x 100 by default, doubled by the scale of its parent B. The pivot {0, 0}
    // puts its corner at the origin.
    EXPECT_EQ(LayoutRectExtension::GetBounds(*c.Rect()), (Rect{0, 0, 200, 200}));

    // C has no text yet, so the call only logs; the same call works once a TextLabel is there.
    WorldTextExtension::SetSortingOrder(c, 7);
    EXPECT_THAT(console, testing::ElementsAre(HasSubstr("not found")));
    c.Add<TextLabel>();
    WorldTextExtension::SetSortingOrder(c, 7);
    EXPECT_EQ(WorldTextExtension::GetSortingOrder(c), 7);
}

TEST_F(ExtensionsTest, APlaceOnACanvasIsScaledByTheHighestCanvas) {
    a.Add<LayoutRect>().SetSize({720, 2560});
    a.Add<Canvas>();
    c.Add<LayoutRect>();
    c.SetLocalPosition({20, 0});
    // The canvas passed in is C's, but the scale of one half comes from A: (100 - 20) * 0.5 = 40
    // and 60 * 0.5 = 30, with z dropped. Without a canvas the point comes back unchanged.
    EXPECT_EQ(UIConvertUtils::ConvertToUIPosition({100, 60, 5}, &c.Add<Canvas>()), Vec3(40, 30, 0));
    EXPECT_EQ(UIConvertUtils::ConvertToUIPosition({100, 60, 5}, nullptr), Vec3(100, 60, 5));
    EXPECT_THAT(console, testing::ElementsAre(HasSubstr("ConvertToUIPosition: canvas is null")));
}

}  // namespace
}  // namespace ui
