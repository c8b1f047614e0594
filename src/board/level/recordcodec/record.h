#pragma once

#include <concepts>
#include <cstdint>
#include <map>
#include <optional>
#include <string_view>
#include <type_traits>
#include <vector>

// A record is a type that names its stored fields in their order, once for reading and writing, and once for
// the binary and the JSON form:
//
//     void Fields(auto& archive, MinMax& range) {
//         archive("min", range.min);
//         archive("max", range.max);
//     }
//
// An archive reads into the field or writes it. It gives false when a stored record ends before the field or
// does not name it; the field then keeps its value. Fields are only ever added at the end: that is all the
// versioning there is.
//
// The binary form also calls OnPreSerialized, OnPostSerialized, OnPreDeserialized and OnPostDeserialized of a
// record that has them.

namespace board {

class ContentConverter;

template <typename T, typename Archive>
concept Record = std::is_class_v<T> && requires(Archive& archive, T& record) {
    Fields(archive, record);
};

template <typename T>
inline constexpr bool isOptional = false;
template <typename T>
inline constexpr bool isOptional<std::optional<T>> = true;
template <typename T>
inline constexpr bool isVector = false;
template <typename T>
inline constexpr bool isVector<std::vector<T>> = true;
template <typename T>
inline constexpr bool isMap = false;
template <typename Key, typename Value>
inline constexpr bool isMap<std::map<Key, Value>> = true;
template <typename T>
inline constexpr bool isNumberList = false;
template <typename T>
inline constexpr bool isNumberList<std::vector<T>> = std::is_arithmetic_v<T> || std::is_enum_v<T>;

// Limits for what a stranger's file may ask for, far above what any level needs.
inline constexpr int32_t maxListLength = 10'000;
// Scores are the largest numbers; they are added up and multiplied.
inline constexpr int32_t maxNumber = 10'000'000;

// Enumerations that the board uses unchecked have an IsStorable of their own.
template <typename Enum>
constexpr bool IsKnownValue(Enum value) {
    if constexpr (requires { IsStorable(value); }) {
        return IsStorable(value);
    } else {
        return true;
    }
}

}  // namespace board
