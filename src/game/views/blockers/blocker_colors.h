#pragma once

#include "board/model/grid/color_index.h"

#include <array>
#include <string_view>

namespace game {

// How a colour stands in the names of a blocker's sprites and effects.
struct BlockerColorNames {
    char letter;
    char capital;
    std::string_view word;
};

// Whatever is none of the six has the look of the goal that takes any colour.
inline const BlockerColorNames& NamesOf(board::ColorIndex color) {
    static constexpr std::array<BlockerColorNames, 7> names{{{'r', 'R', "Red"},
                                                             {'y', 'Y', "Yellow"},
                                                             {'g', 'G', "Green"},
                                                             {'b', 'B', "Blue"},
                                                             {'p', 'P', "Purple"},
                                                             {'o', 'O', "Orange"},
                                                             {'m', 'M', "Mission"}}};
    const auto index = static_cast<size_t>(color.Value());
    return index < names.size() ? names[index] : names.back();
}

}  // namespace game
