/*
 * Checks a region built from rectangles against a plain bitmap that serves as the simple model.
 * Random parts are painted into the bitmap and handed to the region, whose rectangles Paint turns
 * back into pixels, so that construction, reading from alpha, intersection and subtraction are
 * compared pixel by pixel. The last test asks for touching cells to be merged.
 */
#include "engine/graphics/pixel_region.h"

#include <random>

#include <gtest/gtest.h>

namespace engine {
namespace {

constexpr int regionSide = 12;
using Bitmap = std::vector<std::uint8_t>;

// Fails when two rectangles overlap.
Bitmap Paint(const PixelRegion& region) {
    Bitmap pixels(regionSide * regionSide, 0);
    for (const PixelRect& rect : region.Rects()) {
        for (int y = rect.y; y < rect.Bottom(); ++y) {
            for (int x = rect.x; x < rect.Right(); ++x) {
                EXPECT_EQ(pixels[y * regionSide + x], 0);
                pixels[y * regionSide + x] = 255;
            }
        }
    }
    return pixels;
}

TEST(PixelRegionTest, CoversExactlyThePixelsOfItsParts) {
    // The fixed seed draws the same parts in every run, so a failure can be repeated.
    std::mt19937 random(7);
    const auto draw = [&](int below) { return static_cast<int>(random() % below); };
    for (int round = 0; round < 200; ++round) {
        std::vector<PixelRect> parts;
        Bitmap expected(regionSide * regionSide, 0);
        for (int i = draw(6); i > 0; --i) {
            const PixelRect part{draw(regionSide), draw(regionSide), draw(6), draw(6)};
            // A part may start at 11 and be 5 wide, which reaches 16; clipping keeps the writes
            // below inside the bitmap. Sizes of 0 are drawn as well.
            parts.push_back(part.Intersection({0, 0, regionSide, regionSide}));
            for (int y = parts.back().y; y < parts.back().Bottom(); ++y) {
                for (int x = parts.back().x; x < parts.back().Right(); ++x)
                    expected[y * regionSide + x] = 255;
            }
        }
        const PixelRegion region(parts);
        EXPECT_EQ(Paint(region), expected);
        EXPECT_EQ(Paint(PixelRegion::FromAlpha(regionSide, regionSide, expected)), expected);
        const PixelRect half{0, 0, regionSide / 2, regionSide};
        Bitmap left = expected;
        for (int i = 0; i < regionSide * regionSide; ++i) {
            if (i % regionSide >= regionSide / 2) left[i] = 0;
        }
        EXPECT_EQ(Paint(region.Intersection(PixelRegion({half}))), left);
        // Without gives what remains of the passed rectangle once the region is taken out of it,
        // hence the inverted bitmap.
        for (std::uint8_t& pixel : expected)
            pixel = 255 - pixel;
        EXPECT_EQ(Paint(region.Without({0, 0, regionSide, regionSide})), expected);
    }
}

TEST(PixelRegionTest, AFullBoardIsOneRectangle) {
    std::vector<PixelRect> cells;
    // Nine columns of 38 and nine rows of 40 make 342 by 360.
    for (int i = 0; i < 81; ++i)
        cells.push_back({i % 9 * 38, i / 9 * 40, 38, 40});
    EXPECT_EQ(PixelRegion(cells).Rects(), (std::vector<PixelRect>{{0, 0, 342, 360}}));
}

}  // namespace
}  // namespace engine
