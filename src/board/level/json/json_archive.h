/*
 * Converts records to and from JSON text by handing an archive object to Fields, which passes it
 * names and fields. JsonWriter and JsonReader answer the same call, and nested records recurse
 * through a new archive that keeps the converter. WriteJson and ReadJson are the entry points.
 * While reading, types, ranges, enumeration values and list lengths are checked, and a mismatch is
 * thrown as LevelFormatError.
 */
#pragma once

#include "board/level/convert/level_format_error.h"
#include "board/level/json/json.h"
#include "board/level/recordcodec/record.h"

#include <algorithm>
#include <cctype>
#include <cmath>
#include <limits>

// The JSON form of the records that recordcodec/ stores as bytes. For the .cpp files of this folder only.

namespace board {

// Writes records as objects with every member, absent ones as null.
class JsonWriter {
public:
    static constexpr bool isReading = false;
    static constexpr bool isBinary = false;

    JsonWriter(Json& object, ContentConverter* converter) : object(object), converter(converter) {
        // Lets a record without members come out as {} and not as null.
        object = Json::object();
    }

    template <typename T>
    bool operator()(std::string_view name, T& field) {
        object.emplace(std::string(name), ToJson(field));
        return true;
    }
    // Needs a converter to have been given: WriteJson and ReadJson default to null, which this
    // would dereference.
    ContentConverter& Converter() const { return *converter; }

private:
    template <typename T>
    Json ToJson(T& value) const {
        if constexpr (std::is_enum_v<T>) {
            return static_cast<int32_t>(value);
        } else if constexpr (std::is_arithmetic_v<T> || std::is_same_v<T, std::string> || isNumberList<T>) {
            return value;
        } else if constexpr (isOptional<T>) {
            return value ? ToJson(*value) : Json();
        } else if constexpr (isVector<T>) {
            // An empty vector must become [], because the reader takes a null list as not named.
            Json list = Json::array();
            for (auto& element : value)
                list.push_back(ToJson(element));
            return list;
        } else {
            Json record;
            JsonWriter writer(record, converter);
            Fields(writer, value);
            return record;
        }
    }

    Json& object;
    ContentConverter* converter;
};

// Reads records from objects: members in any order, unknown ones ignored, names that differ in case only
// accepted. A list that is null counts as not named.
class JsonReader {
public:
    static constexpr bool isReading = true;
    static constexpr bool isBinary = false;

    JsonReader(const ParsedJson& object, ContentConverter* converter) : object(object), converter(converter) {
        if (!object.is_object()) throw Expected("an object", object);
    }

    template <typename T>
    bool operator()(std::string_view name, T& field) {
        const ParsedJson* const member = Find(name);
        // False tells the caller that the field was left as it was. A null optional goes on to
        // Read, which resets it; null for a number, a text or a nested record is refused there.
        if (!member || (isVector<T> && member->is_null())) return false;
        ReadAt(name, [&] { Read(*member, field); });
        return true;
    }
    ContentConverter& Converter() const { return *converter; }

private:
    static LevelFormatError Expected(std::string_view what, const ParsedJson& found) {
        return LevelFormatError(fmt::format("{} expected, {} found", what, found.type_name()));
    }
    static int32_t ReadNumber(const ParsedJson& json) {
        if (!json.is_number_integer()) throw Expected("a whole number", json);
        const auto number = json.get<int64_t>();
        // Narrowing must keep the value: 4294967301 becomes 5 and is refused. 18446744073709551615
        // reads as -1, which narrows unchanged, so only the sign check catches it.
        const auto narrowed = static_cast<int32_t>(number);
        // The largest unsigned numbers come out negative.
        if (narrowed != number || (json.is_number_unsigned() && number < 0)) {
            throw LevelFormatError(fmt::format("{} is out of range", json.dump()));
        }
        return narrowed;
    }
    const ParsedJson* Find(std::string_view name) const {
        // The exact name goes first, so it wins over a member that differs in case, and the usual
        // lookup avoids the scan below.
        if (const auto found = object.find(name); found != object.end()) return &*found;
        // The letters are unsigned because std::tolower is undefined for negative values, which
        // bytes outside ASCII may be.
        const auto sameLetter = [](unsigned char a, unsigned char b) {
            return std::tolower(a) == std::tolower(b);
        };
        // Keys are sorted, so among several that differ in case only the first in byte order wins:
        // "WIDTH" before "Width".
        for (const auto& [key, value] : object.items()) {
            if (std::ranges::equal(key, name, sameLetter)) return &value;
        }
        return nullptr;
    }

    template <typename T>
    void Read(const ParsedJson& json, T& value) const;

    const ParsedJson& object;
    ContentConverter* converter;
};

// Chooses the conversion at compile time by the type of the field. Whatever fits none of the cases
// has to be a record, which the static_assert enforces.
template <typename T>
void JsonReader::Read(const ParsedJson& json, T& value) const {
    if constexpr (std::is_same_v<T, bool>) {
        if (!json.is_boolean()) throw Expected("true or false", json);
        value = json.get<bool>();
    } else if constexpr (std::is_same_v<T, int32_t>) {
        value = ReadNumber(json);
        // A second bound for plain numbers only; enumerations go by IsKnownValue instead.
        if (value < -maxNumber || value > maxNumber) {
            throw LevelFormatError(fmt::format("{} is out of range", value));
        }
    } else if constexpr (std::is_same_v<T, float>) {
        if (!json.is_number()) throw Expected("a number", json);
        // Read as a double first, so that 1e300 is refused before the cast, which is undefined for
        // values outside the range of float.
        const auto number = json.get<double>();
        if (std::abs(number) > std::numeric_limits<float>::max()) {
            throw LevelFormatError(fmt::format("{} is out of range", number));
        }
        value = static_cast<float>(number);
    } else if constexpr (std::is_enum_v<T>) {
        value = static_cast<T>(ReadNumber(json));
        if (!IsKnownValue(value))
            throw LevelFormatError(fmt::format("unknown value {}", json.get<int64_t>()));
    } else if constexpr (std::is_same_v<T, std::string>) {
        if (!json.is_string()) throw Expected("a text", json);
        value = json.get_ref<const std::string&>();
    } else if constexpr (isOptional<T>) {
        if (json.is_null()) {
            value.reset();
        } else {
            // emplace drops the old content, so a nested record is read over its defaults and not
            // over earlier values.
            Read(json, value.emplace());
        }
    } else if constexpr (isVector<T>) {
        if (!json.is_array()) throw Expected("a list", json);
        // Checked before reserve, so that an overlong list is refused before memory is claimed for
        // it.
        if (json.size() > maxListLength)
            throw LevelFormatError(fmt::format("a list of {} elements", json.size()));
        value.clear();
        value.reserve(json.size());
        for (size_t i = 0; i < json.size(); ++i) {
            // Starting anew for each element keeps members that one element does not name from
            // taking the values of the element before. A local also works for std::vector<bool>,
            // whose elements cannot bind to a bool&.
            typename T::value_type element{};
            ReadAt(i, [&] { Read(json[i], element); });
            value.push_back(std::move(element));
        }
    } else {
        static_assert(Record<T, JsonReader>);
        JsonReader reader(json, converter);
        Fields(reader, value);
    }
}

// Gives compact text without line breaks. Bytes that are not valid UTF-8 become replacement
// characters, where the library's default would throw.
template <typename T>
std::string WriteJson(T& record, ContentConverter* converter = nullptr) {
    Json object;
    JsonWriter writer(object, converter);
    Fields(writer, record);
    // Texts of binary levels may hold anything.
    return object.dump(-1, ' ', false, Json::error_handler_t::replace);
}

template <typename T>
T ReadJson(std::string_view text, ContentConverter* converter = nullptr) {
    ParsedJson object;
    try {
        object = ParsedJson::parse(text);
    } catch (const ParsedJson::exception& error) {
        throw LevelFormatError(fmt::format("no JSON text: {}", error.what()));
    }
    T record;
    // Valid JSON that is not an object, such as [], passes the parse and is refused by this
    // constructor.
    JsonReader reader(object, converter);
    Fields(reader, record);
    return record;
}

}  // namespace board
