#pragma once

#include "engine/core/json/json_record.h"
#include "engine/core/resources.h"
#include "engine/graphics/color.h"

#include <optional>
#include <string>
#include <vector>

// For the .cpp files of assets that are listed in a table. These are only ever read.

namespace resources {

// Empty without the table.
template <typename T>
std::vector<T> ReadAssetList(const char* table) {
    const auto text = engine::Resources::LoadText(table);
    return text ? engine::FromJsonText<std::vector<T>>(*text) : std::vector<T>();
}

inline std::optional<engine::Color> ReadColor(engine::JsonFields& fields, const char* name) {
    std::optional<std::string> text;
    fields(name, text);
    if (!text) return std::nullopt;
    const auto color = engine::ParseColor(*text);
    if (!color) fields.Fail(name, *text + " is no colour");
    return color;
}

}  // namespace resources
