#pragma once

#include "board/model/controller/play_game_controller.h"
#include "tools/play/command_words.h"

namespace tools {

enum class Holes { Refused, Allowed };
enum class OtherGoals { Stay, Go };

// The commands that change a board through the editor's hooks. Each takes all words of its line, and throws
// WrongCommand when it cannot be done: possibly half way.
namespace BoardEdits {

void Put(board::PlayGameController& controller, Words words);
void Drag(board::PlayGameController& controller, Words words);
void SetGoal(board::PlayGameController& controller, Words words, OtherGoals others);

board::Tile& Cell(const board::GameController& controller, std::string_view x, std::string_view y,
                  Holes holes);

}  // namespace BoardEdits

}  // namespace tools
