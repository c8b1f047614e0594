#pragma once

#include "engine/core/enum_names.h"
#include "engine/core/iso_date.h"
#include "engine/core/json/json_value.h"

#include <limits>
#include <memory>
#include <optional>
#include <type_traits>

// A record lists its members once, in the order of the wire, for reading and writing alike:
//
//     struct Section {
//         std::optional<std::string> url;
//         int timeOutSec = 15;
//         void Fields(engine::JsonFields& fields) {
//             fields("url", url);
//             fields("timeOutSec", timeOutSec);
//         }
//     };
//     const auto section = engine::FromJsonText<Section>(text);
//
// docs/architecture.md tells the rest.

namespace engine {

// Omit: a member without a value is not written, and a null that is read changes nothing.
enum class JsonNulls { Write, Omit };
// How they are written; both forms are always read. Names needs EnumNames.
enum class JsonEnums { Numbers, Names };

struct JsonStyle {
    JsonNulls nulls = JsonNulls::Write;
    JsonEnums enums = JsonEnums::Numbers;
    DateKind dates = DateKind::Utc;
    JsonLayout layout = JsonLayout::Compact;
};

enum class JsonPresence { Absent, Null, Present };

namespace detail {

// Where in the whole a value stands, and the style that holds there.
struct JsonPlace {
    JsonPlace Member(std::string_view member) const { return {style, this, member}; }
    JsonPlace Item(size_t item) const { return {style, this, {}, item}; }
    [[noreturn]] void Fail(std::string_view problem) const;
    void Expect(const JsonValue& value, JsonKind kind) const;

    JsonStyle style;
    const JsonPlace* outer = nullptr;
    std::string_view name = {};
    std::optional<size_t> index = {};
};

template <typename T>
JsonValue WriteJson(const T& value, const JsonStyle& style);
template <typename T>
void ReadJson(const JsonValue& json, T& value, const JsonPlace& place);

}  // namespace detail

// What a record's Fields is handed. Reading finds a member by its exact name, else whatever its case; ignores
// members that are not listed; and leaves a field as it is when its member is absent, or null while the field
// cannot be.
class JsonFields {
public:
    explicit JsonFields(const JsonStyle& style);
    JsonFields(const JsonValue& object, const detail::JsonPlace& place);

    bool IsReading() const { return source != nullptr; }

    // Says what was read or written.
    template <typename T>
    JsonPresence operator()(std::string_view name, T& field) {
        return Visit(name, field, place.style);
    }
    // The same for a member, and all below it, that departs from the style of the whole: with
    // JsonNulls::Omit, JsonEnums::Names or DateKind::Local, say.
    template <typename T, typename... Choices>
    JsonPresence operator()(std::string_view name, T& field, Choices... choices) {
        JsonStyle style = place.style;
        (Choose(style, choices), ...);
        return Visit(name, field, style);
    }
    // Reading fails when it is absent or null.
    template <typename T>
    void Required(std::string_view name, T& field) {
        if ((*this)(name, field) != JsonPresence::Present && IsReading()) Fail(name, "it is missing");
    }
    // What is worked out from the fields: written, never read.
    template <typename T>
    void Derived(std::string_view name, const T& value) {
        if (!IsReading()) Put(name, detail::WriteJson(value, place.style), place.style);
    }
    // For a record's own checks: throws the JsonError that names this member.
    [[noreturn]] void Fail(std::string_view name, std::string_view problem) const;

    // The object that is read, or as far as it is written.
    const JsonValue& Object() const { return source ? *source : written; }
    JsonValue TakeWritten() { return std::move(written); }

private:
    template <typename T>
    JsonPresence Visit(std::string_view name, T& field, const JsonStyle& style) {
        if (!IsReading()) return Put(name, detail::WriteJson(field, style), style);
        const JsonValue* const member = Find(name);
        if (!member) return JsonPresence::Absent;
        if (!member->IsNull() || style.nulls == JsonNulls::Write)
            detail::ReadJson(*member, field, {style, &place, name});
        return member->IsNull() ? JsonPresence::Null : JsonPresence::Present;
    }
    const JsonValue* Find(std::string_view name) const;
    JsonPresence Put(std::string_view name, JsonValue value, const JsonStyle& style);
    static void Choose(JsonStyle& style, JsonNulls nulls) { style.nulls = nulls; }
    static void Choose(JsonStyle& style, JsonEnums enums) { style.enums = enums; }
    static void Choose(JsonStyle& style, DateKind dates) { style.dates = dates; }

    const JsonValue* source = nullptr;
    JsonValue written;
    detail::JsonPlace place;
};

template <typename T>
JsonValue ToJson(const T& value, const JsonStyle& style = {}) {
    return detail::WriteJson(value, style);
}

template <typename T>
std::string ToJsonText(const T& value, const JsonStyle& style = {}) {
    return ToJson(value, style).ToText(style.layout);
}

// Changes only what the JSON names; lists and maps are replaced whole. Like all reading it throws a JsonError
// that names the member: "teams[2].score: expected a whole number, found a list".
template <typename T>
void FromJsonInto(const JsonValue& json, T& value, const JsonStyle& style = {}) {
    detail::ReadJson(json, value, {style});
}

// A null in place of the whole is an error, unless T is an optional or a pointer.
template <typename T>
T FromJson(const JsonValue& json, const JsonStyle& style = {}) {
    T value{};
    FromJsonInto(json, value, style);
    return value;
}

template <typename T>
T FromJsonText(std::string_view text, const JsonStyle& style = {}) {
    return FromJson<T>(JsonValue::Parse(text), style);
}

namespace detail {

// Peers are lax about quotes, so a number or a flag may come as a text, and the other way round.
bool ReadJsonBool(const JsonValue& json, const JsonPlace& place);
int64_t ReadJsonInteger(const JsonValue& json, int64_t min, uint64_t max, const JsonPlace& place);
double ReadJsonReal(const JsonValue& json, const JsonPlace& place);
std::string ReadJsonText(const JsonValue& json, const JsonPlace& place);
Moment ReadJsonDate(const JsonValue& json, const JsonPlace& place);

template <typename T>
concept JsonRecord = requires(T record, JsonFields fields) {
    record.Fields(fields);
};
// A type with a form of its own, such as a version that is one text.
template <typename T>
concept JsonConverted = requires(const T value, JsonValue json) {
    json = value.ToJson();
    T::FromJson(json);
};
template <typename T>
concept JsonNullable = requires(T value) {
    *value;
    value.reset();
};
template <typename T>
concept JsonMap = requires {
    typename T::mapped_type;
};

template <typename T>
JsonValue WriteJson(const T& value, const JsonStyle& style) {
    if constexpr (JsonRecord<T>) {
        JsonFields fields(style);
        // One listing serves both ways, and changes nothing while it writes.
        const_cast<T&>(value).Fields(fields);
        return fields.TakeWritten();
    } else if constexpr (JsonConverted<T>) {
        return value.ToJson();
    } else if constexpr (std::is_enum_v<T>) {
        if constexpr (NamedEnum<T>) {
            const auto name = FindEnumName(EnumNames(value), static_cast<int64_t>(value));
            if (name && style.enums == JsonEnums::Names) return *name;
        }
        return static_cast<int64_t>(value);
    } else if constexpr (std::is_same_v<T, Moment>) {
        return ToIso8601(value, style.dates);
    } else if constexpr (JsonNullable<T>) {
        return value ? WriteJson(*value, style) : JsonValue();
    } else if constexpr (std::is_convertible_v<T, JsonValue>) {
        return value;
    } else if constexpr (JsonMap<T>) {
        JsonValue object = JsonObject();
        for (const auto& [key, member] : value)
            object.Set(ReadJsonText(WriteJson(key, {.enums = JsonEnums::Names}), {}),
                       WriteJson(member, style));
        return object;
    } else {
        static_assert(
            requires { value.begin(); }, "a record needs a member Fields(engine::JsonFields&)");
        JsonValue array = JsonArray();
        for (const auto& item : value)
            array.Add(WriteJson<typename T::value_type>(item, style));
        return array;
    }
}

template <typename T>
void ReadJsonNullable(const JsonValue& json, T& value, const JsonPlace& place) {
    if (json.IsNull()) return value.reset();
    using Held = std::remove_cvref_t<decltype(*value)>;
    if constexpr (requires { typename T::element_type; }) {
        auto held = std::make_unique<Held>();
        ReadJson(json, *held, place);
        value = std::move(held);
    } else {
        if (!value) value = Held();
        ReadJson(json, *value, place);
    }
}

template <typename T>
void ReadJsonCollection(const JsonValue& json, T& collection, const JsonPlace& place) {
    place.Expect(json, JsonMap<T> ? JsonKind::Object : JsonKind::Array);
    collection.clear();
    if constexpr (JsonMap<T>) {
        for (const auto& [name, member] : json.Members()) {
            typename T::key_type key{};
            ReadJson(name, key, place.Member(name));
            ReadJson(member, collection[key], place.Member(name));
        }
    } else {
        for (size_t i = 0; i < json.Items().size(); ++i) {
            typename T::value_type item{};
            ReadJson(json.Items()[i], item, place.Item(i));
            collection.insert(collection.end(), std::move(item));
        }
    }
}

template <typename T>
T ReadJsonEnum(const JsonValue& json, const JsonPlace& place) {
    if constexpr (NamedEnum<T>) {
        if (const auto named = json.IsText() ? ParseEnum<T>(json.AsText()) : std::nullopt) return *named;
    }
    std::underlying_type_t<T> number{};
    ReadJson(json, number, place);
    return static_cast<T>(number);
}

template <typename T>
void ReadJson(const JsonValue& json, T& value, const JsonPlace& place) {
    if constexpr (std::is_same_v<T, JsonValue>) {
        value = json;
    } else if constexpr (JsonNullable<T>) {
        ReadJsonNullable(json, value, place);
    } else if (json.IsNull() && place.outer) {
        return;
    } else if constexpr (JsonRecord<T>) {
        JsonFields fields(json, place);
        value.Fields(fields);
    } else if constexpr (JsonConverted<T>) {
        try {
            value = T::FromJson(json);
        } catch (const std::exception& error) {
            place.Fail(error.what());
        }
    } else if constexpr (std::is_same_v<T, bool>) {
        value = ReadJsonBool(json, place);
    } else if constexpr (std::is_integral_v<T>) {
        using Limits = std::numeric_limits<T>;
        value = static_cast<T>(ReadJsonInteger(json, Limits::min(), Limits::max(), place));
    } else if constexpr (std::is_floating_point_v<T>) {
        value = static_cast<T>(ReadJsonReal(json, place));
    } else if constexpr (std::is_enum_v<T>) {
        value = ReadJsonEnum<T>(json, place);
    } else if constexpr (std::is_same_v<T, std::string>) {
        value = ReadJsonText(json, place);
    } else if constexpr (std::is_same_v<T, Moment>) {
        value = ReadJsonDate(json, place);
    } else {
        ReadJsonCollection(json, value, place);
    }
}

}  // namespace detail
}  // namespace engine
