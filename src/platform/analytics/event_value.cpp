/*
 * Converts an event's value between its held kind, plain text and JSON. Both outward conversions
 * visit the variant and decide by the held type, while FromJson decides by the JSON kind and
 * restores the matching alternative. Plain values therefore never hide inside the JsonValue
 * alternative, and GetIf can find them.
 */
#include "platform/analytics/event_value.h"

#include "foundation/extensions/format.h"
#include "platform/analytics/analytics_utils.h"

namespace platform {

using engine::JsonKind;
using engine::JsonValue;

EventValue EventValue::List(const std::vector<std::string>& pieces) {
    // The array goes through FromJson and ends up as a composed value. An empty list stays an
    // empty array and does not become null.
    return FromJson(engine::JsonArray(pieces.begin(), pieces.end()));
}

std::string EventValue::ToString(Culture culture) const {
    return std::visit(
        [&]<typename T>(const T& held) -> std::string {
            if constexpr (std::is_same_v<T, std::monostate>) {
                return "";
            } else if constexpr (std::is_same_v<T, std::string>) {
                return held;
            } else if constexpr (std::is_same_v<T, JsonValue>) {
                return held.ToText();
            } else {
                // Only flags and numbers get here, so the culture never touches texts or lists.
                // With a decimal comma on the phone, 0.5 reads "0,5".
                const std::string text = foundation::Format("{0}", held);
                return culture == Culture::Device ? AnalyticsUtils::InDeviceCulture(text) : text;
            }
        },
        value);
}

JsonValue EventValue::ToJson() const {
    return std::visit(
        []<typename T>(const T& held) -> JsonValue {
            if constexpr (std::is_same_v<T, std::monostate>) {
                return nullptr;
            } else {
                // A float loses its kind on the way through JSON: it returns as a double and then
                // compares unequal to the original, as the variant's alternatives differ.
                return held;
            }
        },
        value);
}

EventValue EventValue::FromJson(const JsonValue& json) {
    switch (json.Kind()) {
        case JsonKind::Null:
            return {};
        case JsonKind::Bool:
            return json.AsBool();
        case JsonKind::Integer:
            return json.AsInteger();
        case JsonKind::Real:
            return json.AsReal();
        case JsonKind::Text:
            return json.AsText();
        case JsonKind::Array:
        case JsonKind::Object:
            break;
    }
    // No constructor takes a JsonValue, so the list or object is put into the variant directly.
    EventValue composed;
    composed.value.emplace<JsonValue>(json);
    return composed;
}

}  // namespace platform
