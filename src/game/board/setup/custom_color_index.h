#pragma once

#include "board/model/grid/color_index.h"

// The colours of this game's pieces.
namespace game::CustomColorIndex {

inline constexpr board::ColorIndex RED{0};
inline constexpr board::ColorIndex YELLOW{1};
inline constexpr board::ColorIndex GREEN{2};
inline constexpr board::ColorIndex BLUE{3};
inline constexpr board::ColorIndex PURPLE{4};
inline constexpr board::ColorIndex ORANGE{5};
// For pictures: no piece on the board has it.
inline constexpr board::ColorIndex RAINBOW{999};

}  // namespace game::CustomColorIndex
