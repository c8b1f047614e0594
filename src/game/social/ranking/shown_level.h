#pragma once

#include <cstdint>
#include <string>

namespace game {

// The level of a player in a row of a list or of a saved game. The services count the one that he plays next;
// who has won them all stands there with the last.
std::string ShownLevel(int64_t nextLevel);

}  // namespace game
