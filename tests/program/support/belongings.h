#pragma once

#include <map>
#include <string>

namespace program {

// What the running game's player must never lose: "levels", and the wallet's items by their ids.
std::map<std::string, int> Belongings();

}  // namespace program
