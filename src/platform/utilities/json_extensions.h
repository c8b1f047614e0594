#pragma once

#include "engine/core/json/json_value.h"
#include "platform/core/module_guard.h"

#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

namespace platform {

class JsonExtensions {
public:
    // Nothing for a text that doesn't look like JSON; nor for JSON that is no array, which is logged.
    static std::optional<engine::JsonArray> ArrayListFromJson(std::string_view text);

    // The same for an array of std::string, int64_t, double or bool. Nothing is converted: one element of
    // another kind, be it a whole number among reals, fails them all.
    template <typename T>
    static std::optional<std::vector<T>> ListFromJson(std::string_view text) {
        const auto elements = ArrayListFromJson(text);
        if (!elements) return std::nullopt;
        return ModuleGuard("JsonExtensions.listFromJson", [&] {
            std::vector<T> list(elements->size());
            for (size_t i = 0; i < list.size(); ++i)
                list[i] = Exactly<T>((*elements)[i]);
            return std::optional(std::move(list));
        });
    }

    static std::string ToJson(const engine::OrderedMap<std::string, std::string>& map);

private:
    template <typename T>
    static T Exactly(const engine::JsonValue& element) {
        if constexpr (std::is_same_v<T, std::string>) {
            return element.AsText();
        } else if constexpr (std::is_same_v<T, int64_t>) {
            return element.AsInteger();
        } else if constexpr (std::is_same_v<T, bool>) {
            return element.AsBool();
        } else if constexpr (std::is_same_v<T, double>) {
            if (element.Kind() == engine::JsonKind::Integer)
                throw engine::JsonError("expected a real number, found a whole one");
            return element.AsReal();
        } else {
            static_assert(std::is_same_v<T, engine::JsonValue>, "the reader gives no such element");
            return element;
        }
    }
};

}  // namespace platform
