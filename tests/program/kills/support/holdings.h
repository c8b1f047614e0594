#pragma once

#include <map>
#include <string>

namespace program {

// All that a player has earned or bought, by name: the wallet, unlimited time, and his progress everywhere.
using Holdings = std::map<std::string, int>;

Holdings CurrentHoldings();
// "coin +100, levels +1". Empty when there is none.
std::string Difference(Holdings from, Holdings to);

}  // namespace program
