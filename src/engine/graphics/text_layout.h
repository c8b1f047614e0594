#pragma once

#include "engine/graphics/color.h"
#include "engine/graphics/font_material.h"
#include "engine/graphics/geometry.h"
#include "engine/graphics/sprite.h"

#include <array>
#include <optional>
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
    bool bold = false, underlined = false;
    float outlineWidth = 0;
    Color outlineColor{0.25f, 0.12f, 0.08f, 1};
    // Where a shadow falls; none at (0, 0).
    Vec2 shadowOffset;
    Color shadowColor{0, 0, 0, 0.35f};
    // In place of the outline and the shadow above.
    std::optional<FontMaterial> material;
    // (0, 0) is lower left, (0.5, 0.5) the middle.
    Vec2 alignment{0.5f, 0.5f};
    // Extra height between lines and width between characters.
    float lineSpacing = 0, letterSpacing = 0;
    bool wrap = false;
    // The text shrinks down to this size to fit its rectangle. 0: it does not.
    float smallestSize = 0;
    // What still doesn't fit is cut off and ends in "…".
    bool ellipsis = false;
    // How much larger it is shown: the characters are drawn from pictures that are so much finer. A label
    // knows it by itself.
    float magnification = 1;
    // Off for whatever other people wrote: names, messages.
    bool tags = true;
    // What <sprite=0>, <sprite=1> and so on show.
    std::vector<SpriteRef> sprites;

    friend bool operator==(const TextStyle&, const TextStyle&) = default;
};

// A placed character: its picture, the corners of the quad that shows it (lower left, upper left, upper
// right, lower right) and its colour. Blanks and line breaks are characters without a picture.
struct TextCharacter {
    char32_t code = 0;
    const Glyph* glyph = nullptr;
    const Glyph* outline = nullptr;
    SpriteRef sprite;  // in place of a glyph
    std::array<Vec2, 4> corners;
    Color color;               // tinted by the label's, unless it is
    bool hasOwnColor = false;  // given by a tag or the picture, which leaves the label only its opacity
    Rect cell;                 // its share of the line
    size_t source = 0;         // where its sign begins in the text, in bytes
    int link = -1;

    bool IsVisible() const { return glyph || sprite; }
};

struct TextLine {
    Rect area;
    size_t from = 0, to = 0;  // its characters
};

struct TextUnderline {
    Rect area;
    Color color;  // as a character's
    bool hasOwnColor = false;
};

// A text with its characters placed in a rectangle.
struct TextLayout {
    std::vector<TextCharacter> characters;
    std::vector<TextLine> lines;  // at least one
    std::vector<TextUnderline> underlines;
    std::vector<std::string> links;
    Vec2 size;           // of the text, not of the rectangle
    float fontSize = 0;  // after shrinking to fit
    size_t sourceSize = 0;

    // Of the style or its material.
    float outlineWidth = 0;
    Color outlineColor;
    Vec2 shadowOffset;
    Color shadowColor;

    // The id of the link at that point.
    std::optional<std::string> LinkAt(Vec2 point) const;
    // Where a caret stands before that byte of the text, as high as its line and without width; and the byte
    // before which it stands nearest to a point.
    Rect CaretBefore(size_t source) const;
    size_t SourceAt(Vec2 point) const;
};

TextLayout LayOutText(FontLibrary& fonts, std::string_view text, const TextStyle& style, const Rect& area);
// Without a rectangle to fit.
TextLayout LayOutText(FontLibrary& fonts, std::string_view text, const TextStyle& style);

// The size of all of it, neither shrunk nor cut. A style that wraps does so at the width, if there is one.
Vec2 MeasureText(FontLibrary& fonts, std::string_view text, const TextStyle& style,
                 std::optional<float> width = std::nullopt);

}  // namespace engine
