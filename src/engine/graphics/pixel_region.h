#pragma once

#include <cstdint>
#include <vector>

namespace engine {

// Counted from the upper left, y downwards.
struct PixelRect {
    int x = 0, y = 0, width = 0, height = 0;

    int Right() const { return x + width; }
    int Bottom() const { return y + height; }
    bool IsEmpty() const { return width <= 0 || height <= 0; }
    bool Contains(const PixelRect& other) const;
    PixelRect Intersection(const PixelRect& other) const;

    friend bool operator==(const PixelRect&, const PixelRect&) = default;
};

// The smallest rectangle around the pixels that are not wholly transparent; empty without any. A pixel has
// four bytes, its alpha the last; `pitch` is the bytes of a row.
PixelRect VisiblePartOf(const std::uint8_t* pixels, int width, int height, int pitch);

// A set of pixels as rectangles that don't overlap, as few as its rows allow.
class PixelRegion {
public:
    PixelRegion() = default;
    // The pixels inside any of the rectangles.
    explicit PixelRegion(const std::vector<PixelRect>& rects);
    // The pixels of a picture that are more opaque than not.
    static PixelRegion FromAlpha(int width, int height, const std::vector<std::uint8_t>& alpha);

    const std::vector<PixelRect>& Rects() const { return rects; }
    // What lies in both.
    PixelRegion Intersection(const PixelRegion& other) const;
    // What of the rectangle lies outside the region.
    PixelRegion Without(const PixelRect& area) const;

private:
    struct Span {
        int from, to;
        friend bool operator==(const Span&, const Span&) = default;
    };
    // Rows from top to bottom; equal neighbours become one row of rectangles.
    void AddRow(int top, int bottom, const std::vector<Span>& spans);

    std::vector<PixelRect> rects;
    std::vector<Span> lastSpans;
    int lastBottom = 0;
};

}  // namespace engine
