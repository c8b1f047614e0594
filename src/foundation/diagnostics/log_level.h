#pragma once

#include <string_view>

namespace foundation {

// What is written is what lies at or above the current level. The order is not by weight: Info lies above
// Error.
enum class LogLevel { Verbose, Log, Debug, Warning, Error, Info, Assert, Critical, Silent };

std::string_view ToString(LogLevel level);
inline char ToPrefix(LogLevel level) {
    return ToString(level).front();
}

enum class LogSource { Game, Module, Unknown };

}  // namespace foundation
