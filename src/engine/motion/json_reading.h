#pragma once

// The errors of the JSON library then name the place: "(/states/hit/length) type must be number".
#define JSON_DIAGNOSTICS 1

#include "engine/graphics/color.h"
#include "engine/motion/ease.h"

#include <array>
#include <initializer_list>
#include <stdexcept>
#include <string>
#include <string_view>

#include <nlohmann/json.hpp>

// What the readers of animations and effects share. For their .cpp files only.

namespace engine::reading {

using Json = nlohmann::ordered_json;

[[noreturn]] void Fail(const std::string& place, const std::string& problem);
// A misspelt member would otherwise go unnoticed.
void CheckMembers(const Json& json, const std::string& place, std::initializer_list<std::string_view> known);
Ease ReadEase(const Json& json, const std::string& place);
Color ReadColor(const Json& json, const std::string& place);

}  // namespace engine::reading
