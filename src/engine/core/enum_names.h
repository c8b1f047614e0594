#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// An enumeration whose names are logged, stored or sent lists them in a function beside it, as its
// declaration does (inside a class, as a friend):
//
//     enum class Grade { None = -1, Low, High, Top = 10 };
//     constexpr std::string_view EnumNames(Grade) { return "None = -1, Low, High, Top = 10"; }

namespace engine {
namespace detail {

std::optional<std::string_view> FindEnumName(std::string_view names, int64_t value);
std::optional<int64_t> FindEnumValue(std::string_view names, std::string_view name);
std::vector<int64_t> ListEnumValues(std::string_view names);

}  // namespace detail

template <typename T>
concept NamedEnum = requires(T value) {
    std::string_view(EnumNames(value));
};

// A value without a name gives its number.
template <NamedEnum T>
std::string EnumName(T value) {
    const auto number = static_cast<int64_t>(value);
    const auto name = detail::FindEnumName(EnumNames(value), number);
    return name ? std::string(*name) : std::to_string(number);
}

// In the order of the list.
template <NamedEnum T>
std::vector<T> EnumValues() {
    std::vector<T> values;
    for (const int64_t number : detail::ListEnumValues(EnumNames(T{})))
        values.push_back(static_cast<T>(number));
    return values;
}

// The case of the letters does not count.
template <NamedEnum T>
std::optional<T> ParseEnum(std::string_view name) {
    const auto number = detail::FindEnumValue(EnumNames(T{}), name);
    return number ? std::optional(static_cast<T>(*number)) : std::nullopt;
}

}  // namespace engine
