#pragma once

#include "engine/core/enum_names.h"
#include "foundation/extensions/choices.h"

#include <algorithm>
#include <vector>

// Stepping through an enumeration by its numbers, negative ones last, and round again.

namespace foundation {
namespace detail {

// A value with two names counts once, or stepping would never leave it.
template <engine::NamedEnum T>
std::vector<T> SortedValues() {
    std::vector<T> values = engine::EnumValues<T>();
    std::ranges::sort(values, {}, [](T value) { return static_cast<uint64_t>(value); });
    values.erase(std::ranges::unique(values).begin(), values.end());
    return values;
}

}  // namespace detail

// A value without a name steps to the first.
template <engine::NamedEnum T>
T NextOrFirst(T value) {
    const std::vector<T> values = detail::SortedValues<T>();
    return std::ranges::count(values, value) > 0 ? *NextOrFirst(values, value) : values.at(0);
}

// A value without a name gives zero, and a warning.
template <engine::NamedEnum T>
T PrevOrLast(T value) {
    const std::vector<T> values = detail::SortedValues<T>();
    const T* const previous = PrevOrLast(values, value);
    return previous ? *previous : T{};
}

}  // namespace foundation
