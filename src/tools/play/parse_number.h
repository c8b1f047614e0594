#pragma once

#include <charconv>
#include <optional>
#include <string_view>

namespace tools {

// The whole word as a whole number, or none.
inline std::optional<int> ParseNumber(std::string_view word) {
    int number = 0;
    const char* const end = word.data() + word.size();
    const auto [stop, error] = std::from_chars(word.data(), end, number);
    return error == std::errc() && stop == end ? std::optional(number) : std::nullopt;
}

}  // namespace tools
