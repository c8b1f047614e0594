/*
 * Draws a tinted veil with soft-edged holes, and lets touches through where the holes are. Drawing
 * and touching share one distance function, so they agree on where a hole ends. The woven sprite
 * is a cache: new holes or a new size drop it, and the next Draw weaves it again.
 */
#include "engine/ui/curtain.h"

#include "engine/graphics/painter.h"
#include "engine/graphics/texture.h"
#include "engine/scene/layout_rect.h"
#include "engine/scene/scene_object.h"

#include <algorithm>
#include <cmath>

namespace engine {
namespace {

// The veil is woven at half the resolution: it is all soft edges and plain areas.
constexpr float unitsPerPixel = 2;

// How far a point lies outside the hole; negative inside.
float Distance(const Curtain::Hole& hole, Vec2 point) {
    // Works on a rectangle shrunk by the corner radius, then takes the radius off again. For a
    // hole of 100 by 60 with corner 10, a point 60 right of the centre gives beyond (20, -20) and
    // the result 10; the centre itself gives -30.
    const Vec2 half = hole.area.Size() / 2;
    // A radius above half of a side would turn the shrunken rectangle inside out.
    const float corner = std::min({hole.corner, half.x, half.y});
    const Vec2 from = point - hole.area.Centre();
    const Vec2 beyond{std::abs(from.x) - half.x + corner, std::abs(from.y) - half.y + corner};
    const float outside = std::hypot(std::max(beyond.x, 0.0f), std::max(beyond.y, 0.0f));
    return outside + std::min(std::max(beyond.x, beyond.y), 0.0f) - corner;
}

}  // namespace

Curtain::Curtain() {
    tint = {0, 0, 0, 0.75f};
    touchable = true;
}

void Curtain::SetHoles(std::vector<Hole> newHoles) {
    holes = std::move(newHoles);
    veil.reset();
}

Rect Curtain::Bounds() const {
    const LayoutRect* rect = Object().Rect();
    return rect ? rect->Area() : Rect();
}

bool Curtain::IsTouchableAt(Vec2 local) const {
    // A point right on the edge still counts as the hole.
    return std::ranges::none_of(holes, [&](const Hole& hole) { return Distance(hole, local) <= 0; });
}

void Curtain::Weave() {
    const Rect area = Bounds();
    // Rounded up, so a width of 301 units takes 151 pixels; an empty rectangle still gets one.
    const int width = std::max(1, static_cast<int>(std::ceil(area.width / unitsPerPixel)));
    const int height = std::max(1, static_cast<int>(std::ceil(area.height / unitsPerPixel)));
    std::vector<std::uint8_t> alpha(static_cast<size_t>(width) * height, 255);
    for (const Hole& hole : holes) {
        const auto column = [&](float x) {
            return std::clamp(static_cast<int>((x - area.x) / area.width * static_cast<float>(width)), 0,
                              width);
        };
        // Rows count downwards from the top, while y grows upwards.
        const auto row = [&](float y) {
            return std::clamp(static_cast<int>((area.Top() - y) / area.height * static_cast<float>(height)),
                              0, height);
        };
        // Two pixels of margin leave room for the soft edge, which reaches half a pixel beyond the
        // hole. The clamping keeps a hole that sticks out of the rectangle from writing outside
        // the array.
        const int right = std::min(column(hole.area.Right()) + 2, width);
        const int bottom = std::min(row(hole.area.y) + 2, height);
        for (int y = std::max(row(hole.area.Top()) - 2, 0); y < bottom; ++y) {
            for (int x = std::max(column(hole.area.x) - 2, 0); x < right; ++x) {
                const Vec2 point{
                    area.x + (static_cast<float>(x) + 0.5f) / static_cast<float>(width) * area.width,
                    area.Top() - (static_cast<float>(y) + 0.5f) / static_cast<float>(height) * area.height};
                // The edge fades over one pixel, which is two units: one unit inside the hole
                // gives 0, the edge itself 0.5 and one unit outside 1.
                const float cover = std::clamp(Distance(hole, point) / unitsPerPixel + 0.5f, 0.0f, 1.0f);
                auto& pixel = alpha[static_cast<size_t>(y) * width + x];
                // The lowest cover wins, so a later hole doesn't close an earlier one that it
                // overlaps.
                pixel = std::min(pixel, static_cast<std::uint8_t>(cover * 255));
            }
        }
    }
    veil = MakeSprite("veil", Texture::FromAlpha(width, height, alpha), 1 / unitsPerPixel);
}

void Curtain::Draw(Painter& painter) {
    if (holes.empty()) {
        painter.FillRect(Bounds(), ShadedTint());
        return;
    }
    if (!veil) Weave();
    painter.DrawSprite(*veil, Bounds(), ShadedTint());
}

}  // namespace engine
