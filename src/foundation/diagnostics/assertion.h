#pragma once

#include <string_view>

namespace foundation {

// Checks what the program promises itself. It stops nobody: the caller decides whether to go on.
class Assertion {
public:
    // Reports a condition that does not hold as an error, and returns the condition.
    static bool Check(bool condition, std::string_view message);
};

}  // namespace foundation
