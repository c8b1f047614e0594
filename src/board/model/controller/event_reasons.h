#pragma once

#include <cstdint>
#include <limits>

// Why something happened on the board, for the view to choose its animation by.

namespace board {

inline constexpr int32_t noReason = std::numeric_limits<int32_t>::min();

enum class MakeEntityReason : int32_t {
    NONE = noReason,
    SPREAD = 1,
    MATCH = 2,
    GROW = 3,
    PROPAGATE = 4,
    CLIMBER = 5,
    MAKE_COVER = 6,
    SPECIAL_PIECE_CREATOR_PANEL = 7,
    CREATE = 8,
};

enum class SwapReason : int32_t {
    NONE = noReason,
    USER_INPUT = 1,
    ROLLBACK = 2,
    CLIMBER = 3,
    FOLLOWER = 4,
    MERGE = 5,
};

enum class ShuffleReason : int32_t {
    NONE = noReason,
    NO_MATCH = 1,
    ABILITY = 2,
};

enum class HideReason : int32_t { NONE = noReason, BOSS_MOVE = 1 };

enum class CreateBoosterReason : int32_t {
    NONE = noReason,
    BOOSTER_STEP = 1,
    BONUS_TIME = 2,
};

}  // namespace board
