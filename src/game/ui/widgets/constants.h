/*
 * Compile-time values; the two colours are both white and differ only in their alpha, 0 and 0.5.
 */
#pragma once

#include "engine/graphics/color.h"

namespace game {

struct Constants {
    static constexpr const char* TestDBPath = "TestDB";
    static constexpr int TopLeagueAwardableRank = 5;
    static constexpr engine::Color Transparent{1, 1, 1, 0};
    static constexpr engine::Color HalfTransparent{1, 1, 1, 0.5f};
};

}  // namespace game
