#pragma once

#include <algorithm>
#include <cmath>
#include <limits>

namespace foundation {

// For bounds that come from data, where std::clamp would be undefined: when they cross (an index into an
// empty list), what lies below the minimum gives the minimum and all else the maximum. NaN gives the minimum.
template <typename T>
constexpr T Clamp(T value, T min, T max) {
    if (!(value >= min)) return min;
    return value > max ? max : value;
}

template <typename T>
constexpr T ClampMin(T value, T min) {
    return value >= min ? value : min;
}

template <typename T>
constexpr T ClampMax(T value, T max) {
    return value > max ? max : value;
}

// Both ends belong to the range.
template <typename T>
constexpr bool IsIn(const T& value, const T& min, const T& max) {
    return value >= min && value <= max;
}

// Halves go to the even neighbour.
inline int RoundToInt(float value) {
    return static_cast<int>(std::lrint(value));
}

inline bool Approximately(float a, float b) {
    const float tolerance = 0.000001f * std::max(std::abs(a), std::abs(b));
    return std::abs(b - a) < std::max(tolerance, 8 * std::numeric_limits<float>::denorm_min());
}

}  // namespace foundation
