/*
 * Turns a text into a colour: the table of names is tried first, with exact spelling, then the
 * hexadecimal forms.
 */
#include "engine/graphics/color.h"

#include <array>
#include <charconv>
#include <cstdint>
#include <utility>

namespace engine {
namespace {

constexpr std::array<std::pair<std::string_view, Color>, 12> names{{
    {"white", white},
    {"black", black},
    {"red", {1, 0, 0}},
    {"green", {0, 0.5f, 0}},
    {"lime", {0, 1, 0}},
    {"blue", {0, 0, 1}},
    {"yellow", {1, 1, 0}},
    {"orange", {1, 0.65f, 0}},
    {"purple", {0.5f, 0, 0.5f}},
    {"cyan", {0, 1, 1}},
    {"grey", {0.5f, 0.5f, 0.5f}},
    {"brown", {0.65f, 0.16f, 0.16f}},
}};

}  // namespace

std::optional<Color> ParseColor(std::string_view text) {
    for (const auto& [name, color] : names) {
        if (name == text) return color;
    }
    if (text.empty() || text[0] != '#' || (text.size() != 7 && text.size() != 9)) return std::nullopt;
    std::uint32_t value = 0;
    const char* end = text.data() + text.size();
    // Parsing stops at the first character that is no hexadecimal digit, so "#12345g" ends early
    // and gives nothing.
    if (std::from_chars(text.data() + 1, end, value, 16).ptr != end) return std::nullopt;
    // Six digits get an opaque alpha: "#ff8000" becomes 0xff8000ff, which gives 1, about 0.5, 0
    // and 1.
    if (text.size() == 7) value = value << 8 | 0xff;
    const auto channel = [value](int shift) { return static_cast<float>(value >> shift & 0xff) / 255; };
    return Color{channel(24), channel(16), channel(8), channel(0)};
}

}  // namespace engine
