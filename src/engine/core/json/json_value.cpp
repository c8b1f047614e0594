/*
 * Keeps one JSON value as a kind and separate fields for the sorts of content, where the kind says
 * which field counts. The typed getters go through Expect, which throws when the kind differs,
 * while Find and operator[] answer softly, so a chain of lookups may run into nothing and end in
 * null. Set and Add turn a null into an object or an array first, and then use the same strict
 * getters.
 */
#include "engine/core/json/json_value.h"

#include <array>
#include <cstdlib>
#include <ostream>

#include <fmt/format.h>

namespace engine {

JsonValue::JsonValue() = default;
JsonValue::JsonValue(std::nullptr_t) {}
// A bool arrives here as 0 or 1 and shares the field with whole numbers, so only the kind tells
// true from 1.
JsonValue::JsonValue(JsonKind kind, int64_t integer) : kind(kind), integer(integer) {}
// fmt writes the fewest digits that give the float back, and strtod takes the double nearest to
// them.
JsonValue::JsonValue(float number) : JsonValue(std::strtod(fmt::format("{}", number).c_str(), nullptr)) {}
JsonValue::JsonValue(double number) : kind(JsonKind::Real), real(number) {}
JsonValue::JsonValue(std::string text) : kind(JsonKind::Text), text(std::move(text)) {}
JsonValue::JsonValue(std::string_view text) : JsonValue(std::string(text)) {}
JsonValue::JsonValue(const char* text) : JsonValue(std::string(text)) {}
JsonValue::JsonValue(Array items) : kind(JsonKind::Array), items(std::move(items)) {}
JsonValue::JsonValue(Object members) : kind(JsonKind::Object), members(std::move(members)) {}
JsonValue::JsonValue(const JsonValue&) = default;
JsonValue::JsonValue(JsonValue&&) noexcept = default;
JsonValue::~JsonValue() = default;

// By value, so that a value can be given one of its own parts.
JsonValue& JsonValue::operator=(JsonValue other) noexcept {
    kind = other.kind;
    integer = other.integer;
    real = other.real;
    text = std::move(other.text);
    items = std::move(other.items);
    members = std::move(other.members);
    return *this;
}

void JsonValue::Expect(JsonKind wanted) const {
    if (kind != wanted)
        throw JsonError(fmt::format("expected {}, found {}", Describe(wanted), Describe(kind)));
}

bool JsonValue::AsBool() const {
    Expect(JsonKind::Bool);
    return integer != 0;
}

int64_t JsonValue::AsInteger() const {
    Expect(JsonKind::Integer);
    return integer;
}

double JsonValue::AsReal() const {
    // Beyond 2^53 a double can't hold each whole number, so the result may be rounded.
    if (kind == JsonKind::Integer) return static_cast<double>(integer);
    Expect(JsonKind::Real);
    return real;
}

const std::string& JsonValue::AsText() const {
    Expect(JsonKind::Text);
    return text;
}

const JsonArray& JsonValue::Items() const {
    Expect(JsonKind::Array);
    return items;
}

JsonArray& JsonValue::Items() {
    Expect(JsonKind::Array);
    return items;
}

const JsonObject& JsonValue::Members() const {
    Expect(JsonKind::Object);
    return members;
}

JsonObject& JsonValue::Members() {
    Expect(JsonKind::Object);
    return members;
}

const JsonValue* JsonValue::Find(std::string_view name) const {
    // Needs no check of the kind: a value that is no object has no members, so the search ends at
    // end().
    const auto found = members.find(name);
    return found == members.end() ? nullptr : &found->second;
}

const JsonValue& JsonValue::operator[](std::string_view name) const {
    static const JsonValue null;
    const JsonValue* const found = Find(name);
    return found ? *found : null;
}

JsonValue& JsonValue::Set(const std::string& name, JsonValue value) {
    // Any other kind stays as it is, and Members() throws for it. The returned reference holds
    // until a new member is added, which may move the others.
    if (IsNull()) kind = JsonKind::Object;
    return Members()[name] = std::move(value);
}

JsonValue& JsonValue::Add(JsonValue item) {
    if (IsNull()) kind = JsonKind::Array;
    return Items().emplace_back(std::move(item));
}

// Compares the unused fields too, so they must keep their defaults when the kind changes from
// null.
bool JsonValue::operator==(const JsonValue& other) const = default;

std::string_view Describe(JsonKind kind) {
    // In the order of JsonKind, whose number is the index: Integer is 2 and gives "a whole
    // number". A new kind needs its name at the same place.
    constexpr std::array<std::string_view, 7> names{
        "null", "true or false", "a whole number", "a real number", "a text", "a list", "an object"};
    return names[static_cast<size_t>(kind)];
}

void PrintTo(const JsonValue& value, std::ostream* stream) {
    *stream << value.ToText();
}

}  // namespace engine
