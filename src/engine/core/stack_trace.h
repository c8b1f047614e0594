#pragma once

#include <exception>
#include <string>

namespace engine {

// The running calls, innermost first, a line each; begins with the caller less `skipped` callers.
std::string CurrentStackTrace(int skipped = 0);

// What a failure says of itself: its type and its message.
std::string Describe(const std::exception_ptr& error);

}  // namespace engine
