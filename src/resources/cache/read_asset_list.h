#pragma once

#include "engine/core/resources.h"
#include "engine/graphics/color.h"
#include "foundation/settings/simple_json_converter.h"

#include <stdexcept>
#include <string>
#include <vector>

#include <nlohmann/json.hpp>

// For the .cpp files of assets that are listed in a table.

namespace resources {

// Empty without the table. T is read by from_json.
template <typename T>
std::vector<T> ReadAssetList(const char* table) {
    const auto text = engine::Resources::LoadText(table);
    return text ? foundation::SimpleJsonConverter::Deserialize<std::vector<T>>(*text) : std::vector<T>();
}

inline engine::Color ReadColor(const std::string& text) {
    const auto color = engine::ParseColor(text);
    if (!color) throw std::invalid_argument(text + " is no colour");
    return *color;
}

}  // namespace resources
