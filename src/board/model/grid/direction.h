#pragma once

#include <array>
#include <cstddef>
#include <cstdint>
#include <limits>

// Positions on the board: X grows to the right, Y upward, both from 0.

namespace board {

// Clockwise from DOWN. The values are stored in level files.
enum class Direction : int32_t {
    DOWN = 0,
    DOWN_LEFT = 1,
    LEFT = 2,
    UP_LEFT = 3,
    UP = 4,
    UP_RIGHT = 5,
    RIGHT = 6,
    DOWN_RIGHT = 7,
    LENGTH = 8,
    NONE = std::numeric_limits<int32_t>::min(),
};

struct Coordinate {
    int Column = 0;
    int Row = 0;

    // Any value but the eight directions leaves the coordinate where it is.
    constexpr void Move(Direction direction, int distance = 1);

    constexpr Coordinate operator+(Coordinate other) const {
        return {Column + other.Column, Row + other.Row};
    }
    constexpr Coordinate operator-(Coordinate other) const {
        return {Column - other.Column, Row - other.Row};
    }
    constexpr bool operator==(const Coordinate&) const = default;
};

// One step in each of the eight directions, by the direction's value.
inline constexpr std::array<Coordinate, 8> DIRECTION_OFFSETS{
    {{0, -1}, {-1, -1}, {-1, 0}, {-1, 1}, {0, 1}, {1, 1}, {1, 0}, {1, -1}}};

constexpr bool IsDirection(Direction direction) {
    return direction >= Direction::DOWN && direction < Direction::LENGTH;
}

// Along a row or a column.
constexpr bool IsOrthogonal(Direction direction) {
    return IsDirection(direction) && static_cast<int32_t>(direction) % 2 == 0;
}

constexpr void Coordinate::Move(Direction direction, int distance) {
    if (!IsDirection(direction)) return;
    const Coordinate step = DIRECTION_OFFSETS[static_cast<size_t>(direction)];
    Column += step.Column * distance;
    Row += step.Row * distance;
}

// Quarter turns of the four orthogonal directions. Any other direction throws std::logic_error with its name.
Direction NextClockwise(Direction direction);
Direction NextCounterclockwise(Direction direction);
// For all eight directions; anything else throws likewise.
Direction Opposite(Direction direction);

const char* Name(Direction direction);

}  // namespace board
