#pragma once

#include "foundation/diagnostics/result.h"

#include <optional>
#include <string>
#include <string_view>

namespace board {

class GameController;

// Levels in the JSON form, as they are edited.
namespace JsonSerializationManager {

// Fills the controller with the level and gives the designer's description of it. The message is that of
// RecordSerializationManager.
foundation::QorviResult<std::string> Load(GameController& controller, std::string_view text);
// Throws std::logic_error when something on the board has no parameter to store.
std::string Save(GameController& controller, std::optional<std::string> description = {});

}  // namespace JsonSerializationManager

}  // namespace board
