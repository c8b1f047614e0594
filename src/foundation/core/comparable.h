#pragma once

namespace foundation {

// For bounds that come from data, where std::clamp would be undefined: when they cross (an index into an
// empty list), what lies below the minimum gives the minimum and all else the maximum. NaN gives the minimum.
template <typename T>
constexpr T Clamp(T value, T min, T max) {
    if (!(value >= min)) return min;
    return value > max ? max : value;
}

}  // namespace foundation
