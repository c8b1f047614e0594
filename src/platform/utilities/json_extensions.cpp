/*
 * Reads JSON arrays in two stages, a check of the text and then a guarded parse, and writes string
 * maps as JSON.
 */
#include "platform/utilities/json_extensions.h"

#include "engine/core/json/json_record.h"
#include "platform/http/json_validator.h"

namespace platform {

std::optional<engine::JsonArray> JsonExtensions::ArrayListFromJson(std::string_view text) {
    // Stands outside the guard, so a rejected text never reaches the parser.
    if (!JsonValidator::Validate(text)) return std::nullopt;
    return ModuleGuard("JsonExtensions.arrayListFromJson",
                       [&] { return std::optional(engine::JsonValue::Parse(text).Items()); });
}

std::string JsonExtensions::ToJson(const engine::OrderedMap<std::string, std::string>& map) {
    return engine::ToJsonText(map);
}

}  // namespace platform
