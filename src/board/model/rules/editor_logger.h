#pragma once

#include <string_view>

namespace board {

// The board's own log, for whoever works on levels and rules: it shows when local logging is on for the
// modules, and no player's device ever sends it.
namespace EditorLogger {

void LogWarning(std::string_view message);
void LogError(std::string_view message);

}  // namespace EditorLogger

}  // namespace board
