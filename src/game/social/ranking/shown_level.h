#pragma once

#include <string>

namespace game {

// The level of a player in a row of a list. The services count the one that he plays next; who has won them
// all stands there with the last.
std::string ShownLevel(int nextLevel);

}  // namespace game
