#pragma once

#include <compare>
#include <cstdint>
#include <functional>
#include <limits>

namespace board {

// The colour of a piece. Real colours count from 0: the place of the colour in the level's weights and in the
// game's colour names.
class ColorIndex {
public:
    static const ColorIndex NONE;      // no colour
    static const ColorIndex ALL;       // a mission that takes every colour
    static const ColorIndex RANDOM;    // drawn when the entity is created in play
    static const ColorIndex NO_COLOR;  // a coloured kind that belongs to no colour group

    constexpr ColorIndex() = default;
    constexpr explicit ColorIndex(int value) : value(value) {}

    constexpr int Value() const { return value; }
    constexpr bool IsRealColor() const { return value >= 0; }
    constexpr auto operator<=>(const ColorIndex&) const = default;

private:
    int32_t value = std::numeric_limits<int32_t>::min();
};

inline constexpr ColorIndex ColorIndex::NONE{};
inline constexpr ColorIndex ColorIndex::ALL{-3};
inline constexpr ColorIndex ColorIndex::RANDOM{-2};
inline constexpr ColorIndex ColorIndex::NO_COLOR{-1};

}  // namespace board

template <>
struct std::hash<board::ColorIndex> {
    size_t operator()(board::ColorIndex color) const noexcept { return static_cast<size_t>(color.Value()); }
};
