/*
 * Checks the helpers that work on pixels and colours, the objects that build plane and round
 * meshes, and the fader that veils the screen. The mesh tests change the fields of an object, run
 * a frame through Built and compare the mesh that the drawer then shows.
 */
#include "engine/graphics/texture.h"
#include "engine/scene/drawing/draw_order.h"
#include "engine/scene/touch_events.h"
#include "engine/ui/mesh_drawer.h"
#include "scene_fixture.h"
#include "ui/drawing/gui_scene_fader.h"
#include "ui/drawing/plane_objects.h"
#include "ui/drawing/qj_tool.h"

#include <gmock/gmock.h>

namespace ui {
namespace {

using namespace engine;
using testing::ElementsAre;

class DrawingToolsTest : public SceneTest {
protected:
    // The red of each pixel, row by row from the top.
    static std::vector<int> RedsOf(const Texture& texture) {
        std::vector<int> reds;
        const auto pixels = texture.Pixels();
        // A pixel takes four bytes and red is the first.
        for (size_t i = 0; i < pixels.size(); i += 4)
            reds.push_back(pixels[i]);
        return reds;
    }
    const Mesh& Built() {
        loop.RunFrame();
        return object.Get<MeshDrawer>()->Shown();
    }

    SceneObject& object = root.AddChild("Object");
};

TEST_F(DrawingToolsTest, MergesTexturesInReadingOrderAndLeavesTheRestTransparent) {
    const auto target = QJTool::CreateDummyTexture(5, 3, white);
    const Texture across(2, 1, {1, 0, 0, 9, 2, 0, 0, 9}), down(1, 2, {3, 0, 0, 9, 4, 0, 0, 9});
    const Texture* const textures[]{&across, &down, &across};
    QJTool::MergeTextures(target.get(), textures, 2, 2);
    // In whole numbers a cell is 5 / 2 = 2 wide and 3 / 2 = 1 high. The second texture is fitted
    // into its cell and gives 4, 4; the third begins the next row. The top row and the last column
    // belong to no cell.
    const std::vector merged{0, 0, 0, 0, 0, /**/ 1, 2, 4, 4, 0, /**/ 1, 2, 0, 0, 0};
    EXPECT_EQ(RedsOf(*target), merged);
    EXPECT_EQ(target->Pixels().back(), 0);

    // One column and two rows make two cells, too few for three textures. Zero and negative
    // columns are turned down with the same message.
    for (const int columns : {1, 0, -1}) {
        console.clear();
        QJTool::MergeTextures(target.get(), textures, columns, 2);
        EXPECT_THAT(console, testing::Contains(testing::HasSubstr("3 textures don't fit")));
    }
    QJTool::MergeTextures(nullptr, textures, 2, 2);
    EXPECT_EQ(QJTool::CreateDummyTexture(0, 4, white), nullptr);

    QJTool::ConvertToNonTransparent(target.get());
    EXPECT_EQ(RedsOf(*target), merged);
    EXPECT_EQ(target->Pixels().back(), 255);
}

TEST_F(DrawingToolsTest, AColourAsANumberBeginsWithItsAlpha) {
    // The number has alpha in its highest byte, while Color32 lists it last.
    EXPECT_EQ(QJTool::UIntToColor(0xff336699), (Color32{0x33, 0x66, 0x99, 0xff}));
    EXPECT_EQ(QJTool::ColorToUInt({0x12, 0x34, 0x56, 0xf8}), 0xf8123456);
}

TEST_F(DrawingToolsTest, APlaneTakesColoursOnlyForAllFourCorners) {
    auto& plane = object.Add<PlaneMeshObject>();
    plane.scale = {2, 3, 1};
    plane.colors = {white, white};
    // The scale is half the size: 2 and 3 span 4 by 6 around the middle. Two colours for four
    // corners are left out of the mesh.
    EXPECT_THAT(Built().vertices, ElementsAre(Vec2{-2, -3}, Vec2{-2, 3}, Vec2{2, -3}, Vec2{2, 3}));
    EXPECT_THAT(Built().uvs, ElementsAre(Vec2{0, 0}, Vec2{0, 1}, Vec2{1, 0}, Vec2{1, 1}));
    EXPECT_TRUE(Built().colors.empty());
    plane.colors.resize(4);
    plane.SetColor(black);
    EXPECT_THAT(Built().colors, ElementsAre(black, black, black, black));
}

TEST_F(DrawingToolsTest, ASpotIsADiscOrARingOrNothing) {
    auto& spot = object.Add<PlaneRoundSpotObject>();
    spot.divideCount = 4;
    // Four points on the rim and the centre as number 4, with one triangle for each step and the
    // last one closing at 0.
    EXPECT_THAT(Built().triangles, ElementsAre(4, 0, 1, 4, 1, 2, 4, 2, 3, 4, 3, 0));
    EXPECT_LT((Built().vertices[1] - Vec2{0.7071f, -0.7071f}).Length(), 0.001f);

    spot.divideCount = 3;
    spot.innerRadius = 0.5f;
    spot.SetColor(white);
    // Five colours still fit the disc of four points; the ring shows after the next call.
    EXPECT_THAT(Built().colors, ElementsAre(black, black, black, black, white));
    spot.SetColorOuterBlur(black);
    // Three steps have two vertices and two triangles each, and the last step leads back to 0 and
    // 1.
    EXPECT_THAT(Built().triangles, ElementsAre(0, 1, 3, 0, 3, 2, 2, 3, 5, 2, 5, 4, 4, 5, 1, 4, 1, 0));
    EXPECT_THAT(Built().colors, ElementsAre(black, transparent, black, transparent, black, transparent));

    spot.divideCount = 0;
    spot.BuildMesh();
    EXPECT_TRUE(Built().vertices.empty());
    EXPECT_THAT(console, testing::IsEmpty());
}

TEST_F(DrawingToolsTest, TheFaderVeilsEverythingButLetsTouchesPass) {
    auto& fader = object.Add<GUISceneFader>();
    loop.RunFrame();
    // The last item in the order is drawn on top of all others.
    const Drawable& veil = *scene.BuildDrawOrder().Items().back().drawable;
    EXPECT_EQ(veil.Opacity(), 0.3f);
    EXPECT_TRUE(veil.Bounds().Contains({360, 640}));
    EXPECT_EQ(scene.Touches().TouchableAt({}), nullptr);

    fader.FadeOut(0, 1);
    EXPECT_EQ(veil.Opacity(), 0.3f);
    fader.FadeOut(0.4f, 0.7f);
    loop.RunFrame();
    // The fade without duration changed nothing, so this one begins at 0.3, and 0.5 is halfway to
    // 0.7.
    EXPECT_NEAR(veil.Opacity(), 0.5f, 0.001f);
    loop.RunFor(1);
    EXPECT_EQ(veil.Opacity(), 0.7f);
    fader.FadeIn(0.25f);
    loop.RunFor(1);
    EXPECT_EQ(veil.Opacity(), 0);
}

}  // namespace
}  // namespace ui
