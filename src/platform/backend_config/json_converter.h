#pragma once

#include "engine/core/json/json_record.h"
#include "platform/core/module_guard.h"

namespace platform {

// JSON in the default style. A failure is logged and gives nothing.
class JsonConverter {
public:
    template <typename T>
    static std::optional<std::string> Serialize(const T& value) {
        return ModuleGuard("JsonConverter.Serialize",
                           [&] { return std::optional(engine::ToJsonText(value)); });
    }
    template <typename T>
    static std::optional<std::string> SerializePretty(const T& value) {
        return ModuleGuard("JsonConverter.SerializePretty", [&] {
            return std::optional(engine::ToJsonText(value, {.layout = engine::JsonLayout::Indented}));
        });
    }
    template <typename T>
    static std::optional<T> Deserialize(std::string_view text) {
        return ModuleGuard("JsonConverter.Deserialize",
                           [&] { return engine::FromJsonText<std::optional<T>>(text); });
    }
};

}  // namespace platform
