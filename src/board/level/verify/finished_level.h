#pragma once

#include "board/level/verify/level_verify.h"

namespace board {

// What the editor asks before it saves a level and the build before it takes one: the checks of the level's
// game, that there is something to do, and that the board comes to rest. The board is freshly loaded.
LevelVerifyResult CheckFinishedLevel(const GameController& level);

}  // namespace board
