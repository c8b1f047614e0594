#pragma once

#include <string>
#include <vector>

namespace board {
class GameController;
}

// A level as one row of a spreadsheet.
namespace tools::LevelSummary {

// Counting from 1, as sheets do.
inline constexpr int moveColumn = 7;

std::vector<std::string> Header();
std::vector<std::string> ReadLevel(const board::GameController& level, int number);

}  // namespace tools::LevelSummary
