/*
 * Draws sprites into displays held in memory and reads the pixels back to see which version of a
 * picture was used: the texture itself, its finer one, or a copy averaged down to the drawn size.
 * Striped textures make the difference visible. The frame number and density given to the painter
 * decide when a copy appears, so the tests count frames by hand. The last test asks the copies for
 * their sizes directly, without a painter.
 */
#include "engine/graphics/scaled_copies.h"

#include "engine/graphics/display.h"
#include "engine/graphics/painter.h"
#include "engine/graphics/texture.h"

#include <SDL.h>
#include <gtest/gtest.h>

namespace engine {
namespace {

// White and empty columns in turn: whoever picks single texels sees stripes, whoever averages sees grey.
std::shared_ptr<Texture> Stripes(int side) {
    // Every second value in one running index gives columns only while the side is even; an odd
    // side would shift each row and give a chequered pattern.
    std::vector<std::uint8_t> alpha(static_cast<size_t>(side) * side);
    for (size_t i = 0; i < alpha.size(); i += 2)
        alpha[i] = 255;
    return Texture::FromAlpha(side, side, alpha);
}

class CrispSpriteTest : public testing::Test {
protected:
    // The brightness of the first pixels, after the sprite was drawn with that many pixels a side.
    std::array<int, 2> Draw(const Sprite& sprite, float side, float density, long frame) {
        Painter painter(display.Renderer(), display.Picture());
        painter.Clear(black);
        painter.SetFrame(frame, density);
        // Flips the y axis: the sprite's lower edge lands on row side and its upper edge on row 0,
        // so the sprite fills the top left corner and row 0 lies within it.
        painter.SetTransform({side / sprite.size.x, 0, 0, -side / sprite.size.y, 0, side});
        painter.DrawSprite(sprite, {0, 0, sprite.size.x, sprite.size.y});
        const auto* const row = static_cast<const std::uint32_t*>(display.Picture()->pixels);
        return {static_cast<int>(row[0] & 255), static_cast<int>(row[1] & 255)};
    }

    Display display = Display::InMemory(32, 32);
    // The mean of 255 and 0 is 127.5, which is expected as 128.
    const std::array<int, 2> grey{128, 128}, striped{255, 0};
};

TEST_F(CrispSpriteTest, ASmallScreenShowsTheMeanOfWhatEachPixelCovers) {
    // Sixteen columns on eight pixels put one white and one empty column under each pixel. At
    // density 0.5 the mean has to be there in the very first frame.
    EXPECT_EQ(Draw(*MakeSprite("stripes", Stripes(16)), 8, 0.5f, 1), grey);
}

TEST_F(CrispSpriteTest, ALargeScreenShowsTheFinerPicture) {
    Sprite sprite = *MakeSprite("plain", Texture::FromAlpha(16, 16, std::vector<std::uint8_t>(256, 128)));
    sprite.fineTexture = Stripes(32);
    EXPECT_EQ(Draw(sprite, 16, 1, 1), grey);
    // Thirty-two columns on thirty-two pixels match one to one, so the stripes of the finer
    // texture come through unmixed.
    EXPECT_EQ(Draw(sprite, 32, 2, 2), striped);
}

TEST_F(CrispSpriteTest, ASpriteGetsACopyOfItsOwnOnlyOnceItStandsStill) {
    const SpriteRef sprite = MakeSprite("stripes", Stripes(16));
    EXPECT_NE(Draw(*sprite, 8, 1, 1), grey);
    // The same size in frame after frame is what counts as standing still; frame 1 alone must not
    // bring the averaged copy yet.
    for (long frame = 2; frame < 20; ++frame)
        Draw(*sprite, 8, 1, frame);
    EXPECT_EQ(Draw(*sprite, 8, 1, 20), grey);
}

TEST_F(CrispSpriteTest, SpritesThatComeToRestTogetherGetTheirCopiesInTurn) {
    const std::array sprites{MakeSprite("one", Stripes(16)), MakeSprite("two", Stripes(16))};
    Painter painter(display.Renderer(), display.Picture());
    painter.SetTransform({0.5f, 0, 0, -0.5f, 0, 8});
    std::vector<int> crisp;
    for (long frame = 1; frame < 20; ++frame) {
        painter.SetFrame(frame, 1);
        for (const SpriteRef& sprite : sprites)
            painter.DrawSprite(*sprite, {0, 0, 16, 16});
        crisp.push_back(static_cast<int>(std::ranges::count_if(sprites, [](const SpriteRef& sprite) {
            return sprite->texture->Copies().HasFitting({8, 8});
        })));
    }
    // Exactly one frame ends with a single copy made, so the second copy follows in the next frame
    // rather than in the same one.
    EXPECT_EQ(std::ranges::count(crisp, 1), 1);
    EXPECT_EQ(crisp.back(), 2);
}

TEST_F(CrispSpriteTest, TheSlicesOfAPanelLeaveNoGapAtAnyScale) {
    Sprite panel =
        *MakeSprite("panel", Texture::FromAlpha(200, 220, std::vector<std::uint8_t>(200 * 220, 255)));
    panel.slice = {78, 78, 78, 92};
    const Display wide = Display::InMemory(720, 1);
    const auto* const row = static_cast<const std::uint32_t*>(wide.Picture()->pixels);
    // Steps of 9 keep width / 9 whole. The panel covers units 70 to 650 of 720, and the pixels
    // checked run from unit 80 to 640, clear of its two ends.
    for (int width = 180; width <= 720; width += 9) {
        const float scale = static_cast<float>(width) / 720;
        Painter painter(wide.Renderer(), wide.Picture());
        painter.Clear(black);
        painter.SetFrame(1, scale);
        painter.SetTransform({scale, 0, 0, -scale, 360 * scale, 0});
        painter.DrawSprite(panel, Rect::Around({}, {580, 560}));
        for (int x = width / 9; x < width * 8 / 9; ++x)
            ASSERT_EQ(row[x], 0xffffffff) << x << " of " << width;
    }
}

TEST(ScaledCopiesTest, AnEvenColourStaysAsItIsAtAnySize) {
    std::vector<std::uint8_t> pixels;
    for (int i = 0; i < 601 * 7; ++i)
        pixels.insert(pixels.end(), {250, 120, 3, 255});
    const Texture source(601, 7, pixels);
    ScaledCopies copies;
    for (const int width : {1, 2, 37, 300, 600}) {
        const Texture& copy = copies.Fitting(source, {width, 3});
        ASSERT_EQ(copy.Width(), width);
        // The bytes are alpha, red, green and blue: 250, 120 and 3 are fa, 78 and 03. Rounding
        // that drifted by one at some width would show here.
        for (int i = 0; i < width * 3; ++i)
            ASSERT_EQ(copy.MultipliedPixels()[i], 0xfffa7803) << width;
    }
}

}  // namespace
}  // namespace engine
