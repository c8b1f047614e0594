#pragma once

#include "board/model/grid/direction.h"

#include <algorithm>

// What turning the mouse wheel does to a value in the editor.

namespace board {

constexpr int AddScroll(int value, int scrollAmount, int least, int most = std::numeric_limits<int>::max()) {
    return static_cast<int>(std::clamp<int64_t>(int64_t{value} + scrollAmount, least, most));
}

// A quarter turn clockwise for each notch.
constexpr Direction TurnByWheel(Direction direction, int scrollAmount) {
    constexpr int64_t count = static_cast<int>(Direction::LENGTH);
    const int64_t turned = static_cast<int>(direction) + 2 * int64_t{scrollAmount};
    return static_cast<Direction>((turned % count + count) % count);
}

}  // namespace board
