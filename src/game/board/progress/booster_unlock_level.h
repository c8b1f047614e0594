#pragma once

#include <algorithm>

namespace game {

// The level from which the player has each booster.
struct BoosterUnlockLevel {
    static constexpr int HAMMER = 9, HORIZONTAL = 14, VERTICAL = 15, RAINBOW_PLAY = 17;
    static constexpr int ROCKET = 3, FIRECRACKER = 4, BOMB = 4, RAINBOW = 5;

    static constexpr int AllUnlockLevel() {
        return std::max({HAMMER, HORIZONTAL, VERTICAL, RAINBOW_PLAY, FIRECRACKER, BOMB, RAINBOW});
    }
};

}  // namespace game
