#pragma once

#include <optional>
#include <string_view>

namespace engine {

// From 0 to 1 each. Alpha 1 is opaque.
struct Color {
    float r = 1, g = 1, b = 1, a = 1;

    constexpr Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }

    friend constexpr Color operator+(Color a, Color b) {
        return {a.r + b.r, a.g + b.g, a.b + b.b, a.a + b.a};
    }
    friend constexpr Color operator-(Color a, Color b) {
        return {a.r - b.r, a.g - b.g, a.b - b.b, a.a - b.a};
    }
    friend constexpr Color operator*(Color a, float factor) {
        return {a.r * factor, a.g * factor, a.b * factor, a.a * factor};
    }
    friend constexpr Color operator*(Color a, Color b) {
        return {a.r * b.r, a.g * b.g, a.b * b.b, a.a * b.a};
    }
    friend constexpr bool operator==(Color, Color) = default;
};

// How what is drawn mixes with what is behind it.
enum class Blend { Normal, Add, Multiply };

inline constexpr Color white{1, 1, 1, 1};
inline constexpr Color black{0, 0, 0, 1};
inline constexpr Color transparent{0, 0, 0, 0};

// "#rrggbb", "#rrggbbaa" or the name of a common colour.
std::optional<Color> ParseColor(std::string_view text);

}  // namespace engine
