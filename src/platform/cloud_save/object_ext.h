#pragma once

#include "engine/core/json/json_value.h"

#include <string>
#include <vector>

namespace platform::imprinta {

// Flattens JSON into the form text that the service reads: deviceId=d1&maps[playdata]=%5b1%2c2%5d. Values are
// escaped and keys are not; a null or an empty collection gives no entry.
class ObjectExt {
public:
    static std::vector<std::string> ToUriStrings(const engine::JsonValue& object);
    static std::string ToUriString(const engine::JsonValue& object);
    // Unescaped.
    static engine::OrderedMap<std::string, std::string> ToKeyValue(const engine::JsonValue& object);
    // "maps.playdata" becomes "maps[playdata]".
    static std::string FormatValueWithPath(std::string_view path);
};

}  // namespace platform::imprinta
