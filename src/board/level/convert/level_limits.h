#pragma once

namespace board {

// Far above any level that plays well, and low enough that a hostile file costs no memory to speak of.
inline constexpr int maxBoardSide = 100;
inline constexpr int maxAllowedMove = 100'000;
inline constexpr int maxDurability = 1'000;

}  // namespace board
