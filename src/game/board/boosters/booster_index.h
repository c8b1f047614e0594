#pragma once

#include <cstdint>

namespace game {

// The special pieces that a level can begin with.
enum class BoosterIndex : int32_t {
    START_WITH_LINE_PIECE = 1,
    START_WITH_BOMB_PIECE = 2,
    START_WITH_RAINBOW_PIECE = 3,
    START_WITH_LINE_AND_BOMB_PIECE = 4,  // places nothing
    DOUBLE_FLYER = 5,                    // one fly-away
};

}  // namespace game
