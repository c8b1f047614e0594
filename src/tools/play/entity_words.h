#pragma once

#include "board/model/grid/entity.h"
#include "tools/play/command_words.h"

#include <nlohmann/json_fwd.hpp>

// Entities as testers name them and read them. Their fields are those that JSON levels store.
namespace tools {

// A copy of the game's template for that number or name, with the fields that the words set. It is on no tile
// and has drawn nothing. Throws WrongCommand.
board::Entity& MakeEntity(board::GameController& controller, board::Arena& arena, std::string_view kind,
                          Words fields);
nlohmann::ordered_json DescribeEntity(board::GameController& controller, const board::Entity& entity);
// Short, for a picture of the board: a cube's colour, a special piece's name, the number of any other kind.
std::string Symbol(const board::Entity& entity);

}  // namespace tools
