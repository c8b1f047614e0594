/*
 * Draws textures and fills into a picture in memory and compares the pixels with values worked out
 * in the tests. The main test takes each pixel back to its texel and blends it by hand, for
 * several placements, tints and blends. The others check rewritten textures, the clip and the soft
 * edges of turned pictures.
 */
#include "engine/graphics/memory_canvas.h"

#include "engine/graphics/display.h"
#include "engine/graphics/texture.h"

#include <cmath>

#include <SDL.h>
#include <gtest/gtest.h>

namespace engine {
namespace {

constexpr int side = 48;

class MemoryCanvasTest : public testing::Test {
protected:
    // Opaque, clear and translucent rows, in which every texel has a colour of its own.
    static std::vector<std::uint8_t> Pattern() {
        std::vector<std::uint8_t> pixels;
        for (int i = 0; i < 13 * 9; ++i) {
            // The row picks the alpha: 255, 0, a changing one, or 0 and 255 in turn. Large
            // products wrap when cast: texel 26 gets 26 * 37 = 962, which becomes 194.
            const int alphas[]{255, 0, i * 37, i % 2 * 255};
            for (const int channel : {i * 2, 255 - i, i * 53, alphas[i / 13 % 4]})
                pixels.push_back(static_cast<std::uint8_t>(channel));
        }
        return pixels;
    }
    // Red, green or blue.
    float ChannelAt(int x, int y, int channel) const {
        // Rows are taken as packed, with side pixels each. Red starts at bit 16, green at 8 and
        // blue at 0.
        const std::uint32_t pixel =
            static_cast<const std::uint32_t*>(display.Picture()->pixels)[y * side + x];
        return static_cast<float>(pixel >> (16 - 8 * channel) & 255);
    }

    Display display = Display::InMemory(side, side);
    MemoryCanvas canvas{*display.Picture()};
    const std::vector<std::uint8_t> pixels = Pattern();
    Texture texture{13, 9, pixels};
};

TEST_F(MemoryCanvasTest, EveryPixelShowsTheTexelThatLiesOnIt) {
    // Moved, over the corner, tripled, mirrored, quarter-turned and wholly outside the 48 pixels.
    const Affine places[]{{1, 0, 0, 1, 3, 5},   {1, 0, 0, 1, -6, -2}, {3, 0, 0, 3, 20, 30},
                          {-1, 0, 0, 1, 30, 5}, {0, -3, 3, 0, 40, 4}, {1, 0, 0, 1, 100, 0}};
    for (const Affine& place : places) {
        for (const Color tint : {white, Color{1, 0.5f, 0.25f, 0.8f}}) {
            for (const Blend blend : {Blend::Normal, Blend::Add}) {
                SDL_FillRect(display.Picture(), nullptr, 0xff646464);
                canvas.Draw(texture, {0, 0, 13, 9}, place, tint, blend);
                for (int i = 0; i < side * side * 3; ++i) {
                    const int channel = i % 3, x = i / 3 % side, y = i / 3 / side;
                    // Takes the centre of the pixel back into the texture: with the first place,
                    // pixel (3, 5) gives (0.5, 0.5), the first texel.
                    const Vec2 texel =
                        place.Inverse() * Vec2{static_cast<float>(x) + 0.5f, static_cast<float>(y) + 0.5f};
                    float expected = 100;
                    if (Rect{0, 0, 13, 9}.Contains(texel)) {
                        const std::uint8_t* source =
                            &pixels[(static_cast<int>(texel.y) * 13 + static_cast<int>(texel.x)) * 4];
                        const float alpha = source[3] * tint.a / 255, factors[]{tint.r, tint.g, tint.b};
                        // Normal dims what is there first, Add doesn't. Over 100, a red of 20 at
                        // alpha 0.8 gives 20 + 16 = 36 or 100 + 16 = 116.
                        if (blend == Blend::Normal) expected *= 1 - alpha;
                        expected = std::min(255.f, expected + source[channel] * factors[channel] * alpha);
                    }
                    ASSERT_NEAR(ChannelAt(x, y, channel), expected, 3)
                        << "place " << &place - places << " at " << x << ", " << y;
                }
            }
        }
    }
}

TEST_F(MemoryCanvasTest, ShowsWhatWasWrittenToATextureSinceItWasDrawn) {
    canvas.Draw(texture, {0, 0, 13, 9}, {}, white, Blend::Normal);
    // This texel lay in a clear row, so the 200 can only come from the write.
    texture.Write({5, 1, 1, 1}, {200, 0, 0, 255});
    canvas.Draw(texture, {0, 0, 13, 9}, {}, white, Blend::Normal);
    EXPECT_EQ(ChannelAt(5, 1, 0), 200);
}

TEST_F(MemoryCanvasTest, FillsInsideItsClipOnly) {
    canvas.SetClip({10, 10, 7, 7});
    canvas.Fill({-5, 12, 100, 100}, {1, 0, 0, 0.5f}, Blend::Normal);
    EXPECT_NEAR(ChannelAt(16, 16, 0), 127, 1);
    // The first two lie just past the clip, whose last pixel is 16; the third is inside it but
    // above the fill, which starts at 12.
    EXPECT_EQ(ChannelAt(17, 16, 0) + ChannelAt(16, 17, 0) + ChannelAt(16, 11, 0), 0);
}

// Letters of a bent title: their edges would be stairs.
TEST_F(MemoryCanvasTest, ATurnedPictureThatStandsAloneFadesOutOverItsEdges) {
    const Texture block(16, 16, std::vector<std::uint8_t>(16 * 16 * 4, 255));
    const float angle = 0.1f, cosine = std::cos(angle), sine = std::sin(angle);
    const auto countGreys = [&](Sampling sampling) {
        SDL_FillRect(display.Picture(), nullptr, 0xff000000);
        canvas.Draw(block, {0, 0, 16, 16}, {cosine, -sine, sine, cosine, 16, 16}, white, Blend::Normal,
                    sampling);
        int greys = 0;
        for (int i = 0; i < side * side; ++i) {
            const float value = ChannelAt(i % side, i / side, 0);
            // The block is plain white on black, so a grey can only come from a blended edge.
            greys += value > 0 && value < 255;
        }
        return greys;
    };
    EXPECT_EQ(countGreys(Sampling::Smooth), 0);
    EXPECT_GT(countGreys(Sampling::SmoothAlone), 40);
}

}  // namespace
}  // namespace engine
