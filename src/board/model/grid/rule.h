#pragma once

#include "board/model/grid/flags.h"

#include <cstdint>

namespace board {

// The yes-or-no questions that the board asks the entities of a tile. Where both exist, a veto (Prevent...)
// of one entity wins over the permission (Can...) of another; Tile combines the answers.
enum class Rule : uint32_t {
    CanMove = 1u << 0,  // falls, is swapped, is shuffled
    PreventMove = 1u << 1,
    PreventSwap = 1u << 2,
    CanMoveOnConveyor = 1u << 3,
    PreventMoveOnConveyor = 1u << 4,
    CanMatch = 1u << 5,
    PreventMatch = 1u << 6,
    PreventSplashHit = 1u << 7,
    PreventSendSplashHit = 1u << 8,
    PreventSingleTouch = 1u << 9,
    HasSingleTouchActivation = 1u << 10,  // fires when it is tapped alone
    CanPlacePiece = 1u << 11,             // a piece may stand on the tile beside it
    IsExcludePiece = 1u << 12,
    IsCreator = 1u << 13,
    CanPassThrough = 1u << 14,  // pieces fall through the tile
    CanShuffle = 1u << 15,
    PreventShuffle = 1u << 16,
    CanGrow = 1u << 17,
    PreventGrow = 1u << 18,
    CanPropagate = 1u << 19,
    PreventPropagate = 1u << 20,
    PreventBossMove = 1u << 21,
    PreventSpread = 1u << 22,
    PreventMerge = 1u << 23,
    PreventClimberChange = 1u << 24,
    CanDestroy = 1u << 25,
    CanBeHidden = 1u << 26,
    ReactsToDestruction = 1u << 27,  // wants OnDestroyEntity whenever anything on the board is destroyed
};
using Rules = Flags<Rule>;

}  // namespace board
