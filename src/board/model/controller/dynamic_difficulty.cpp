/*
 * Reads a difficulty from text and prints one; the whole text must be an integer, which is then
 * clamped, so "7" gives 3 and "2x" gives none.
 */
#include "board/model/controller/dynamic_difficulty.h"

#include <charconv>

#include <fmt/format.h>

namespace board {

std::optional<DynamicDifficulty> DynamicDifficulty::Parse(std::string_view text) {
    int value = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    if (error != std::errc{} || end != text.data() + text.size()) return std::nullopt;
    return FromInt(value);
}

std::string DynamicDifficulty::ToString() const {
    return fmt::format("[DynamicDifficulty: {}]", value);
}

}  // namespace board
