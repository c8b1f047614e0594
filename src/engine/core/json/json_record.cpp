/*
 * Holds the parts of JSON record reading and writing that do not depend on the field's type. The
 * readers turn a JSON value into a bool, number, text or date, accept some neighbouring kinds, and
 * otherwise fail through the JsonPlace they were given. A place links to the one around it, so the
 * path in an error is put together only when something fails. JsonFields looks members up in its
 * source while reading and collects them in its own object while writing.
 */
#include "engine/core/json/json_record.h"

#include "engine/core/encoding/utf8.h"
#include "engine/core/parse_number.h"

#include <cmath>
#include <utility>

#include <fmt/format.h>

namespace engine {
namespace detail {
namespace {

// Goes out to the whole, which has no path, and adds a step on the way back: "teams", then
// "teams[2]", then "teams[2].score".
std::string PathTo(const JsonPlace& place) {
    if (!place.outer) return "";
    const std::string path = PathTo(*place.outer);
    if (place.index) return fmt::format("{}[{}]", path, *place.index);
    return fmt::format("{}{}{}", path, path.empty() ? "" : ".", place.name);
}

template <typename Number>
std::optional<Number> NumberInText(const JsonValue& json) {
    return json.IsText() ? ParseNumber<Number>(Trim(json.AsText())) : std::nullopt;
}

int64_t WholeNumberOf(const JsonValue& json, const JsonPlace& place) {
    if (const auto number = NumberInText<int64_t>(json)) return *number;
    if (json.Kind() == JsonKind::Real) {
        const double real = json.AsReal();
        // 3.0 is taken as 3, while 3.5 goes on to Expect and fails there. The bound comes before
        // the cast because a double of 2^63 or more does not fit an int64_t.
        if (real == std::trunc(real) && std::abs(real) < 0x1p63) return static_cast<int64_t>(real);
    }
    place.Expect(json, JsonKind::Integer);
    return json.AsInteger();
}

}  // namespace

void JsonPlace::Fail(std::string_view problem) const {
    throw JsonError(outer ? fmt::format("{}: {}", PathTo(*this), problem) : std::string(problem));
}

void JsonPlace::Expect(const JsonValue& value, JsonKind kind) const {
    if (value.Kind() != kind)
        Fail(fmt::format("expected {}, found {}", Describe(kind), Describe(value.Kind())));
}

// Any integer but 0 is true. Other texts than the two words reach Expect, which throws.
bool ReadJsonBool(const JsonValue& json, const JsonPlace& place) {
    if (json.Kind() == JsonKind::Integer) return json.AsInteger() != 0;
    if (json.IsText() && EqualsIgnoringCase(json.AsText(), "true")) return true;
    if (json.IsText() && EqualsIgnoringCase(json.AsText(), "false")) return false;
    place.Expect(json, JsonKind::Bool);
    return json.AsBool();
}

int64_t ReadJsonInteger(const JsonValue& json, int64_t min, uint64_t max, const JsonPlace& place) {
    const int64_t number = WholeNumberOf(json, place);
    // max is unsigned so that one function serves every integer type. A plain comparison would
    // turn -1 into the largest uint64_t and refuse it; cmp_greater compares the true values.
    if (number < min || std::cmp_greater(number, max))
        place.Fail(fmt::format("expected a number from {} to {}", min, max));
    return number;
}

double ReadJsonReal(const JsonValue& json, const JsonPlace& place) {
    if (const auto number = NumberInText<double>(json)) return *number;
    // Whole numbers pass as well; Real is named here only for the error message.
    if (!json.IsNumber()) place.Expect(json, JsonKind::Real);
    return json.AsReal();
}

std::string ReadJsonText(const JsonValue& json, const JsonPlace& place) {
    if (json.IsNumber() || json.IsBool()) return json.ToText();
    place.Expect(json, JsonKind::Text);
    return json.AsText();
}

Moment ReadJsonDate(const JsonValue& json, const JsonPlace& place) {
    place.Expect(json, JsonKind::Text);
    // The style of this place decides whose clock a date without a zone shows.
    const auto date = ParseIso8601(json.AsText(), place.style.dates);
    if (!date) place.Fail("expected a date such as 2025-03-01T12:00:00Z");
    return *date;
}

}  // namespace detail

// For writing: source stays null, which is how IsReading tells the two ways apart. Starting with
// an empty object means a record that writes no member still gives an object.
JsonFields::JsonFields(const JsonStyle& style) : written(JsonObject()), place{style} {}

// For reading: only the object's address is kept, so it must outlive these fields.
JsonFields::JsonFields(const JsonValue& object, const detail::JsonPlace& place)
    : source(&object), place(place) {
    place.Expect(object, JsonKind::Object);
}

void JsonFields::Fail(std::string_view name, std::string_view problem) const {
    place.Member(name).Fail(problem);
}

// Only for reading, as it goes through source. An exact match wins wherever it stands; after that
// the first member that differs only in case is taken.
const JsonValue* JsonFields::Find(std::string_view name) const {
    if (const JsonValue* const exact = source->Find(name)) return exact;
    for (const auto& [other, member] : source->Members()) {
        if (EqualsIgnoringCase(other, name)) return &member;
    }
    return nullptr;
}

JsonPresence JsonFields::Put(std::string_view name, JsonValue value, const JsonStyle& style) {
    // Noted before the value is moved away, since the result still depends on it.
    const bool isNull = value.IsNull();
    if (isNull && style.nulls == JsonNulls::Omit) return JsonPresence::Absent;
    written.Set(std::string(name), std::move(value));
    return isNull ? JsonPresence::Null : JsonPresence::Present;
}

}  // namespace engine
