#include "engine/graphics/display.h"
#include "engine/graphics/painter.h"
#include "engine/graphics/texture.h"
#include "engine/scene/layout_rect.h"
#include "engine/ui/drop_shadow.h"
#include "engine/ui/image.h"
#include "engine/ui/inverted_mask.h"
#include "engine/ui/mesh_drawer.h"
#include "scene_fixture.h"

#include <SDL.h>
#include <gmock/gmock.h>

namespace engine {
namespace {

class GraphicsTest : public SceneTest {
protected:
    GraphicsTest() { scene.SetScreen(ScreenArea(72, 128)); }

    SceneObject& AddArea(SceneObject& parent, Vec2 size) {
        SceneObject& object = parent.AddChild("Area");
        object.Add<LayoutRect>().SetSize(size);
        return object;
    }
    // The green of the pixel that shows a place in the world, on a white ground.
    int GreenAt(Vec2 world) {
        Painter painter(display.Renderer(), display.Picture());
        painter.Clear(white);
        scene.Draw(painter);
        const Vec2 pixel = scene.Screen().ToPixels(world);
        const SDL_Rect place{static_cast<int>(pixel.x), static_cast<int>(pixel.y), 1, 1};
        std::uint8_t bytes[4];
        SDL_RenderReadPixels(display.Renderer().get(), &place, SDL_PIXELFORMAT_RGBA32, bytes, 4);
        return bytes[1];
    }

    Display display = Display::InMemory(72, 128);
};

TEST_F(GraphicsTest, AShadowLiesBehindItsImageWhileItIsOn) {
    SceneObject& object = AddArea(root, {200, 200});
    object.Add<Image>().SetTint({1, 0, 0});
    auto& shadow = object.Add<DropShadow>();
    shadow.SetOffset({0, -50});
    shadow.SetColor({0.5f, 0.5f, 0.5f});
    EXPECT_EQ(GreenAt({0, 0}), 0);
    EXPECT_NEAR(GreenAt({0, -125}), 128, 2);
    shadow.SetEnabled(false);
    EXPECT_EQ(GreenAt({0, -125}), 255);
}

TEST_F(GraphicsTest, AnInvertedMaskCoversAllButItsShape) {
    SceneObject& hole = AddArea(root, {400, 400});
    auto& mask = AddArea(hole, {3000, 3000}).Add<InvertedMask>();
    mask.SetTint(black);
    mask.SetShape(MakeSprite("left half", Texture::FromAlpha(4, 1, {255, 255, 0, 0})));
    EXPECT_EQ(GreenAt({-150, 0}), 255);
    for (const Vec2 covered : {Vec2{150, 0}, {-300, 0}, {300, 0}, {-150, 300}, {-150, -300}})
        EXPECT_EQ(GreenAt(covered), 0);
    hole.Rect()->SetSize({0, 0});
    EXPECT_EQ(GreenAt({-150, 0}), 0);
}

TEST_F(GraphicsTest, AMeshIsDrawnUnlessItIsFlawed) {
    auto& drawer = root.AddChild("Mesh").Add<MeshDrawer>();
    Mesh mesh{{{0, 0}, {0, 300}, {300, 0}}, {}, {black, black, black}, {0, 1, 2}};
    drawer.SetMesh(mesh);
    EXPECT_EQ(GreenAt({50, 50}), 0);
    EXPECT_EQ(GreenAt({250, 250}), 255);
    mesh.triangles.back() = 3;
    drawer.SetMesh(mesh);
    EXPECT_EQ(GreenAt({50, 50}), 255);
    EXPECT_THAT(console, testing::ElementsAre("Scene/Mesh: the mesh has no vertex 3"));
}

}  // namespace
}  // namespace engine
