/*
 * Draws a sliced, partly filled image into a display in memory and reads single pixels back to
 * learn which places it covers. The tests change the image's fill and ask again.
 */
#include "game/ui/widgets/scene/sliced_filled_image.h"

#include "engine/graphics/display.h"
#include "engine/graphics/painter.h"
#include "engine/graphics/texture.h"
#include "engine/scene/layout_rect.h"
#include "engine/scene/scene.h"

#include <SDL.h>
#include <gmock/gmock.h>

namespace game {
namespace {

using namespace engine;

// A red square of 400 units with borders of 100, in the middle of a white screen.
class SlicedFilledImageTest : public testing::Test {
protected:
    SlicedFilledImageTest() {
        scene.SetScreen(ScreenArea(72, 128));
        Sprite square = *MakeSprite("square", Texture::FromAlpha(4, 4, std::vector<std::uint8_t>(16, 255)));
        square.size = {400, 400};
        square.slice = {100, 100, 100, 100};
        image.sprite = std::make_shared<Sprite>(square);
        image.SetTint({1, 0, 0});
        image.Object().Add<LayoutRect>().SetSize({400, 400});
    }
    // Draws the whole scene anew for each question, so changes made to the image since the last
    // one count.
    bool Covers(Vec2 place) {
        Painter painter(display.Renderer(), display.Picture());
        painter.Clear(white);
        scene.Draw(painter);
        const Vec2 pixel = scene.Screen().ToPixels(place);
        const SDL_Rect area{static_cast<int>(pixel.x), static_cast<int>(pixel.y), 1, 1};
        std::uint8_t bytes[4];
        SDL_RenderReadPixels(display.Renderer().get(), &area, SDL_PIXELFORMAT_RGBA32, bytes, 4);
        // Byte 1 is green: 255 on the white ground and 0 under the red tint.
        return bytes[1] < 128;
    }

    Display display = Display::InMemory(72, 128);
    FrameLoop loop{MakeVirtualClock(0.1)};
    SceneAssets assets;
    Scene scene{assets};
    // Refers to a component inside the scene, so it must stay declared after it.
    SlicedFilledImage& image = scene.Root().AddChild("Image").Add<SlicedFilledImage>();
};

TEST_F(SlicedFilledImageTest, ItGrowsFromTheSideOppositeItsDirection) {
    using enum SlicedFilledImage::FillDirection;
    // A quarter of 400 units is 100. Filling to the right covers x from -200 to -100, so -150 is
    // red and the middle is still white.
    image.SetFillAmount(0.25f);
    for (const auto& [direction, start] :
         {std::pair{Right, Vec2{-150, 0}}, {Left, {150, 0}}, {Up, {0, -150}}, {Down, {0, 150}}}) {
        image.fillDirection = direction;
        EXPECT_TRUE(Covers(start));
        EXPECT_FALSE(Covers({0, 0}));
    }
}

TEST_F(SlicedFilledImageTest, WithoutItsCentreOnlyTheFilledBordersShow) {
    image.fillCenter = false;
    // Three quarters reach from -200 to 100, which leaves the right border at 150 empty.
    image.SetFillAmount(0.75f);
    EXPECT_TRUE(Covers({-125, 0}));
    EXPECT_TRUE(Covers({0, 150}));
    EXPECT_FALSE(Covers({0, 0}));
    EXPECT_FALSE(Covers({150, 0}));
    // Twice the multiplier halves the borders to 50 units: -125 now lies in the open centre, -175
    // still in the left border.
    image.SetPixelsPerUnitMultiplier(2);
    EXPECT_FALSE(Covers({-125, 0}));
    EXPECT_TRUE(Covers({-175, 0}));
}

}  // namespace
}  // namespace game
