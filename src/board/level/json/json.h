#pragma once

#include <nlohmann/json.hpp>

namespace board {

// Keeps the members in their order, and 32-bit floats as short as they can be written.
using Json = nlohmann::basic_json<nlohmann::ordered_map, std::vector, std::string, bool, std::int64_t,
                                  std::uint64_t, float>;

}  // namespace board
