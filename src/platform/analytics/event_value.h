#pragma once

#include "engine/core/json/json_value.h"
#include "engine/core/ordered_map.h"

#include <concepts>
#include <cstdint>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

namespace platform {

// Device: with the decimal separator of the player's phone.
enum class Culture { Invariant, Device };

// One value of an event, or none. It keeps its kind, for the senders treat the kinds differently.
class EventValue {
public:
    EventValue() = default;
    EventValue(bool flag) : value(flag) {}
    template <std::integral T>
    EventValue(T number) : value(static_cast<int64_t>(number)) {}
    EventValue(float number) : value(number) {}
    EventValue(double number) : value(number) {}
    EventValue(std::string text) : value(std::move(text)) {}
    EventValue(std::string_view text) : value(std::string(text)) {}
    EventValue(const char* text) : value(std::string(text)) {}
    // Several texts as one value. Its text is the JSON of the list, so the pieces can be told apart.
    static EventValue List(const std::vector<std::string>& pieces);

    bool IsNull() const { return std::holds_alternative<std::monostate>(value); }
    // None unless it is of that very kind.
    template <typename T>
    const T* GetIf() const {
        return std::get_if<T>(&value);
    }
    // Flags are "True" and "False"; none is empty.
    std::string ToString(Culture culture = Culture::Invariant) const;

    engine::JsonValue ToJson() const;
    // A fraction comes back as a double.
    static EventValue FromJson(const engine::JsonValue& json);

    bool operator==(const EventValue&) const = default;

private:
    // The last holds lists and objects only.
    std::variant<std::monostate, bool, int64_t, float, double, std::string, engine::JsonValue> value;
};

using EventValues = std::vector<EventValue>;
using ValueMap = engine::OrderedMap<std::string, EventValue>;
using TextMap = engine::OrderedMap<std::string, std::string>;

// Each text as a value of its own.
inline EventValues ValuesOf(const std::vector<std::string>& texts) {
    return {texts.begin(), texts.end()};
}

}  // namespace platform
