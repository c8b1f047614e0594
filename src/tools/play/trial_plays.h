#pragma once

#include "board/level/verify/level_verify.h"
#include "board/model/controller/game_controller.h"

#include <string>

namespace tools {

// Plays the level unseen, with far more moves than it has, until a play is won. Otherwise an error tells the
// designer which goals were never reached. Warns of a level that has too few moves by far. The same level
// always gets the same answer.
board::LevelVerifyResult TryToWin(board::GameController& level);

// What the editor calls the goal.
std::string GoalLabel(const board::GameController& level, const board::Mission& goal);

}  // namespace tools
