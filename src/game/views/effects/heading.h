#pragma once

#include "engine/graphics/geometry.h"

#include <cmath>
#include <numbers>

// Headings are degrees from the right, counter-clockwise.

namespace game {

// What flies is drawn upright.
inline constexpr float uprightHeading = 90;

inline engine::Vec2 Along(float heading) {
    const float radians = heading * std::numbers::pi_v<float> / 180;
    return {std::cos(radians), std::sin(radians)};
}

inline float HeadingOf(engine::Vec2 way) {
    return std::atan2(way.y, way.x) * 180 / std::numbers::pi_v<float>;
}

}  // namespace game
