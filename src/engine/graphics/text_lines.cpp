/*
 * Turns a tagged text into one flat run of letters and cuts that run into lines. The constructor
 * makes the letters and measures their advances; Break then picks the ranges that fit a width, and
 * Cut shortens the lines that Break left to a given room. Lines hold indices into the letters, so
 * the two must change together.
 */
#include "engine/graphics/text_lines.h"

#include "engine/core/encoding/utf8.h"
#include "engine/graphics/text_direction.h"
#include "engine/graphics/text_signs.h"

#include <algorithm>
#include <utility>

namespace engine {
namespace {

constexpr char32_t ellipsisCode = U'…', pictureCode = 0xfffc;
// Fractions of the font's size.
constexpr float spriteHeight = 1.1f, pictureMargin = 0.05f;
// So that a text fits the very size that was measured for it.
constexpr float roundingRoom = 0.01f;

// Chinese, Japanese and emoji: a line may end before or after these.
bool BreaksAnywhere(const TextLines::Letter& letter) {
    const char32_t code = letter.code;
    return letter.emoji || (code >= 0x3000 && code < 0x3130) || (code >= 0x3190 && code < 0xa000) ||
           (code >= 0xff00 && code < 0xfff0);
}

// MayBreakBefore asks this only after its test for a blank, so a full stop behind a blank may
// still begin a line.
bool NeverBeginsALine(char32_t code) {
    return std::u32string_view(U".,!?:;)、。，．！？：；）」』】》ー…").find(code) !=
           std::u32string_view::npos;
}

}  // namespace

TextLines::TextLines(FontLibrary& fonts, const TaggedText& text, const TextStyle& style, float size)
    : fonts(fonts), style(style), size(size) {
    for (const TaggedText::Piece& piece : text.pieces) {
        if (piece.sprite >= 0) AddSprite(piece);
        AddLetters(piece);
    }
    // Must come before the measuring, since an advance depends on the codes of a letter and its
    // neighbour as they stand then.
    JoinArabicLetters(letters);
    for (size_t i = 0; i < letters.size(); ++i)
        letters[i].advance = AdvanceOf(letters[i], i + 1 < letters.size() ? letters[i + 1].code : 0);
}

// Letters of one sign share its `source`, by which EndOfLine and EndInEllipsis know not to part
// them.
void TextLines::AddLetters(const TaggedText::Piece& piece) {
    const Font font = FontOf(piece.look);
    for (size_t position = 0; position < piece.text.size();) {
        const size_t source = piece.source + position, end = EndOfSign(piece.text, position);
        const std::string_view sign = piece.text.substr(position, end - position);
        if (const char32_t whole = CodeOfWholeSign(sign)) {
            letters.push_back({whole, source, &piece.look});
            position = end;
            continue;
        }
        const Glyph* emoji = fonts.FindEmoji(font, sign);
        while (position < end) {
            char32_t code = DecodeUtf8(piece.text, position);
            if (code == '\t') code = ' ';
            // A line break counts as unseen too, yet must stay, because EndOfLine ends lines at
            // it.
            if (code == '\n' || !IsUnseen(code)) letters.push_back({code, source, &piece.look, emoji});
            if (emoji) position = end;
        }
    }
}

void TextLines::AddSprite(const TaggedText::Piece& piece) {
    const auto index = static_cast<size_t>(piece.sprite);
    const SpriteRef sprite = index < style.sprites.size() ? style.sprites[index] : nullptr;
    const bool isShown = sprite && sprite->size.y > 0;
    // A question mark tells the designer that the label lacks the sprite.
    letters.push_back(
        {isShown ? pictureCode : U'?', piece.source, &piece.look, nullptr, isShown ? sprite : nullptr});
}

Font TextLines::FontOf(const TextLook& look) const {
    // Other sizes shrink in proportion: if the style's 40 became 30, a look of 20 gives 20 * 30 /
    // 40 = 15.
    return {style.font, look.size == style.size ? size : look.size * size / style.size, look.bold};
}

Rect TextLines::AreaOfSprite(const Letter& letter) const {
    const Font font = FontOf(*letter.look);
    const FontLibrary::LineMetrics line = fonts.LineOf(font);
    // AddSprite lets no sprite without a height through, so this can divide by it. At a font size
    // of 20, one of 50 by 25 becomes about 44 by 22.
    const Vec2 drawn = letter.sprite->size * (font.size * spriteHeight / letter.sprite->size.y);
    return {font.size * pictureMargin, (line.ascent - line.descent - drawn.y) / 2, drawn.x, drawn.y};
}

float TextLines::AdvanceOf(const Letter& letter, char32_t next) const {
    if (letter.code == '\n') return 0;
    const Font font = FontOf(*letter.look);
    if (!letter.sprite && !letter.emoji) return fonts.Advance(font, letter.code, next) + style.letterSpacing;
    const Rect area = letter.emoji ? letter.emoji->area : AreaOfSprite(letter);
    return area.Right() + font.size * pictureMargin + style.letterSpacing;
}

bool TextLines::MayBreakBefore(size_t index) const {
    const Letter &before = letters[index - 1], &letter = letters[index];
    if (before.code == ' ') return true;
    return (BreaksAnywhere(before) || BreaksAnywhere(letter)) && !NeverBeginsALine(letter.code);
}

// With advances of 10 and a width of 30, "ab cd" runs over at "c", where the blank before it
// allows a break, so the line ends at index 3 and keeps its blank.
size_t TextLines::EndOfLine(size_t from, float width) {
    size_t lastBreak = from;
    float taken = 0;
    for (size_t i = from; i < letters.size(); ++i) {
        const Letter& letter = letters[i];
        if (letter.code == '\n') return i + 1;
        taken += letter.advance;
        // Blanks hang over the edge, and accents stay with their letters.
        if (i == from || letter.code == ' ' || letter.source == letters[i - 1].source) continue;
        // Noted before the width is tested, so that the very letter that runs over can begin the
        // next line.
        if (MayBreakBefore(i)) lastBreak = i;
        if (taken <= width + roundingRoom) continue;
        if (lastBreak > from) return lastBreak;
        // There was no place to break. The line's first sign is never tested, so the line keeps at
        // least that one and Break moves on.
        brokeAWord = true;
        return i;
    }
    return letters.size();
}

void TextLines::AddLine(size_t from, size_t to) {
    Line line{from, to};
    // True where the line ended for lack of room. Blanks at its end then add no width, while those
    // between words are counted with the next letter.
    const bool wraps = to < letters.size() && to > from && letters[to - 1].code != '\n';
    const TextLook* measured = nullptr;
    float taken = 0;
    for (size_t i = from; i < to; ++i) {
        taken += letters[i].advance;
        if (!wraps || letters[i].code != ' ') line.width = taken;
        // Metrics are asked for only where the look changes, not for each letter.
        if (std::exchange(measured, letters[i].look) == letters[i].look) continue;
        const FontLibrary::LineMetrics metrics = fonts.LineOf(FontOf(*measured));
        line.metrics = {std::max(line.metrics.ascent, metrics.ascent),
                        std::max(line.metrics.descent, metrics.descent)};
    }
    if (from == to) line.metrics = fonts.LineOf({style.font, size});
    lines.push_back(line);
}

void TextLines::Break(float width) {
    lines.clear();
    for (size_t from = 0; from < letters.size(); from = lines.back().to)
        AddLine(from, EndOfLine(from, width));
    // An empty text still has one line, and "a\n" has two, the second of them empty.
    if (letters.empty() || letters.back().code == '\n') AddLine(letters.size(), letters.size());
}

void TextLines::Cut(Vec2 room) {
    const std::vector<Letter> allLetters = std::exchange(letters, {});
    const std::vector<Line> allLines = std::exchange(lines, {});
    const auto heightOf = [](const Line& line) { return line.metrics.ascent + line.metrics.descent; };
    float height = 0;
    for (size_t i = 0; i < allLines.size(); ++i) {
        const Line& line = allLines[i];
        // The height includes the gap below the line. With lines of 20, gaps of 5 and room for 50,
        // the second line leaves 50, a third would need 70, and so the second is the last. The
        // first line stays however little room there is.
        height += heightOf(line) + style.lineSpacing;
        const bool isLast =
            i + 1 < allLines.size() && height + heightOf(allLines[i + 1]) > room.y + roundingRoom;
        const size_t from = letters.size();
        letters.insert(letters.end(), allLetters.begin() + static_cast<long>(line.from),
                       allLetters.begin() + static_cast<long>(line.to));
        // If all that goes missing is the empty line after a final break, `line.to` is already the
        // end and no ellipsis is added.
        if (line.width > room.x + roundingRoom || (isLast && line.to < allLetters.size())) {
            EndInEllipsis(from, room.x);
            AddLine(from, letters.size());
        } else {
            // Earlier lines may have changed their length, so the range is counted anew in the
            // rebuilt letters.
            lines.push_back({from, letters.size(), line.width, line.metrics});
        }
        if (isLast) return;
    }
}

void TextLines::EndInEllipsis(size_t from, float width) {
    if (letters.size() == from) return;
    Letter ellipsis{ellipsisCode, letters.back().source, letters.back().look};
    ellipsis.advance = AdvanceOf(ellipsis, 0);
    float taken = ellipsis.advance;
    for (size_t i = from; i < letters.size(); ++i)
        taken += letters[i].advance;
    // Blanks and the line break go even if there is room, so that the ellipsis follows a visible
    // letter directly.
    while (letters.size() > from &&
           (taken > width || letters.back().code == ' ' || letters.back().code == '\n')) {
        // Sign by sign.
        ellipsis.source = letters.back().source;
        for (; letters.size() > from && letters.back().source == ellipsis.source; letters.pop_back())
            taken -= letters.back().advance;
    }
    // The ellipsis takes the look of the letter it now follows, and so has to be measured again.
    if (letters.size() > from) ellipsis.look = letters.back().look;
    ellipsis.advance = AdvanceOf(ellipsis, 0);
    letters.push_back(ellipsis);
}

Vec2 TextLines::Size() const {
    // Each line adds a gap, but there is one gap fewer than lines; this start takes the extra one
    // back.
    Vec2 total{0, -style.lineSpacing};
    for (const Line& line : lines)
        total = {std::max(total.x, line.width),
                 total.y + line.metrics.ascent + line.metrics.descent + style.lineSpacing};
    return total;
}

}  // namespace engine
