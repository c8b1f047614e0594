#pragma once

#include <string_view>

#include <fmt/format.h>

namespace board {

enum class LogType { Error = 0, Assert = 1, Warning = 2, Log = 3, Exception = 4 };

// The board's own log, for whoever works on levels and rules: it shows when local logging is on for the
// modules, and no player's device ever sends it.
namespace EditorLogger {

// Set it to Log, in a test or from a debugger, to follow a play state by state and lock by lock.
inline LogType Filter = LogType::Warning;

inline bool EnableLog() {
    return Filter == LogType::Log;
}
inline bool EnableLogWarning() {
    return Filter == LogType::Warning || EnableLog();
}
inline bool EnableLogError() {
    return Filter != LogType::Exception;
}

// The solver passes these lines millions of times: where an argument takes work, ask EnableLog first.
void Log(std::string_view message);
template <typename First, typename... Rest>
void Log(fmt::format_string<const First&, const Rest&...> format, const First& first, const Rest&... rest) {
    if (EnableLog()) Log(fmt::format(format, first, rest...));
}
void LogWarning(std::string_view message);
void LogError(std::string_view message);

}  // namespace EditorLogger

}  // namespace board
