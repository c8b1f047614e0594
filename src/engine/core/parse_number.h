#pragma once

#include <charconv>
#include <optional>
#include <string_view>

namespace engine {

// The whole word as a number, or none.
template <typename Number = int>
std::optional<Number> ParseNumber(std::string_view word) {
    Number number = 0;
    const char* const end = word.data() + word.size();
    const auto [stop, error] = std::from_chars(word.data(), end, number);
    return error == std::errc() && stop == end ? std::optional(number) : std::nullopt;
}

}  // namespace engine
