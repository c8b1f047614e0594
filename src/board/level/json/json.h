#pragma once

#include <nlohmann/json.hpp>

namespace board {

// For writing: keeps the members in their order, and 32-bit floats as short as they can be written.
using Json = nlohmann::basic_json<nlohmann::ordered_map, std::vector, std::string, bool, std::int64_t,
                                  std::uint64_t, float>;
// For reading. Members that keep their order are searched one by one and copied, with all that is nested in
// them, when another one joins: a hostile text would take minutes, or use up the stack.
using ParsedJson = nlohmann::json;

}  // namespace board
