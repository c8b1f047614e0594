#include "engine/graphics/memory_canvas.h"

#include "engine/graphics/texture.h"

#include <algorithm>
#include <bit>
#include <cmath>
#include <cstdint>
#include <cstring>

#include <SDL.h>

namespace engine {
namespace {

// 0xaarrggbb, the colour channels multiplied by the opacity.
using Pixel = std::uint32_t;

// The channels of two pixels side by side, with room to multiply. The compiler makes vector instructions of
// it.
using Channels = std::uint16_t __attribute__((vector_size(16)));
using Bytes = std::uint8_t __attribute__((vector_size(8)));

Channels Spread(std::uint64_t pixels) {
    return __builtin_convertvector(std::bit_cast<Bytes>(pixels), Channels);
}

std::uint64_t Join(Channels channels) {
    return std::bit_cast<std::uint64_t>(__builtin_convertvector(channels, Bytes));
}

// In 256ths.
Channels FactorsOf(Color tint) {
    const auto factor = [&](float channel) {
        return static_cast<std::uint16_t>(std::lround(std::clamp(channel, 0.f, 1.f) * 256));
    };
    const std::uint16_t alpha = factor(tint.a), red = factor(tint.r * tint.a),
                        green = factor(tint.g * tint.a), blue = factor(tint.b * tint.a);
    return Channels{blue, green, red, alpha, blue, green, red, alpha};
}

std::uint64_t Mix(std::uint64_t texels, std::uint64_t below, Channels tint, Blend blend) {
    const Channels drawn = Spread(texels) * tint >> 8, old = Spread(below);
    if (blend == Blend::Add) {
        const Channels sum = drawn + old;
        return Join(sum > 255 ? Channels{} + 255 : sum);
    }
    const Channels alpha = __builtin_shufflevector(drawn, drawn, 3, 3, 3, 3, 7, 7, 7, 7);
    // 0..255 to 0..256, so that a shift divides.
    return Join(drawn + (old * (256 - (alpha + (alpha >> 7))) >> 8));
}

// One coordinate of the texture along a row of the picture, in 65536ths.
struct Walk {
    double start, step;
    int low, high;

    std::int64_t At(int x) const { return static_cast<std::int64_t>((start + step * x) * 65536); }
    bool IsInside(int x) const {
        return At(x) >= std::int64_t{low} << 16 && At(x) < std::int64_t{high} << 16;
    }
    // Leaves of the row what lies inside of the texture, and a pixel more at most.
    void Narrow(double& from, double& to) const {
        if (std::abs(step) < 1e-9) {
            if (start < low || start >= high) to = from;
            return;
        }
        const double a = (low - start) / step, b = (high - start) / step;
        from = std::max(from, std::floor(std::min(a, b)));
        to = std::min(to, std::ceil(std::max(a, b)) + 1);
    }
};

// Where a row of the picture finds its texels, in 65536ths.
struct Texels {
    const Pixel* first;
    int width;
    int u, v, stepU, stepV;

    Pixel Next() {
        const Pixel texel = first[static_cast<std::ptrdiff_t>(v >> 16) * width + (u >> 16)];
        u += stepU;
        v += stepV;
        return texel;
    }
};

void DrawRow(Pixel* row, int count, Texels texels, Channels tint, Blend blend) {
    int i = 0;
    for (; i + 1 < count; i += 2) {
        const Pixel left = texels.Next(), right = texels.Next();
        if ((left | right) == 0) continue;
        std::uint64_t below;
        std::memcpy(&below, row + i, sizeof below);
        below = Mix(left | std::uint64_t{right} << 32, below, tint, blend);
        std::memcpy(row + i, &below, sizeof below);
    }
    if (i < count) row[i] = static_cast<Pixel>(Mix(texels.Next(), row[i], tint, blend));
}

// Most of what stands on a screen is upright and opaque.
void DrawPlainRow(Pixel* row, int count, Texels texels, Channels tint) {
    const Pixel* const line = texels.first + static_cast<std::ptrdiff_t>(texels.v >> 16) * texels.width;
    for (int i = 0; i < count; ++i, texels.u += texels.stepU) {
        const Pixel texel = line[texels.u >> 16];
        if (texel >> 24 == 255) {
            row[i] = texel;
        } else if (texel != 0) {
            row[i] = static_cast<Pixel>(Mix(texel, row[i], tint, Blend::Normal));
        }
    }
}

}  // namespace

MemoryCanvas::MemoryCanvas(SDL_Surface& picture)
    : picture(picture), whole{0, 0, picture.w, picture.h}, clip(whole) {}

void MemoryCanvas::Draw(const Texture& texture, const PixelRect& part, const Affine& place, Color tint,
                        Blend blend) {
    const Pixel* const texels = texture.MultipliedPixels();
    if (!texels || place.Determinant() == 0) return;
    const int width = texture.Width();
    const PixelRect source = part.Intersection({0, 0, width, texture.Height()});
    const Rect covered = place.Bounds({static_cast<float>(source.x), static_cast<float>(source.y),
                                       static_cast<float>(source.width), static_cast<float>(source.height)});
    const int top = std::max(clip.y, static_cast<int>(std::floor(covered.y)));
    const int bottom = std::min(clip.Bottom(), static_cast<int>(std::ceil(covered.Top())));
    const Affine back = place.Inverse();
    const Channels factors = FactorsOf(tint);
    const bool isPlain = tint == white && blend == Blend::Normal && place.yx == 0 && place.xy == 0;

    for (int y = top; y < bottom; ++y) {
        const Vec2 first = back * Vec2{0.5f, static_cast<float>(y) + 0.5f};
        const Walk u{first.x, back.xx, source.x, source.Right()};
        const Walk v{first.y, back.yx, source.y, source.Bottom()};
        double left = clip.x, right = clip.Right();
        u.Narrow(left, right);
        v.Narrow(left, right);
        int from = static_cast<int>(left), to = static_cast<int>(right);
        const auto isInside = [&](int x) { return u.IsInside(x) && v.IsInside(x); };
        while (from < to && !isInside(from))
            ++from;
        while (from < to && !isInside(to - 1))
            --to;
        if (from >= to) continue;
        // From end to end, so that rounding never leads out of the texture.
        const int steps = std::max(1, to - from - 1);
        const Texels walk{texels,
                          width,
                          static_cast<int>(u.At(from)),
                          static_cast<int>(v.At(from)),
                          static_cast<int>((u.At(to - 1) - u.At(from)) / steps),
                          static_cast<int>((v.At(to - 1) - v.At(from)) / steps)};
        auto* const row =
            reinterpret_cast<Pixel*>(static_cast<std::uint8_t*>(picture.pixels) + y * picture.pitch) + from;
        if (isPlain) {
            DrawPlainRow(row, to - from, walk, factors);
        } else {
            DrawRow(row, to - from, walk, factors, blend);
        }
    }
}

}  // namespace engine
