#pragma once

#include "engine/graphics/font_library.h"
#include "engine/graphics/text_layout.h"
#include "engine/graphics/text_tags.h"

#include <vector>

namespace engine {

// A text at one size, measured and broken into lines: the step between its tags and its layout.
class TextLines {
public:
    struct Letter {
        char32_t code = 0;
        size_t source = 0;
        const TextLook* look = nullptr;
        const Glyph* emoji = nullptr;
        SpriteRef sprite{};
        float advance = 0;
    };
    struct Line {
        size_t from = 0, to = 0;  // its letters, with the blanks and the break at its end
        float width = 0;          // without the blanks at which it wraps
        FontLibrary::LineMetrics metrics{};
    };

    // `size` is what the style's size was shrunk to. All of these outlive it.
    TextLines(FontLibrary& fonts, const TaggedText& text, const TextStyle& style, float size);

    void Break(float width);
    // Leaves what fits, and an ellipsis where something is missing.
    void Cut(Vec2 room);

    const std::vector<Letter>& Letters() const { return letters; }
    const std::vector<Line>& Lines() const { return lines; }
    Font FontOf(const TextLook& look) const;
    Vec2 Size() const;
    bool BrokeAWord() const { return brokeAWord; }
    // Where a sprite is drawn, from the pen's position on the base line.
    Rect AreaOfSprite(const Letter& letter) const;

private:
    void AddLetters(const TaggedText::Piece& piece);
    void AddSprite(const TaggedText::Piece& piece);
    float AdvanceOf(const Letter& letter, char32_t next) const;
    bool MayBreakBefore(size_t index) const;
    // Where the line that begins there ends.
    size_t EndOfLine(size_t from, float width);
    void AddLine(size_t from, size_t to);
    void EndInEllipsis(size_t from, float width);

    FontLibrary& fonts;
    const TextStyle& style;
    float size;
    std::vector<Letter> letters;
    std::vector<Line> lines;
    bool brokeAWord = false;
};

}  // namespace engine
