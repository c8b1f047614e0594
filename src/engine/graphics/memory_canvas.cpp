#include "engine/graphics/memory_canvas.h"

#include "engine/graphics/texture.h"

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <cstring>
#include <utility>
#include <vector>

#include <SDL.h>

namespace engine {
namespace {

// 0xaarrggbb, the colour channels multiplied by the opacity.
using Pixel = std::uint32_t;

// Four pixels side by side, and every second one of their channels with room to multiply. The compiler makes
// vector instructions of them.
using Pixels = Pixel __attribute__((vector_size(16)));
using Channels = std::uint16_t __attribute__((vector_size(16)));
using SignedChannels = std::int16_t __attribute__((vector_size(16)));
using Halves = std::uint64_t __attribute__((vector_size(16)));
constexpr int atOnce = 4;

Pixels Load(const Pixel* first) {
    Pixels pixels;
    std::memcpy(&pixels, first, sizeof pixels);
    return pixels;
}

void Store(Pixel* first, Pixels pixels) {
    std::memcpy(first, &pixels, sizeof pixels);
}

bool AreOpaque(Pixels pixels) {
    constexpr std::uint64_t alphas = 0xff000000ff000000;
    return (Halves(pixels)[0] & Halves(pixels)[1] & alphas) == alphas;
}

// How texels get onto the picture.
class Brush {
public:
    Brush(Color tint, Blend blend)
        : blueRed(Factors(tint.b * tint.a, tint.r * tint.a)),
          greenAlpha(Factors(tint.g * tint.a, tint.a)),
          adds(blend == Blend::Add),
          isPlain(tint == white && !adds) {}

    // `room` is how many pixels the picture's row has from there on.
    void DrawRow(Pixel* row, int count, int room, auto texels) const {
        // A copy, which no pixel that is written can be taken to change.
        const Brush brush = *this;
        for (; count >= atOnce; count -= atOnce, room -= atOnce, row += atOnce) {
            const Pixels drawn = texels.NextFour();
            if (brush.isPlain && AreOpaque(drawn)) {
                Store(row, drawn);
            } else {
                Store(row, brush.Mix(drawn, Load(row)));
            }
        }
        if (count > 0 && room >= atOnce) {
            // An empty texel leaves its pixel as it is.
            const Pixels rest{texels.Next(), count > 1 ? texels.Next() : 0, count > 2 ? texels.Next() : 0, 0};
            Store(row, brush.Mix(rest, Load(row)));
            return;
        }
        for (; count > 0; --count, ++row)
            *row = brush.Mix(Pixels{texels.Next()}, Pixels{*row})[0];
    }

private:
    // In 256ths.
    static Channels Factors(float low, float high) {
        const auto factor = [](float channel) {
            return static_cast<Pixel>(std::lround(std::clamp(channel, 0.f, 1.f) * 256));
        };
        return Channels(Pixels{} + (factor(low) | factor(high) << 16));
    }

    static Channels AtMost255(Channels sum) {
        const auto limit = SignedChannels{} + 255;
        return Channels(SignedChannels(sum) < limit ? SignedChannels(sum) : limit);
    }

    Pixels Mix(Pixels texels, Pixels below) const {
        const Channels low = (Channels(texels) & 255) * blueRed >> 8,
                       high = (Channels(texels) >> 8) * greenAlpha >> 8;
        const Channels oldLow = Channels(below) & 255, oldHigh = Channels(below) >> 8;
        if (adds) return Pixels(AtMost255(low + oldLow) | AtMost255(high + oldHigh) << 8);
        const Channels alpha = __builtin_shufflevector(high, high, 1, 1, 3, 3, 5, 5, 7, 7);
        // 0..255 to 0..256, so that a shift divides.
        const Channels rest = 256 - (alpha + (alpha >> 7));
        return Pixels((low + (oldLow * rest >> 8)) | (high + (oldHigh * rest >> 8)) << 8);
    }

    Channels blueRed, greenAlpha;
    bool adds, isPlain;
};

std::int64_t Fixed(double value) {
    return static_cast<std::int64_t>(value * 65536);
}

// One coordinate of the texture over the picture, in 65536ths. In whole numbers, so that what was found to
// lie inside the texture does.
class Walk {
public:
    // At the pixel (0, 0), and its change with each column and row.
    Walk(double origin, double perColumn, double perRow, int low, int high)
        : origin(Fixed(origin)),
          step(Fixed(perColumn)),
          perRow(Fixed(perRow)),
          low(Fixed(low)),
          high(Fixed(high)),
          columnsPerUnit(step == 0 ? 0 : 1.0 / static_cast<double>(step)) {}

    int Step() const { return static_cast<int>(step); }
    std::int64_t At(int x, int y) const { return origin + step * x + perRow * y; }
    bool IsInside(int x, int y) const { return At(x, y) >= low && At(x, y) < high; }

    // Leaves of the row what lies inside of the texture.
    void Narrow(int y, int& from, int& to) const {
        if (step == 0) {
            if (!IsInside(0, y)) to = from;
            return;
        }
        const auto columnOf = [&](std::int64_t edge) {
            return static_cast<int>(
                       std::clamp(static_cast<double>(edge - At(0, y)) * columnsPerUnit, -2.0, 1e9) + 2) -
                   2;
        };
        from = std::max(from, columnOf(step > 0 ? low : high));
        to = std::min(to, columnOf(step > 0 ? high : low) + 2);
        while (from < to && !IsInside(from, y))
            ++from;
        while (from < to && !IsInside(to - 1, y))
            --to;
    }

private:
    std::int64_t origin, step, perRow, low, high;
    double columnsPerUnit;
};

// Where a row of the picture finds its texels: side by side in the texture, as for most of what stands on a
// screen,
struct PlainTexels {
    const Pixel* next;

    Pixel Next() { return *next++; }
    Pixels NextFour() { return Load(std::exchange(next, next + atOnce)); }
};

// in steps along one of its rows, in 65536ths,
struct StretchedTexels {
    const Pixel* line;
    int u, step;

    Pixel Next() { return line[std::exchange(u, u + step) >> 16]; }
    Pixels NextFour() { return Pixels{Next(), Next(), Next(), Next()}; }
};

// or across it.
struct TurnedTexels {
    const Pixel* first;
    int width;
    int u, v, stepU, stepV;

    Pixel Next() {
        return first[(std::exchange(v, v + stepV) >> 16) * width + (std::exchange(u, u + stepU) >> 16)];
    }
    Pixels NextFour() { return Pixels{Next(), Next(), Next(), Next()}; }
};

enum class Edges { Hard, Fading };

// The same between the texels, of which those outside of `part` count as the nearest inside or, at a fading
// edge, as empty.
template <Edges edges>
struct SmoothTexels {
    const Pixel* first;
    int width;
    PixelRect part;
    int u, v, stepU, stepV;

    // `share` is the second one's, in 256ths.
    static Pixel Between(Pixel a, Pixel b, Pixel share) {
        constexpr Pixel half = 0x00ff00ff;
        const auto mix = [share](Pixel x, Pixel y) {
            return (x & half) * (256 - share) + (y & half) * share;
        };
        return (mix(a, b) >> 8 & half) | (mix(a >> 8, b >> 8) & ~half);
    }
    Pixel At(int x, int y) const {
        if constexpr (edges == Edges::Fading) {
            const bool isInside = x >= part.x && x < part.Right() && y >= part.y && y < part.Bottom();
            return isInside ? first[y * width + x] : 0;
        }
        return first[std::clamp(y, part.y, part.Bottom() - 1) * width +
                     std::clamp(x, part.x, part.Right() - 1)];
    }
    Pixel Next() {
        // A texel's colour lies at its middle.
        const int x = std::exchange(u, u + stepU) - 0x8000, y = std::exchange(v, v + stepV) - 0x8000;
        const int left = x >> 16, top = y >> 16;
        const Pixel across = x >> 8 & 255;
        return Between(Between(At(left, top), At(left + 1, top), across),
                       Between(At(left, top + 1), At(left + 1, top + 1), across), y >> 8 & 255);
    }
    Pixels NextFour() { return Pixels{Next(), Next(), Next(), Next()}; }
};

Pixel* RowOf(SDL_Surface& picture, int y) {
    return reinterpret_cast<Pixel*>(static_cast<std::uint8_t*>(picture.pixels) + y * picture.pitch);
}

}  // namespace

MemoryCanvas::MemoryCanvas(SDL_Surface& picture)
    : picture(picture), whole{0, 0, picture.w, picture.h}, clip(whole) {}

void MemoryCanvas::Draw(const Texture& texture, const PixelRect& part, const Affine& place, Color tint,
                        Blend blend, Sampling sampling) {
    const Pixel* const texels = texture.MultipliedPixels();
    if (!texels || place.Determinant() == 0) return;
    const int width = texture.Width();
    const PixelRect source = part.Intersection({0, 0, width, texture.Height()});
    const Affine back = place.Inverse();
    // Upright edges lie between pixels.
    const int fading = sampling == Sampling::SmoothAlone && Fixed(back.yx) != 0 ? 1 : 0;
    const PixelRect shown{source.x - fading, source.y - fading, source.width + 2 * fading,
                          source.height + 2 * fading};
    const Rect covered = place.Bounds({static_cast<float>(shown.x), static_cast<float>(shown.y),
                                       static_cast<float>(shown.width), static_cast<float>(shown.height)});
    const int top = std::max(clip.y, static_cast<int>(std::floor(covered.y)));
    const int bottom = std::min(clip.Bottom(), static_cast<int>(std::ceil(covered.Top())));
    const int left = std::max(clip.x, static_cast<int>(std::floor(covered.x)));
    const int right = std::min(clip.Right(), static_cast<int>(std::ceil(covered.Right())));
    // Counted from the first pixel, so that rounding adds up over the sprite only.
    const Vec2 first = back * Vec2{static_cast<float>(left) + 0.5f, static_cast<float>(top) + 0.5f};
    // What is far thinner than a pixel would take steps that no number holds.
    if (std::max({std::abs(back.xx), std::abs(back.xy), std::abs(back.yx), std::abs(back.yy)}) > 8192) return;
    const Walk u(first.x, back.xx, back.xy, shown.x, shown.Right());
    const Walk v(first.y, back.yx, back.yy, shown.y, shown.Bottom());
    const Brush brush(tint, blend);
    for (int y = 0; y < bottom - top; ++y) {
        int from = 0, to = right - left;
        u.Narrow(y, from, to);
        v.Narrow(y, from, to);
        if (from >= to) continue;

        Pixel* const row = RowOf(picture, top + y) + left + from;
        const int count = to - from, room = picture.w - left - from;
        const auto startU = static_cast<int>(u.At(from, y)), startV = static_cast<int>(v.At(from, y));
        const Pixel* const line = texels + (startV >> 16) * width;
        if (fading != 0) {
            brush.DrawRow(
                row, count, room,
                SmoothTexels<Edges::Fading>{texels, width, source, startU, startV, u.Step(), v.Step()});
        } else if (v.Step() != 0 && sampling != Sampling::Nearest) {
            brush.DrawRow(
                row, count, room,
                SmoothTexels<Edges::Hard>{texels, width, source, startU, startV, u.Step(), v.Step()});
        } else if (v.Step() != 0) {
            brush.DrawRow(row, count, room, TurnedTexels{texels, width, startU, startV, u.Step(), v.Step()});
        } else if ((u.At(to - 1, y) >> 16) - (startU >> 16) == count - 1) {
            brush.DrawRow(row, count, room, PlainTexels{line + (startU >> 16)});
        } else {
            brush.DrawRow(row, count, room, StretchedTexels{line, startU, u.Step()});
        }
    }
}

void MemoryCanvas::Fill(const PixelRect& area, Color color, Blend blend) {
    const PixelRect filled = area.Intersection(clip);
    if (filled.IsEmpty()) return;
    const std::vector<Pixel> line(filled.width, 0xffffffff);
    const Brush brush(color, blend);
    for (int y = filled.y; y < filled.Bottom(); ++y)
        brush.DrawRow(RowOf(picture, y) + filled.x, filled.width, picture.w - filled.x,
                      PlainTexels{line.data()});
}

}  // namespace engine
