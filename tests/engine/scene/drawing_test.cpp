#include "engine/graphics/display.h"
#include "engine/graphics/painter.h"
#include "engine/graphics/texture.h"
#include "engine/scene/drawing/clip_area.h"
#include "engine/scene/drawing/draw_order.h"
#include "engine/scene/drawing/sorting.h"
#include "engine/scene/drawing/sprite_drawer.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/layout_rect.h"
#include "scene_fixture.h"

#include <SDL.h>
#include <gmock/gmock.h>

namespace engine {
namespace {

using testing::ElementsAre;

class DrawingTest : public SceneTest {
protected:
    SpriteDrawer& AddSprite(SceneObject& parent, const char* name, const char* layer = "Default",
                            int order = 0, float z = 0) {
        SceneObject& object = parent.AddChild(name);
        object.SetLocalPosition({0, 0, z});
        auto& drawer = object.Add<SpriteDrawer>();
        drawer.SetSprite(square);
        drawer.SetSortingLayer(layer);
        drawer.SetSortingOrder(order);
        return drawer;
    }
    std::vector<std::string> Order() {
        std::vector<std::string> names;
        for (const DrawOrder::Item& item : scene.BuildDrawOrder().Items())
            names.push_back(item.drawable->Object().Name());
        return names;
    }
    // The red of the pixel that shows a place in the world. The display is as large as the design.
    int RedAt(Vec2 world) { return RedAt(world, Painter(display.Renderer(), display.Picture())); }
    int RedAt(Vec2 world, Painter painter) {
        painter.Clear(black);
        scene.Draw(painter);
        const Vec2 pixel = scene.Screen().ToPixels(world);
        const SDL_Rect place{static_cast<int>(pixel.x), static_cast<int>(pixel.y), 1, 1};
        std::uint8_t bytes[4];
        SDL_RenderReadPixels(display.Renderer().get(), &place, SDL_PIXELFORMAT_RGBA32, bytes, 4);
        return bytes[0];
    }

    Display display = Display::InMemory(720, 1280);
    SpriteRef square =
        MakeSprite("square", Texture::FromAlpha(10, 10, std::vector<std::uint8_t>(100, 255)), 0.1f);
};

TEST_F(DrawingTest, SortsByLayerThenOrderThenDepth) {
    AddSprite(root, "effect", "GameEffect");
    AddSprite(root, "near", "Game", 0, -1);
    AddSprite(root, "first", "Game");
    AddSprite(root, "second", "Game");
    AddSprite(root, "far", "Game", 0, 1);
    AddSprite(root, "lifted", "Game", 1, 5);
    AddSprite(root, "plain");
    AddSprite(root, "lost", "Gaem");
    EXPECT_THAT(Order(), ElementsAre("plain", "lost", "far", "first", "second", "near", "lifted", "effect"));
    EXPECT_THAT(console, ElementsAre("There is no sorting layer \"Gaem\""));
}

TEST_F(DrawingTest, AGroupSortsAsOne) {
    SceneObject& group = root.AddChild("Group");
    group.Add<SortingGroup>().SetSortingLayer("Game");
    AddSprite(group, "inner front", "Front");
    AddSprite(group, "inner back");
    AddSprite(root, "between", "Game", 1);
    AddSprite(root, "below", "Canvas");
    EXPECT_THAT(Order(), ElementsAre("below", "inner back", "inner front", "between"));
}

TEST_F(DrawingTest, ACanvasDrawsInTheOrderOfTheTreeAndMayBeOverridden) {
    SceneObject& page = root.AddChild("Page");
    page.Add<Canvas>().SetSortingLayer("Canvas");
    const auto add = [&](SceneObject& parent, const char* name) { AddSprite(parent, name, ""); };
    SceneObject& bar = page.AddChild("Bar");
    auto& own = bar.Add<Canvas>();
    add(bar, "coins");
    add(page, "title");
    AddSprite(page, "sparkle", "GameEffect");
    AddSprite(root, "cube", "Game");
    EXPECT_THAT(Order(), ElementsAre("coins", "title", "cube", "sparkle"));

    own.SetOverrideSorting(true);
    own.SetSortingLayer("Front");
    EXPECT_THAT(Order(), ElementsAre("title", "cube", "sparkle", "coins"));
    page.Get<Canvas>()->SetEnabled(false);
    EXPECT_THAT(Order(), ElementsAre("cube"));
}

TEST_F(DrawingTest, OpacityOfGroupsMultiplies) {
    SceneObject& panel = root.AddChild("Panel");
    panel.Add<GroupOpacity>().SetOpacity(0.5f);
    SceneObject& inner = panel.AddChild("Inner");
    inner.Add<GroupOpacity>().SetOpacity(0.5f);
    AddSprite(inner, "square").SetOpacity(0.8f);
    EXPECT_NEAR(RedAt({0, 0}), 0.2 * 255, 2);
}

TEST_F(DrawingTest, AMaskShowsSpritesOfItsLayersInsideOrOutside) {
    SceneObject& hole = root.AddChild("Mask");
    hole.SetLocalPosition({30, 0});
    hole.Add<SpriteMask>().SetShape(square);
    SpriteDrawer& cube = AddSprite(root, "cube", "Game");
    // The square covers -50 to 50, the mask -20 to 80.
    const struct {
        Masking masking;
        bool left, right;
    } cases[]{{Masking::None, true, true}, {Masking::Inside, false, true}, {Masking::Outside, true, false}};
    for (const auto& expected : cases) {
        cube.SetMaskedBy(expected.masking);
        EXPECT_EQ(RedAt({-30, 0}) > 0, expected.left);
        EXPECT_EQ(RedAt({30, 0}) > 0, expected.right);
    }
    cube.SetMaskedBy(Masking::Inside);
    cube.SetSortingLayer("GameEffect");
    EXPECT_GT(RedAt({-30, 0}), 0);
}

TEST_F(DrawingTest, AMaskWorksOnItsSiblingsWithinTheOuterOnes) {
    const auto addMask = [&](SceneObject& parent, Vec2 place) {
        SceneObject& mask = parent.AddChild("Mask");
        mask.SetLocalPosition(place);
        mask.Add<SpriteMask>().SetShape(square);
    };
    // The board shows -80 to 20, the piece's own mask -20 to 80.
    addMask(root, {-30, 0});
    SceneObject& piece = root.AddChild("Piece");
    addMask(piece, {30, 0});
    SpriteDrawer& stripe = AddSprite(piece, "stripe", "Game");
    EXPECT_EQ(RedAt({-30, 0}), 0);
    EXPECT_GT(RedAt({0, 0}), 0);
    EXPECT_EQ(RedAt({30, 0}), 0);
    stripe.SetMaskedBy(Masking::Outside);
    EXPECT_GT(RedAt({-30, 0}), 0);
    EXPECT_EQ(RedAt({0, 0}), 0);

    stripe.Object().SetActive(false);
    AddSprite(root, "cube", "Game");
    EXPECT_GT(RedAt({-30, 0}), 0);
}

TEST_F(DrawingTest, AClipAreaHidesWhatLeavesIt) {
    SceneObject& window = root.AddChild("Window");
    window.Add<LayoutRect>().SetSize({60, 60});
    window.Add<ClipArea>();
    AddSprite(window, "square").SetTouchable(true);
    EXPECT_GT(RedAt({25, 25}), 0);
    EXPECT_EQ(RedAt({35, 0}), 0);
    EXPECT_TRUE(scene.BuildDrawOrder().TouchableAt({25, 25}));
    EXPECT_FALSE(scene.BuildDrawOrder().TouchableAt({35, 0}));
}

TEST_F(DrawingTest, LooksTheSameWithAndWithoutAGraphicsChip) {
    AddSprite(root, "behind").SetTint({0.4f, 0.4f, 0.4f});
    SpriteDrawer& above = AddSprite(root, "above", "Game");
    above.Object().SetLocalPosition({10, 20, 0});
    for (const float angle : {0.f, 30.f, 90.f}) {
        for (const Blend blend : {Blend::Normal, Blend::Add}) {
            above.Object().SetLocalAngle(angle);
            above.Object().SetLocalScale({0.7f, 0.3f, 1});
            above.SetTint({0.8f, 1, 1, 0.5f});
            above.SetBlending(blend);
            for (const Vec2 place : {Vec2{10, 20}, {35, 20}, {10, 45}, {-20, 5}, {0, 20}}) {
                EXPECT_NEAR(RedAt(place), RedAt(place, Painter(display.Renderer())), 3)
                    << angle << " degrees, at " << place.x << ", " << place.y;
            }
        }
    }
}

TEST_F(DrawingTest, ALabelThatHasShrunkToNothingIsWholeWhenItGrowsAgain) {
    AddDefaultFonts(assets.fonts);
    SceneObject& object = root.AddChild("label");
    object.Add<LayoutRect>().SetSize({200, 50});
    auto& label = object.Add<TextLabel>();
    label.SetText("Hi");
    const Vec2 size = label.Layout().size;
    object.SetLocalScale({0, 0, 1});
    for (int frame = 0; frame < 3; ++frame)
        EXPECT_EQ(RedAt({}), 0);
    EXPECT_EQ(label.Layout().size, size);
}

TEST_F(DrawingTest, TexturesOutliveTheirRenderer) {
    AddSprite(root, "square");
    EXPECT_GT(RedAt({0, 0}), 0);
    display = Display::InMemory(720, 1280);
    EXPECT_GT(RedAt({0, 0}), 0);
}

TEST_F(DrawingTest, AGroupAddedLaterTakesInItsOwnObjectsPicture) {
    AddSprite(root, "panel").Object().Add<GroupOpacity>().SetOpacity(0.5f);
    EXPECT_NEAR(RedAt({0, 0}), 128, 2);
}

}  // namespace
}  // namespace engine
