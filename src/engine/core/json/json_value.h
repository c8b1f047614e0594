#pragma once

#include "engine/core/ordered_map.h"

#include <concepts>
#include <cstdint>
#include <iosfwd>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// Says what is wrong and where, but never what stands there: it may be a password.
class JsonError : public std::runtime_error {
public:
    using runtime_error::runtime_error;
};

enum class JsonKind { Null, Bool, Integer, Real, Text, Array, Object };
enum class JsonLayout { Compact, Indented };

// Any JSON value. Members keep their order, and 1 stays apart from 1.0. Records list their fields instead of
// walking one of these: see json_record.h.
//
//     JsonValue body = JsonObject{{"id", 7}, {"tags", JsonArray{"a", "b"}}};
//     body.Set("name", name);
//     if (const JsonValue* id = body.Find("id")) ...
class JsonValue {
public:
    using Array = std::vector<JsonValue>;
    using Object = OrderedMap<std::string, JsonValue>;

    JsonValue();
    JsonValue(std::nullptr_t);
    template <std::integral T>
    JsonValue(T number) : JsonValue(std::same_as<T, bool> ? JsonKind::Bool : JsonKind::Integer, number) {}
    // Written with the digits that a float has: 0.1, not 0.10000000149.
    JsonValue(float number);
    JsonValue(double number);
    JsonValue(std::string text);
    JsonValue(std::string_view text);
    JsonValue(const char* text);
    JsonValue(Array items);
    JsonValue(Object members);
    JsonValue(const JsonValue&);
    JsonValue(JsonValue&&) noexcept;
    JsonValue& operator=(JsonValue other) noexcept;
    ~JsonValue();

    // Throws JsonError with line and column. Of two members with one name the last counts.
    static JsonValue Parse(std::string_view text);
    // A broken letter is replaced, not a reason to lose the whole.
    std::string ToText(JsonLayout layout = JsonLayout::Compact) const;

    JsonKind Kind() const { return kind; }
    bool IsNull() const { return kind == JsonKind::Null; }
    bool IsBool() const { return kind == JsonKind::Bool; }
    bool IsNumber() const { return kind == JsonKind::Integer || kind == JsonKind::Real; }
    bool IsText() const { return kind == JsonKind::Text; }
    bool IsArray() const { return kind == JsonKind::Array; }
    bool IsObject() const { return kind == JsonKind::Object; }

    // Each throws JsonError for a value of another kind; only a whole number is also a real one.
    bool AsBool() const;
    int64_t AsInteger() const;
    double AsReal() const;
    const std::string& AsText() const;
    const Array& Items() const;
    Array& Items();
    const Object& Members() const;
    Object& Members();

    // None when there is no such member, or this is no object.
    const JsonValue* Find(std::string_view name) const;
    // The same, but null in place of none, so that reply["user"]["id"] is always safe.
    const JsonValue& operator[](std::string_view name) const;
    // These make an object, or an array, of null. A member that exists keeps its place.
    JsonValue& Set(const std::string& name, JsonValue value);
    JsonValue& Add(JsonValue item);

    // Kinds and the order of members count.
    bool operator==(const JsonValue& other) const;

private:
    JsonValue(JsonKind kind, int64_t integer);
    void Expect(JsonKind wanted) const;

    JsonKind kind = JsonKind::Null;
    int64_t integer = 0;
    double real = 0;
    std::string text;
    Array items;
    Object members;
};

using JsonArray = JsonValue::Array;
using JsonObject = JsonValue::Object;

// "a text", "a list": for messages.
std::string_view Describe(JsonKind kind);
// How tests show one.
void PrintTo(const JsonValue& value, std::ostream* stream);

}  // namespace engine
