/*
 * Computes with sets of pixels held as rectangles that don't overlap. The constructor, FromAlpha
 * and Without work alike: they cut the height into strips within which nothing changes, find the
 * spans of each strip from left to right, and give them to AddRow from top to bottom. AddRow
 * lengthens the rectangles above when the spans are the same, so it relies on that order.
 * Intersection leaves the joining to the constructor.
 */
#include "engine/graphics/pixel_region.h"

#include <algorithm>

namespace engine {

bool PixelRect::Contains(const PixelRect& other) const {
    return other.x >= x && other.y >= y && other.Right() <= Right() && other.Bottom() <= Bottom();
}

PixelRect PixelRect::Intersection(const PixelRect& other) const {
    // Without an overlap the size stops at 0: x from 0 to 5 and from 8 to 10 gives left 8 and the
    // width max(0, 5 - 8) = 0.
    const int left = std::max(x, other.x), top = std::max(y, other.y);
    return {left, top, std::max(0, std::min(Right(), other.Right()) - left),
            std::max(0, std::min(Bottom(), other.Bottom()) - top)};
}

PixelRect VisiblePartOf(const std::uint8_t* pixels, int width, int height, int pitch) {
    // The bounds start inside out, so the first visible pixel sets all four, and without any
    // `right` stays 0. `right` and `bottom` lie one past the last pixel: a single one in column 3,
    // row 2 gives {3, 2, 1, 1}.
    int left = width, right = 0, top = height, bottom = 0;
    for (int row = 0; row < height; ++row, pixels += pitch) {
        for (int column = 0; column < width; ++column) {
            if (pixels[column * 4 + 3] == 0) continue;
            left = std::min(left, column);
            right = std::max(right, column + 1);
            top = std::min(top, row);
            bottom = row + 1;
        }
    }
    return right > left ? PixelRect{left, top, right - left, bottom - top} : PixelRect();
}

// Rectangles from y 0 to 10 and from 5 to 15 give the edges 0, 5, 10, 15 and so three strips, the
// middle one with spans of both.
PixelRegion::PixelRegion(const std::vector<PixelRect>& parts) {
    std::vector<int> edges;
    for (const PixelRect& part : parts) {
        if (part.IsEmpty()) continue;
        edges.push_back(part.y);
        edges.push_back(part.Bottom());
    }
    std::ranges::sort(edges);
    edges.erase(std::unique(edges.begin(), edges.end()), edges.end());

    for (size_t i = 1; i < edges.size(); ++i) {
        std::vector<Span> spans;
        for (const PixelRect& part : parts) {
            // No edge lies within a strip, so a rectangle covers it from top to bottom or not at
            // all.
            if (!part.IsEmpty() && part.y <= edges[i - 1] && part.Bottom() >= edges[i])
                spans.push_back({part.x, part.Right()});
        }
        std::ranges::sort(spans, {}, &Span::from);
        std::vector<Span> joined;
        for (const Span& span : spans) {
            // As the spans are sorted by their start, comparing with the last joined one is
            // enough: 0 to 4 and 4 to 9 become 0 to 9. The maximum keeps a span inside another
            // from shortening it.
            if (!joined.empty() && span.from <= joined.back().to) {
                joined.back().to = std::max(joined.back().to, span.to);
            } else {
                joined.push_back(span);
            }
        }
        AddRow(edges[i - 1], edges[i], joined);
    }
}

PixelRegion PixelRegion::FromAlpha(int width, int height, const std::vector<std::uint8_t>& alpha) {
    PixelRegion region;
    std::vector<Span> spans;
    for (int y = 0; y < height; ++y) {
        spans.clear();
        const std::uint8_t* row = alpha.data() + static_cast<size_t>(y) * width;
        for (int x = 0; x < width; ++x) {
            if (row[x] < 128) continue;
            const int from = x;
            while (x < width && row[x] >= 128)
                ++x;
            // `x` is now one past the run. The loop may step over that pixel, since it is either
            // too transparent or beyond the row.
            spans.push_back({from, x});
        }
        region.AddRow(y, y + 1, spans);
    }
    return region;
}

PixelRegion PixelRegion::Intersection(const PixelRegion& other) const {
    std::vector<PixelRect> common;
    for (const PixelRect& own : rects) {
        // Pairs that don't meet give empty rectangles, which the constructor leaves out.
        for (const PixelRect& its : other.rects)
            common.push_back(own.Intersection(its));
    }
    return PixelRegion(common);
}

PixelRegion PixelRegion::Without(const PixelRect& area) const {
    std::vector<int> edges{area.y, area.Bottom()};
    for (const PixelRect& rect : rects) {
        // Edges above or below the area fall on its own ones and vanish as duplicates.
        edges.push_back(std::clamp(rect.y, area.y, area.Bottom()));
        edges.push_back(std::clamp(rect.Bottom(), area.y, area.Bottom()));
    }
    std::ranges::sort(edges);
    edges.erase(std::unique(edges.begin(), edges.end()), edges.end());

    PixelRegion outside;
    for (size_t i = 1; i < edges.size(); ++i) {
        // The rectangles of one row stand in order from left to right.
        std::vector<Span> gaps;
        // `x` is how far the strip is dealt with. In an area from 0 to 10 with a rectangle from 2
        // to 4, it goes from 0 to 4, leaving the gaps 0 to 2 and 4 to 10.
        int x = area.x;
        for (const PixelRect& rect : rects) {
            if (rect.y > edges[i - 1] || rect.Bottom() < edges[i]) continue;
            if (rect.x > x) gaps.push_back({x, std::min(rect.x, area.Right())});
            x = std::max(x, rect.Right());
            if (x >= area.Right()) break;
        }
        if (x < area.Right()) gaps.push_back({x, area.Right()});
        // Such gaps come from an area without width.
        std::erase_if(gaps, [](const Span& gap) { return gap.from >= gap.to; });
        outside.AddRow(edges[i - 1], edges[i], gaps);
    }
    return outside;
}

void PixelRegion::AddRow(int top, int bottom, const std::vector<Span>& spans) {
    if (!spans.empty() && spans == lastSpans && lastBottom == top) {
        // The last rectangles are those of the row above, one for each span, because nothing was
        // added since: a row from 0 to 1 and an equal one from 1 to 2 become one, 2 high.
        for (size_t i = rects.size() - spans.size(); i < rects.size(); ++i)
            rects[i].height += bottom - top;
    } else {
        for (const Span& span : spans)
            rects.push_back({span.from, top, span.to - span.from, bottom - top});
        lastSpans = spans;
    }
    lastBottom = bottom;
}

}  // namespace engine
