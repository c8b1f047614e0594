/*
 * Turns a text with a style into placed characters, lines and underlines, and answers where carets
 * and links lie in the result. The text is split into pieces of one look, broken into lines at a
 * trial size, and tried again smaller until it fits or may shrink no further. Only then does the
 * typesetter place the letters, from the top line down, with y growing upwards. It makes one
 * character for each letter, in the order of the text even where a line is drawn in another; the
 * lines' index ranges and the caret searches rely on that.
 */
#include "engine/graphics/text_layout.h"

#include "engine/graphics/font_library.h"
#include "engine/graphics/text_direction.h"
#include "engine/graphics/text_lines.h"
#include "engine/graphics/text_tags.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <utility>

namespace engine {
namespace {

constexpr float unlimited = std::numeric_limits<float>::infinity();
// Fractions of the font's size.
constexpr float underlineDepth = 0.17f, underlineThickness = 0.07f;

TaggedText Tagged(std::string_view text, const TextStyle& style) {
    TextLook plain;
    plain.size = style.size;
    plain.bold = style.bold || (style.material && style.material->bold);
    plain.underlined = style.underlined;
    // Without tags the whole text is one piece in the plain look, and there are no links.
    return style.tags ? ReadTags(text, plain) : TaggedText{{{0, text, plain}}, {}};
}

// Puts lines of letters into a layout.
class Typesetter {
public:
    Typesetter(FontLibrary& fonts, const TextLines& text, const TextStyle& style, TextLayout& layout)
        : fonts(fonts),
          text(text),
          style(style),
          layout(layout),
          isToTheLeft(IsWrittenToTheLeft(text.Letters())) {}

    void Place(const Rect& area) {
        layout.size = text.Size();
        layout.characters.reserve(text.Letters().size());
        // Must come before the lines, since Character reads the outline's width from the layout.
        TakeEdge();
        // A text 40 high in an area from 0 to 100, aligned at 0.5, starts at 30 + 40 = 70 and runs
        // down from there.
        float top = area.y + (area.height - layout.size.y) * style.alignment.y + layout.size.y;
        for (const TextLines::Line& line : text.Lines()) {
            const float height = line.metrics.ascent + line.metrics.descent;
            const Rect place{area.x + (area.width - line.width) * style.alignment.x, top - height, line.width,
                             height};
            PlaceLine(line, place);
            top -= height + style.lineSpacing;
        }
    }

private:
    void TakeEdge() {
        const auto& material = style.material;
        // A material gives fractions of the font's size, so its edge shrinks with the text, while
        // the style's own widths are taken as they are. Needs `fontSize` to be set by now.
        layout.outlineWidth = material ? material->outline * layout.fontSize : style.outlineWidth;
        layout.outlineColor = material ? material->outlineColor : style.outlineColor;
        layout.shadowOffset = material ? material->shadow * layout.fontSize : style.shadowOffset;
        layout.shadowColor = material ? material->shadowColor : style.shadowColor;
    }

    void PlaceLine(const TextLines::Line& line, const Rect& place) {
        layout.lines.push_back({place, line.from, line.to});
        // The pen runs along the baseline, which lies the line's descent above its lower edge.
        Vec2 pen{place.x, place.y + line.metrics.descent};
        if (const std::vector<LetterPlace> places = PlacesOnLine(text.Letters(), line, isToTheLeft);
            !places.empty())
            return PlaceInOrder(places, pen, place);
        const TextLook* underlined = nullptr;
        for (size_t i = line.from; i < line.to; ++i) {
            const TextLines::Letter& letter = text.Letters()[i];
            TextCharacter& character = layout.characters.emplace_back(Character(letter, pen));
            character.cell = {pen.x, place.y, letter.advance, place.height};
            // Looks are compared by address: a stroke begins without width where the look changes,
            // and grows with each letter that shares it.
            if (letter.look->underlined && std::exchange(underlined, letter.look) != letter.look)
                BeginUnderline(*letter.look, pen);
            pen.x += letter.advance;
            if (!letter.look->underlined) continue;
            Rect& stroke = layout.underlines.back().area;
            stroke.width = std::min(pen.x, place.Right()) - stroke.x;
        }
    }

    // The characters keep the order of the text.
    void PlaceInOrder(const std::vector<LetterPlace>& places, Vec2 pen, const Rect& line) {
        const size_t first = layout.characters.size(), firstLetter = layout.lines.back().from;
        layout.characters.resize(first + places.size());
        for (const LetterPlace& place : places) {
            TextLines::Letter letter = text.Letters()[place.letter];
            if (place.isToTheLeft) letter.code = Mirrored(letter.code);
            // The places come from left to right, but each character goes into its letter's slot,
            // which keeps `source` ascending for the search in CaretBefore.
            TextCharacter& character = layout.characters[first + place.letter - firstLetter];
            character = Character(letter, pen);
            character.cell = {pen.x, line.y, letter.advance, line.height};
            pen.x += letter.advance;
        }
    }

    void BeginUnderline(const TextLook& look, Vec2 pen) {
        const float size = text.FontOf(look).size;
        // The line under a whole label outlasts <alpha>, so that hidden letters can carry it.
        Color color = look.color.value_or(white);
        if (!style.underlined) color.a *= look.alpha;
        layout.underlines.push_back(
            {{pen.x, pen.y - size * underlineDepth, 0, std::max(1.0f, size * underlineThickness)},
             color,
             look.color.has_value()});
    }

    TextCharacter Character(const TextLines::Letter& letter, Vec2 pen) const {
        const TextLook& look = *letter.look;
        const Font font = text.FontOf(look);
        const bool isPicture = letter.emoji || letter.sprite;
        TextCharacter character;
        character.code = letter.code;
        character.source = letter.source;
        character.link = look.link;
        character.hasOwnColor = isPicture || look.color;
        character.color = look.color.value_or(white);
        // A picture keeps its own colours; of the tag's colour just the opacity is left.
        if (isPicture) character.color = white.WithAlpha(character.color.a);
        character.color.a *= look.alpha;
        character.sprite = letter.sprite;
        character.glyph = letter.emoji;
        // Glyphs are fetched larger by the magnification and their quads divided by it again: at
        // size 32 and magnification 2 the glyph of size 64 is used, and an area 40 wide makes a
        // quad of 20.
        const float fineness = isPicture ? 1 : style.magnification;
        if (!isPicture && letter.code != ' ' && letter.code != '\n') {
            const Font fine{font.name, font.size * fineness, font.bold};
            character.glyph = fonts.Find(fine, 0, letter.code);
            if (character.glyph && layout.outlineWidth > 0)
                character.outline = fonts.Find(fine, layout.outlineWidth * fineness, letter.code);
        }
        const Rect area = character.glyph ? character.glyph->area
                          : letter.sprite ? text.AreaOfSprite(letter)
                                          : Rect{0, 0, letter.advance, font.size * 0.7f};
        const auto corner = [&](Vec2 at) { return pen + area.At(at) / (character.glyph ? fineness : 1); };
        character.corners = {corner({0, 0}), corner({0, 1}), corner({1, 1}), corner({1, 0})};
        return character;
    }

    FontLibrary& fonts;
    const TextLines& text;
    const TextStyle& style;
    TextLayout& layout;
    const bool isToTheLeft;
};

TextLayout LayOut(FontLibrary& fonts, std::string_view text, const TextStyle& style, const Rect& area,
                  Vec2 room) {
    TaggedText tagged = Tagged(text, style);
    // Each try is about 6% smaller and rounded down: 32, 30, 28, 26. As the size falls each time
    // and no further than `smallestSize`, the loop ends.
    for (float size = style.size;; size = std::max(style.smallestSize, std::floor(size * 0.94f))) {
        TextLines lines(fonts, tagged, style, size);
        lines.Break(style.wrap ? room.x : unlimited);
        const Vec2 needed = lines.Size();
        const bool fits = needed.x <= room.x + 0.5f && needed.y <= room.y + 0.5f;
        // A word is rather made smaller than broken.
        if ((!fits || lines.BrokeAWord()) && style.smallestSize > 0 && size > style.smallestSize) continue;
        if (!fits && style.ellipsis) lines.Cut(room);

        TextLayout layout;
        layout.fontSize = size;
        layout.sourceSize = text.size();
        // Moved from only in the try that returns; done earlier, it would leave the next try
        // without links.
        layout.links = std::move(tagged.links);
        Typesetter(fonts, lines, style, layout).Place(area);
        return layout;
    }
}

// It is written from the right to the left: the next one stands on its left, or the one before it on its
// right.
bool RunsToTheLeft(const std::vector<TextCharacter>& characters, size_t index) {
    const Rect& cell = characters[index].cell;
    const auto isBeside = [&](size_t other) {
        // The cells of a line share the very same y, so an exact comparison will do. For index 0,
        // index - 1 wraps to a huge number, which the bound rejects.
        return other < characters.size() && characters[other].cell.y == cell.y;
    };
    if (isBeside(index + 1)) return characters[index + 1].cell.x < cell.x;
    return isBeside(index - 1) && characters[index - 1].cell.x > cell.x;
}

}  // namespace

std::optional<std::string> TextLayout::LinkAt(Vec2 point) const {
    for (const TextCharacter& character : characters) {
        // The cell is as high as its line, so a point above a low letter hits the link too.
        if (character.link >= 0 && character.cell.Contains(point)) return links[character.link];
    }
    return std::nullopt;
}

Rect TextLayout::CaretBefore(size_t source) const {
    // Finds the first character that begins at or after the byte, so a byte inside a longer
    // character leads to the next one.
    const auto next = std::ranges::lower_bound(characters, source, {}, &TextCharacter::source);
    const auto place = static_cast<size_t>(next - characters.begin());
    if (next != characters.end()) {
        const Rect& cell = next->cell;
        return {RunsToTheLeft(characters, place) ? cell.Right() : cell.x, cell.y, 0, cell.height};
    }
    const TextLine& last = lines.back();
    // An empty last line has no character to ask: place - 1 would belong to an earlier line or to
    // none.
    const bool endsOnTheLeft = last.to > last.from && RunsToTheLeft(characters, place - 1);
    return {endsOnTheLeft ? characters.back().cell.x : last.area.Right(), last.area.y, 0, last.area.height};
}

size_t TextLayout::SourceAt(Vec2 point) const {
    // Lines go downwards, so the first whose lower edge is not above the point is taken. The last
    // is left out of the search and so also serves points below the text.
    const auto line = std::find_if(lines.begin(), lines.end() - 1,
                                   [&](const TextLine& candidate) { return point.y >= candidate.area.y; });
    // Behind a line's last character the caret would stand on the next line.
    size_t nearest = line + 1 == lines.end() || line->to == 0 ? sourceSize : characters[line->to - 1].source;
    // Far away all places are equally near.
    const float x = std::clamp(point.x, line->area.x, line->area.Right());
    const auto distanceTo = [&](size_t source) { return std::abs(CaretBefore(source).x - x); };
    for (size_t i = line->to; i-- > line->from;) {
        // Going backwards with <= lets the earlier character win a tie.
        if (distanceTo(characters[i].source) <= distanceTo(nearest)) nearest = characters[i].source;
    }
    return nearest;
}

TextLayout LayOutText(FontLibrary& fonts, std::string_view text, const TextStyle& style, const Rect& area) {
    return LayOut(fonts, text, style, area, area.Size());
}

TextLayout LayOutText(FontLibrary& fonts, std::string_view text, const TextStyle& style) {
    // Room without end means that nothing is shrunk or cut to fit; the area still sets the
    // position.
    return LayOut(fonts, text, style, {}, {unlimited, unlimited});
}

Vec2 MeasureText(FontLibrary& fonts, std::string_view text, const TextStyle& style,
                 std::optional<float> width) {
    const TaggedText tagged = Tagged(text, style);
    TextLines lines(fonts, tagged, style, style.size);
    lines.Break(style.wrap ? width.value_or(unlimited) : unlimited);
    return lines.Size();
}

}  // namespace engine
