#pragma once

#include "engine/graphics/color.h"
#include "engine/graphics/geometry.h"

#include <array>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

class FontLibrary;
struct Glyph;

struct TextStyle {
    // A font of the library: "Display" for titles and numbers, "Body" for everything else.
    std::string font = "Display";
    float size = 32;
    float outlineWidth = 0;
    Color outlineColor{0.25f, 0.12f, 0.08f, 1};
    // Where a shadow falls; none at (0, 0).
    Vec2 shadowOffset;
    Color shadowColor{0, 0, 0, 0.35f};
    // (0, 0) is lower left, (0.5, 0.5) the middle.
    Vec2 alignment{0.5f, 0.5f};
    // Extra height between lines and width between characters.
    float lineSpacing = 0, letterSpacing = 0;
    bool wrap = false;
    // The text shrinks down to this size to fit its rectangle. 0: it does not.
    float smallestSize = 0;

    friend bool operator==(const TextStyle&, const TextStyle&) = default;
};

// A placed character: its picture, the corners of the quad that shows it (lower left, upper left, upper
// right, lower right) and its colour.
struct TextCharacter {
    char32_t code = 0;
    const Glyph* glyph = nullptr;
    const Glyph* outline = nullptr;
    std::array<Vec2, 4> corners;
    Color color;               // tinted by the label's, unless it is
    bool hasOwnColor = false;  // given by a tag, which leaves the label only its opacity

    bool IsVisible() const { return glyph != nullptr; }
};

// A text with its characters placed in a rectangle.
struct TextLayout {
    std::vector<TextCharacter> characters;
    Vec2 size;           // of the text, not of the rectangle
    float fontSize = 0;  // after shrinking to fit
    int lineCount = 0;
};

// The next character of a UTF-8 text, moving on behind it. A byte that belongs to none counts as itself.
char32_t NextCharacter(std::string_view text, size_t& position);

TextLayout LayOutText(FontLibrary& fonts, std::string_view text, const TextStyle& style, const Rect& area);
// Without a rectangle to fit.
TextLayout LayOutText(FontLibrary& fonts, std::string_view text, const TextStyle& style);

}  // namespace engine
