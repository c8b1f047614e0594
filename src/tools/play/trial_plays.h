#pragma once

#include "board/model/controller/game_controller.h"

#include <string>
#include <vector>

namespace tools {

// Plays the level unseen, with far more moves than it has, until a play is won. Otherwise tells the designer
// which goals were never reached. The same level always gets the same answer.
std::vector<std::string> FindGoalsOutOfReach(board::GameController& level);

// What the editor calls the goal.
std::string GoalLabel(const board::GameController& level, const board::Mission& goal);

}  // namespace tools
