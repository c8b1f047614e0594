#pragma once

#include <cstdint>
#include <string_view>

namespace game {

// The pieces and helpers that a player earns, buys or takes into a level.
enum class BoosterType : int32_t {
    NONE = 0,
    ROCKET = 1,       // the fly-away piece
    FIRECRACKER = 2,  // the line piece
    BOMB = 3,
    RAINBOW = 4,
    HAMMER = 5,
    HORIZONTAL = 6,
    VERTICAL = 7,
    SHUFFLE = 8,
};
constexpr std::string_view EnumNames(BoosterType) {
    return "NONE, ROCKET, FIRECRACKER, BOMB, RAINBOW, HAMMER, HORIZONTAL, VERTICAL, SHUFFLE";
}

}  // namespace game
