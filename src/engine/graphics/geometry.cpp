/*
 * The longer calculations on rectangles and flat transforms, each a pure function of its operands.
 */
#include "engine/graphics/geometry.h"

#include <algorithm>

namespace engine {

Rect Rect::Intersection(const Rect& other) const {
    const float left = std::max(x, other.x);
    const float bottom = std::max(y, other.y);
    // Apart, the difference is negative and becomes 0: spans 0..2 and 5..6 give left 5 and width
    // max(0, 2 - 5) = 0.
    return {left, bottom, std::max(0.0f, std::min(Right(), other.Right()) - left),
            std::max(0.0f, std::min(Top(), other.Top()) - bottom)};
}

Rect Rect::Union(const Rect& other) const {
    const float left = std::min(x, other.x);
    const float bottom = std::min(y, other.y);
    return {left, bottom, std::max(Right(), other.Right()) - left, std::max(Top(), other.Top()) - bottom};
}

Affine Affine::Inverse() const {
    const float determinant = Determinant();
    if (determinant == 0) return {0, 0, 0, 0, 0, 0};
    const float scale = 1 / determinant;
    return {yy * scale,
            -xy * scale,
            -yx * scale,
            xx * scale,
            (xy * dy - yy * dx) * scale,
            (yx * dx - xx * dy) * scale};
}

Rect Affine::Bounds(const Rect& rect) const {
    const Vec2 corner = *this * Vec2{rect.x, rect.y};
    const Vec2 along{xx * rect.width, yx * rect.width};
    const Vec2 up{xy * rect.height, yy * rect.height};
    // Each edge moves the lower left corner only where it points left or down. A quarter turn of a
    // 4 by 2 rectangle has along = (0, 4) and up = (-2, 0): x shifts by -2, the size is 2 by 4.
    return {corner.x + std::min(along.x, 0.0f) + std::min(up.x, 0.0f),
            corner.y + std::min(along.y, 0.0f) + std::min(up.y, 0.0f), std::abs(along.x) + std::abs(up.x),
            std::abs(along.y) + std::abs(up.y)};
}

}  // namespace engine
