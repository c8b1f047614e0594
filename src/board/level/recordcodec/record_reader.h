/*
 * Decodes binary records into C++ objects. The constructor reads the length and narrows the view
 * to that record; each field that Fields names is then taken off the front, so the order of the
 * names must be the stored order. Read chooses the form by the field's type at compile time and
 * gives a nested record a reader of its own. DecodeRecord is the way in, and input that fails a
 * check throws LevelFormatError.
 */
#pragma once

#include "board/level/convert/level_format_error.h"
#include "board/level/recordcodec/record.h"

#include <cmath>
#include <cstring>
#include <string>

namespace board {

// Reads one record in the binary form of the level files (see RecordWriter). Nothing in the bytes is trusted:
// no read leaves the record that it belongs to, and nothing is allocated for more elements than the record
// can hold.
class RecordReader {
public:
    static constexpr bool isReading = true;
    static constexpr bool isBinary = true;

    // The bytes begin with the record and may go on after it.
    explicit RecordReader(std::string_view bytes, ContentConverter* converter = nullptr)
        : rest(bytes), converter(converter) {
        // The length includes its own four bytes: a record with a single int32_t has length 8, and
        // one without fields has 4.
        const auto length = Take<int32_t>();
        // The test against 4 also stops negative lengths before the cast to size_t would make them
        // huge.
        if (length < 4 || static_cast<size_t>(length) > bytes.size()) {
            throw LevelFormatError(
                fmt::format("a record of {} bytes, where {} are left", length, bytes.size()));
        }
        size = static_cast<size_t>(length);
        rest = bytes.substr(4, size - 4);
    }

    template <typename T>
    bool operator()(std::string_view name, T& field) {
        // Only an end exactly between two fields counts as an older, shorter record. One inside a
        // field throws in TakeBytes.
        if (rest.empty()) return false;
        ReadAt(name, [&] { Read(field); });
        return true;
    }
    // The whole record, from its first field on.
    template <typename T>
    void ReadFields(T& record) {
        if constexpr (requires { record.OnPreDeserialized(); }) record.OnPreDeserialized();
        Fields(*this, record);
        if constexpr (requires { record.OnPostDeserialized(); }) record.OnPostDeserialized();
    }
    // For the entities that records name.
    ContentConverter& Converter() const { return *converter; }

private:
    template <typename T>
    void Read(T& value);
    template <typename T>
    void ReadList(std::vector<T>& list, int32_t count);
    template <typename Key, typename Value>
    void ReadMap(std::map<Key, Value>& map, int32_t count);

    std::string_view TakeBytes(size_t count) {
        // Needed because substr would quietly return fewer bytes, and Take would then copy past
        // the end.
        if (count > rest.size()) {
            throw LevelFormatError(fmt::format("{} bytes expected, {} left", count, rest.size()));
        }
        const std::string_view taken = rest.substr(0, count);
        rest.remove_prefix(count);
        return taken;
    }
    template <typename T>
    T Take() {
        T value;
        // Copied rather than cast, since a value may start at any address in the bytes.
        std::memcpy(&value, TakeBytes(sizeof value).data(), sizeof value);
        return value;
    }

    // Only a view: the bytes must outlive the reader.
    std::string_view rest;
    // The full stored length, prefix included, by which an outer reader skips this record.
    size_t size = 0;
    ContentConverter* converter;
};

template <typename T>
void RecordReader::Read(T& value) {
    if constexpr (std::is_same_v<T, bool>) {
        value = Take<uint8_t>() != 0;
    } else if constexpr (std::is_same_v<T, int32_t>) {
        value = Take<int32_t>();
        if (value < -maxNumber || value > maxNumber) {
            throw LevelFormatError(fmt::format("{} is out of range", value));
        }
    } else if constexpr (std::is_same_v<T, float>) {
        value = Take<float>();
        // Infinity and NaN are refused here, so later arithmetic does not start from them.
        if (!std::isfinite(value)) throw LevelFormatError("a finite number expected");
    } else if constexpr (std::is_enum_v<T>) {
        value = static_cast<T>(Take<int32_t>());
        if (!IsKnownValue(value)) {
            throw LevelFormatError(fmt::format("unknown value {}", static_cast<int32_t>(value)));
        }
    } else if constexpr (isOptional<T>) {
        using Value = typename T::value_type;
        // Only texts and number lists can be stored as absent. Other optionals always come out
        // with a value, so an absent record returns as an empty one.
        if constexpr (std::is_same_v<Value, std::string> || isNumberList<Value>) {
            int32_t count;
            if (rest.size() >= sizeof count) {
                // The count is only looked at, not taken: unless it is -1, Read below needs it
                // again. With fewer than four bytes left, that Read throws.
                std::memcpy(&count, rest.data(), sizeof count);
                if (count == -1) {
                    rest.remove_prefix(sizeof count);
                    value.reset();
                    return;
                }
            }
        }
        Read(value.emplace());
    } else if constexpr (std::is_same_v<T, std::string>) {
        const auto count = Take<int32_t>();
        if (count < 0) throw LevelFormatError(fmt::format("a text of {} bytes", count));
        value = TakeBytes(static_cast<size_t>(count));
    } else if constexpr (isVector<T>) {
        const auto count = Take<int32_t>();
        // Numbers mark "none" by -1; lists of records have no mark of their own.
        const bool isNone = isNumberList<T> ? count == -1 : count < 0;
        // None and empty both become an empty list here. For numbers a count of -2 is still passed
        // on, and ReadList refuses it.
        ReadList(value, isNone ? 0 : count);
    } else if constexpr (isMap<T>) {
        ReadMap(value, Take<int32_t>());
    } else {
        static_assert(Record<T, RecordReader>);
        // Starts at the unread part of this record, so a nested length that reaches beyond it is
        // refused by the constructor.
        RecordReader record(rest, converter);
        record.ReadFields(value);
        // Skips the stored length, not just what was read, so fields that were added later and are
        // unknown here are passed over.
        rest.remove_prefix(record.size);
    }
}

template <typename T>
void RecordReader::ReadList(std::vector<T>& list, int32_t count) {
    // The least that one element can take: a bool is one byte, and all else starts with a
    // four-byte number, count or length. Ten int32_t with 39 bytes left fail, as 40 are needed.
    // The check must stay before reserve.
    constexpr size_t smallest = std::is_same_v<T, bool> ? 1 : 4;
    if (count < 0 || count > maxListLength || static_cast<size_t>(count) * smallest > rest.size()) {
        throw LevelFormatError(
            fmt::format("a list of {} elements, where {} bytes are left", count, rest.size()));
    }
    list.clear();
    list.reserve(static_cast<size_t>(count));
    for (int32_t i = 0; i < count; ++i) {
        T element{};
        ReadAt(static_cast<size_t>(i), [&] { Read(element); });
        list.push_back(std::move(element));
    }
}

template <typename Key, typename Value>
void RecordReader::ReadMap(std::map<Key, Value>& map, int32_t count) {
    // Nothing is reserved for a map, so the count is not compared with the bytes left; entries
    // that run out throw while being read. A negative count gives an empty map.
    if (count > maxListLength) throw LevelFormatError(fmt::format("a dictionary of {} entries", count));
    map.clear();
    for (int32_t i = 0; i < count; ++i) {
        ReadAt(static_cast<size_t>(i), [&] {
            Key key{};
            Read(key);
            // The value is read straight into its place in the map. A repeated key throws instead
            // of replacing the first entry.
            const auto [entry, isNew] = map.try_emplace(std::move(key));
            if (!isNew) throw LevelFormatError("a key that came before");
            Read(entry->second);
        });
    }
}

template <typename T>
T DecodeRecord(std::string_view bytes, ContentConverter* converter = nullptr) {
    RecordReader reader(bytes, converter);
    // Fields that the stored record lacks keep the values they get here. Bytes after the record
    // are ignored.
    T record;
    reader.ReadFields(record);
    return record;
}

}  // namespace board
