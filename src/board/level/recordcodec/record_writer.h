/*
 * Encodes records into one string of bytes, in the form that RecordReader takes apart. Write
 * chooses the form by type at compile time; for a record it calls Fields, which comes back through
 * operator() for each field, so nested records land in the same buffer. EncodeRecord is the way
 * in. A change to a form here needs the same change in RecordReader::Read.
 */
#pragma once

#include "board/level/recordcodec/record.h"

#include <bit>
#include <cstring>
#include <string>

namespace board {

// Writes records in the binary form of the level files. Little-endian, nothing between the fields; every
// record begins with its length, which is filled in at its end.
class RecordWriter {
public:
    static constexpr bool isReading = false;
    static constexpr bool isBinary = true;

    explicit RecordWriter(ContentConverter* converter = nullptr) : converter(converter) {}

    // Always true, as a field can be missing only when reading.
    template <typename T>
    bool operator()(std::string_view, T& field) {
        Write(field);
        return true;
    }
    // Takes a non-const reference because Fields is shared with reading and the hooks may change
    // the record.
    template <typename T>
    void Write(T& value);
    // For the entities that records name.
    ContentConverter& Converter() const { return *converter; }

    // Moves the buffer out, so it belongs after the last Write.
    std::string TakeBytes() { return std::move(bytes); }

private:
    void Append(const void* data, size_t size) { bytes.append(static_cast<const char*>(data), size); }
    void WriteCount(size_t count) {
        // The cast also carries the mark for none: -1 passed as size_t comes out as -1 again.
        const auto stored = static_cast<int32_t>(count);
        Append(&stored, sizeof stored);
    }

    ContentConverter* converter;
    std::string bytes;
};

static_assert(std::endian::native == std::endian::little, "level files are little-endian");

template <typename T>
void RecordWriter::Write(T& value) {
    if constexpr (std::is_same_v<T, bool>) {
        bytes.push_back(value ? 1 : 0);
    } else if constexpr (std::is_arithmetic_v<T> || std::is_enum_v<T>) {
        // The reader takes four bytes for each number or enumeration, so a double or an
        // enumeration of another size must not compile.
        static_assert(sizeof(T) == 4);
        Append(&value, sizeof value);
    } else if constexpr (std::is_same_v<T, std::string>) {
        WriteCount(value.size());
        Append(value.data(), value.size());
    } else if constexpr (isOptional<T>) {
        if (value) {
            Write(*value);
        } else if constexpr (std::is_same_v<typename T::value_type, std::string> ||
                             isNumberList<typename T::value_type>) {
            WriteCount(-1);
        } else {
            // There is no mark for an absent record or list of records.
            typename T::value_type empty;
            Write(empty);
        }
    } else if constexpr (isVector<T>) {
        WriteCount(value.size());
        // A vector<bool> hands out temporary proxies instead of bool references; they bind to
        // auto&& but could not be passed to Write.
        for (auto&& element : value) {
            if constexpr (std::is_same_v<T, std::vector<bool>>) {
                bytes.push_back(element ? 1 : 0);
            } else {
                Write(element);
            }
        }
    } else if constexpr (isMap<T>) {
        WriteCount(value.size());
        for (auto& entry : value) {
            // Keys inside a map are const, while Write wants a reference that it may change, hence
            // the copy.
            auto key = entry.first;
            Write(key);
            Write(entry.second);
        }
    } else {
        static_assert(Record<T, RecordWriter>);
        if constexpr (requires { value.OnPreSerialized(); }) value.OnPreSerialized();
        // An offset, not a pointer, because the string may move as it grows.
        const size_t start = bytes.size();
        WriteCount(0);
        Fields(*this, value);
        if constexpr (requires { value.OnPostSerialized(); }) value.OnPostSerialized();
        // Counts from the prefix itself: a record with one int32_t and one bool gets 4 + 4 + 1 =
        // 9. It has to be taken after all fields are written.
        const auto length = static_cast<int32_t>(bytes.size() - start);
        std::memcpy(bytes.data() + start, &length, sizeof length);
    }
}

template <typename T>
std::string EncodeRecord(T& record, ContentConverter* converter = nullptr) {
    RecordWriter writer(converter);
    writer.Write(record);
    return writer.TakeBytes();
}

}  // namespace board
