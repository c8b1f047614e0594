#pragma once

#include <algorithm>
#include <compare>
#include <functional>
#include <optional>
#include <string>
#include <string_view>

namespace board {

// How hard a play is. Easier boards favour some colours.
class DynamicDifficulty {
public:
    static const DynamicDifficulty MIN, CENTER, MAX, EASY, NORMAL, HARD;

    constexpr explicit DynamicDifficulty(int value) : value(value) {}
    // From configuration and level data: kept within MIN and MAX.
    static constexpr DynamicDifficulty FromInt(int value) {
        return DynamicDifficulty(std::clamp(value, 1, 3));
    }

    // From text: none when it is not an integer.
    static std::optional<DynamicDifficulty> Parse(std::string_view text);

    constexpr int Value() const { return value; }
    constexpr auto operator<=>(const DynamicDifficulty&) const = default;
    std::string ToString() const;

private:
    int value;
};

inline constexpr DynamicDifficulty DynamicDifficulty::MIN{1};
inline constexpr DynamicDifficulty DynamicDifficulty::CENTER{2};
inline constexpr DynamicDifficulty DynamicDifficulty::MAX{3};
inline constexpr DynamicDifficulty DynamicDifficulty::EASY{1};
inline constexpr DynamicDifficulty DynamicDifficulty::NORMAL{2};
inline constexpr DynamicDifficulty DynamicDifficulty::HARD{3};

}  // namespace board

template <>
struct std::hash<board::DynamicDifficulty> {
    size_t operator()(board::DynamicDifficulty difficulty) const noexcept {
        return static_cast<size_t>(difficulty.Value());
    }
};
