#pragma once

#include <string>

namespace foundation {

// Keeps a stored text that can't be read, and that the next save would destroy, in the preferences: under the
// prefix and the first number that holds no other text. Gives that key.
std::string KeepAside(const std::string& keyPrefix, const std::string& text);

}  // namespace foundation
