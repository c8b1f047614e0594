#pragma once

#include <string_view>

namespace board {

// The board's own log, for whoever works on levels and rules.
namespace EditorLogger {

void LogWarning(std::string_view message);
void LogError(std::string_view message);

}  // namespace EditorLogger

}  // namespace board
