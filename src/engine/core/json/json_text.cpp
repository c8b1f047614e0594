#include "engine/core/json/json_value.h"

#include <cmath>
#include <utility>

#include <fmt/format.h>
#include <nlohmann/json.hpp>

namespace engine {
namespace {

using LibraryJson = nlohmann::ordered_json;

// Values are copied and destroyed by recursion, so a stranger's text must not choose the depth.
constexpr int deepestJson = 64;

JsonValue FromLibrary(const LibraryJson& value) {
    if (value.is_boolean()) return value.get<bool>();
    if (value.is_string()) return value.get<std::string>();
    const bool isHuge = value.is_number_unsigned() && !std::in_range<int64_t>(value.get<uint64_t>());
    if (value.is_number_float() || isHuge) return value.get<double>();
    if (value.is_number()) return value.get<int64_t>();
    if (value.is_null()) return {};
    JsonValue whole = value.is_array() ? JsonValue(JsonArray()) : JsonValue(JsonObject());
    for (auto part = value.begin(); part != value.end(); ++part) {
        if (value.is_array()) {
            whole.Add(FromLibrary(*part));
        } else {
            whole.Set(part.key(), FromLibrary(*part));
        }
    }
    return whole;
}

// JSON has no numbers for what is not finite.
LibraryJson RealToLibrary(double number) {
    if (std::isfinite(number)) return number;
    return std::isnan(number) ? "NaN" : number > 0 ? "Infinity" : "-Infinity";
}

LibraryJson ToLibrary(const JsonValue& value) {
    LibraryJson whole;
    switch (value.Kind()) {
        case JsonKind::Null:
            break;
        case JsonKind::Bool:
            return value.AsBool();
        case JsonKind::Integer:
            return value.AsInteger();
        case JsonKind::Real:
            return RealToLibrary(value.AsReal());
        case JsonKind::Text:
            return value.AsText();
        case JsonKind::Array:
            whole = LibraryJson::array();
            for (const JsonValue& item : value.Items())
                whole.push_back(ToLibrary(item));
            break;
        case JsonKind::Object:
            whole = LibraryJson::object();
            for (const auto& [name, member] : value.Members())
                whole[name] = ToLibrary(member);
    }
    return whole;
}

// Before the library builds anything: it too copies by recursion.
void CheckJsonDepth(std::string_view text) {
    int depth = 0;
    bool isInText = false;
    for (size_t i = 0; i < text.size(); ++i) {
        const char c = text[i];
        if (c == '"') isInText = !isInText;
        if (isInText) {
            if (c == '\\') ++i;
        } else if (c == ']' || c == '}') {
            --depth;
        } else if ((c == '[' || c == '{') && ++depth > deepestJson) {
            throw JsonError(fmt::format("nested more than {} deep at byte {}", deepestJson, i));
        }
    }
}

}  // namespace

JsonValue JsonValue::Parse(std::string_view text) {
    CheckJsonDepth(text);
    try {
        return FromLibrary(LibraryJson::parse(text));
    } catch (const LibraryJson::exception& error) {
        std::string_view message = error.what();
        message.remove_prefix(message.find("] ") + 2);
        throw JsonError(std::string(message.substr(0, message.find("; last read"))));
    }
}

std::string JsonValue::ToText(JsonLayout layout) const {
    return ToLibrary(*this).dump(layout == JsonLayout::Indented ? 2 : -1, ' ', false,
                                 LibraryJson::error_handler_t::replace);
}

}  // namespace engine
