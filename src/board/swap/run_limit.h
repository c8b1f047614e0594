#pragma once

#include "board/model/grid/direction.h"

namespace board {

// How many tiles of one colour are counted from a tile in that direction.
constexpr int RunLimit(Direction direction) {
    return IsOrthogonal(direction) ? 99 : 1;
}

inline constexpr std::array runDirections{Direction::UP,       Direction::DOWN,      Direction::LEFT,
                                          Direction::RIGHT,    Direction::DOWN_LEFT, Direction::UP_LEFT,
                                          Direction::UP_RIGHT, Direction::DOWN_RIGHT};

}  // namespace board
