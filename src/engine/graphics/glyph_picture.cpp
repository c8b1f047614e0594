/*
 * Cuts a drawn character out of its surface and reworks it in memory, as rows of four bytes a
 * pixel without gaps. From makes the picture; the other methods change it in place and can follow
 * in any order. Thicken and Resize build a new buffer and swap it in together with the new size,
 * since the old pixels are read until the end.
 */
#include "engine/graphics/glyph_picture.h"

#include "engine/graphics/pixel_region.h"

#include <algorithm>
#include <array>
#include <cmath>

#include <SDL.h>

namespace engine {

GlyphPicture GlyphPicture::From(const SDL_Surface& drawn) {
    const auto pixelAt = [&](int column, int row) {
        // Rows are `pitch` bytes apart, which may be more than the pixels take, so the step is
        // made in bytes before the cast.
        const auto* first = static_cast<const std::uint8_t*>(drawn.pixels) + row * drawn.pitch;
        return reinterpret_cast<const std::uint32_t*>(first)[column];
    };
    const PixelRect visible =
        VisiblePartOf(static_cast<const std::uint8_t*>(drawn.pixels), drawn.w, drawn.h, drawn.pitch);
    GlyphPicture picture{visible.x, visible.y, visible.width, visible.height, {}};
    picture.pixels.resize(static_cast<size_t>(picture.width) * picture.height * 4);
    std::uint8_t* next = picture.pixels.data();
    for (int row = visible.y; row < visible.Bottom(); ++row) {
        for (int column = visible.x; column < visible.Right(); ++column) {
            // Takes red, green, blue and alpha out of 0xaarrggbb, in this order.
            for (const int shift : {16, 8, 0, 24})
                *next++ = static_cast<std::uint8_t>(pixelAt(column, row) >> shift);
        }
    }
    return picture;
}

void GlyphPicture::CloseSmallHoles(size_t largest) {
    // Refers to the byte itself, so that the same helper tests pixels and fills them.
    const auto alpha = [this](int pixel) -> std::uint8_t& { return pixels[pixel * 4 + 3]; };
    std::vector<bool> seen(pixels.size() / 4);
    std::vector<int> hole;
    for (int start = 0; start < width * height; ++start) {
        // Whatever is not fully opaque can belong to a hole, so the soft rim of an eye is filled
        // with it.
        if (seen[start] || alpha(start) == 255) continue;
        bool isEnclosed = true;
        hole.assign(1, start);
        seen[start] = true;
        // `hole` is both the queue and the result: neighbours are appended while the loop runs,
        // and `seen` keeps a pixel from entering twice.
        for (size_t i = 0; i < hole.size(); ++i) {
            const int x = hole[i] % width, y = hole[i] / width;
            if (x == 0 || y == 0 || x == width - 1 || y == height - 1) {
                isEnclosed = false;
                // A border pixel is not spread from, as its neighbours could lie outside the
                // buffer or at the other end of another row.
                continue;
            }
            for (const int next : {hole[i] - 1, hole[i] + 1, hole[i] - width, hole[i] + width}) {
                if (seen[next] || alpha(next) == 255) continue;
                seen[next] = true;
                hole.push_back(next);
            }
        }
        if (!isEnclosed || hole.size() > largest) continue;
        for (const int pixel : hole)
            alpha(pixel) = 255;
    }
}

// Lays copies of the picture over each other, shifted right by 0 to `more` pixels, and keeps the
// strongest alpha. The last copy counts by the fraction: for 1.5, the shares are 1, 1 and 0.5, so
// a lone 255 becomes 255, 255, 127. All colours become white.
void GlyphPicture::Thicken(float byPixels) {
    const int more = static_cast<int>(std::ceil(byPixels)), newWidth = width + more;
    std::vector<std::uint8_t> wider(static_cast<size_t>(newWidth) * height * 4, 255);
    for (int y = 0; y < height; ++y) {
        for (int x = 0; x < newWidth; ++x) {
            float alpha = 0;
            // The bounds keep x - shift within the old row.
            for (int shift = std::max(0, x - width + 1); shift <= std::min(more, x); ++shift) {
                const float share = std::min(1.0f, byPixels + 1 - static_cast<float>(shift));
                alpha = std::max(alpha, share * pixels[(y * width + x - shift) * 4 + 3]);
            }
            wider[(y * newWidth + x) * 4 + 3] = static_cast<std::uint8_t>(alpha);
        }
    }
    pixels = std::move(wider);
    width = newWidth;
}

void GlyphPicture::Resize(int newWidth, int newHeight) {
    // The pixels that one of the new ones stands for, along an axis.
    const auto span = [](int index, int count, int oldCount) {
        const int from = index * oldCount / count;
        // Shrinking 5 pixels to 2 gives the spans 0..2 and 2..5, ends excluded. When enlarging,
        // the span would be empty at times, so it holds at least one pixel.
        return std::pair(from, std::max(from + 1, (index + 1) * oldCount / count));
    };
    std::vector<std::uint8_t> resized;
    for (int i = 0; i < newWidth * newHeight; ++i) {
        const auto [fromX, toX] = span(i % newWidth, newWidth, width);
        const auto [fromY, toY] = span(i / newWidth, newHeight, height);
        // Colours count by their opacity, or the edges would darken.
        std::array<int, 4> sum{};
        for (int y = fromY; y < toY; ++y) {
            for (int x = fromX; x < toX; ++x) {
                const std::uint8_t* pixel = &pixels[(y * width + x) * 4];
                for (int channel = 0; channel < 4; ++channel)
                    sum[channel] += pixel[3] * (channel < 3 ? pixel[channel] : 1);
            }
        }
        // Divides by the summed alpha, at least 1, so that a wholly transparent span gives black
        // instead of a division by zero.
        for (int channel = 0; channel < 3; ++channel)
            resized.push_back(static_cast<std::uint8_t>(sum[channel] / std::max(sum[3], 1)));
        // Alpha is averaged over the whole span: an opaque pixel beside an empty one gives 127,
        // with its colour unchanged.
        resized.push_back(static_cast<std::uint8_t>(sum[3] / ((toX - fromX) * (toY - fromY))));
    }
    pixels = std::move(resized);
    width = newWidth;
    height = newHeight;
}

}  // namespace engine
