#pragma once

#include <exception>
#include <string>
#include <typeinfo>

namespace engine {

// The running calls, innermost first, a line each; begins with the caller less `skipped` callers.
std::string CurrentStackTrace(int skipped = 0);

// The name of a type as it is written in the code.
std::string NameOf(const std::type_info& type);

// What a failure says of itself: its type and its message.
std::string Describe(const std::exception_ptr& error);

}  // namespace engine
