#pragma once

#include "foundation/diagnostics/result.h"

#include <string>
#include <string_view>

namespace board {

class GameController;

// Levels in the binary form, as they ship with the game.
namespace RecordSerializationManager {

// Fills the controller with the level. On failure the message names the place in the level and what was
// expected there; the controller is then of no use. On success it has a line for each item that was left out,
// because this game does not know it or cannot read it.
foundation::QorviResult<> Load(GameController& controller, std::string_view bytes);
// Throws std::logic_error when something on the board has no parameter to store.
std::string Save(GameController& controller);

}  // namespace RecordSerializationManager

}  // namespace board
