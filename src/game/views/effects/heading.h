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

inline float RadianToDegree(float radians) {
    return radians * 180 / std::numbers::pi_v<float>;
}

inline float HeadingOf(engine::Vec2 way) {
    return RadianToDegree(std::atan2(way.y, way.x));
}

}  // namespace game
