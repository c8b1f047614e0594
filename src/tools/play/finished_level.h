#pragma once

#include "board/level/verify/level_verify.h"

#include <string>

namespace tools {

// The checks of the level's game, and what the screen and the goals ask of a board. It is freshly loaded, by
// this game's rules.
board::LevelVerifyResult CheckLayout(const board::GameController& level);

// What the editor asks before it saves a level and the build before it takes one: the layout is right, and a
// solver wins the level when it has moves enough.
board::LevelVerifyResult CheckFinishedLevel(board::GameController& level);

// The outline, and the tiles that hold something other than cubes, of whatever kind: players take two levels
// with the same picture for one. Empty for a level of cubes alone.
std::string LayoutPicture(const board::GameController& level);

// The outline, and the directions in which the cubes move, for a mirrored board too: such boards play alike,
// whatever lies on them. Empty where all cubes just fall.
std::string FlowPicture(const board::GameController& level);

}  // namespace tools
