#include "engine/graphics/text_layout.h"

#include "engine/graphics/font_library.h"

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <limits>
#include <optional>

namespace engine {
namespace {

constexpr float unlimited = std::numeric_limits<float>::max();

struct Letter {
    char32_t code = 0;
    std::optional<Color> color;  // where a tag gives one
};

// <color=red> colours what follows up to </color>. Anything else in angle brackets is text.
std::vector<Letter> ReadTags(std::string_view text) {
    constexpr std::string_view opening = "<color=", closing = "</color>";
    std::vector<std::optional<Color>> colors{std::nullopt};
    std::vector<Letter> letters;
    for (size_t position = 0; position < text.size();) {
        const std::string_view rest = text.substr(position);
        if (rest.starts_with(opening)) {
            const size_t end = rest.find('>');
            const auto named = end == rest.npos
                                   ? std::nullopt
                                   : ParseColor(rest.substr(opening.size(), end - opening.size()));
            if (named) {
                colors.push_back(named);
                position += end + 1;
                continue;
            }
        }
        if (rest.starts_with(closing) && colors.size() > 1) {
            colors.pop_back();
            position += closing.size();
            continue;
        }
        letters.push_back({NextCharacter(text, position), colors.back()});
    }
    return letters;
}

// A line may end before or after these.
bool BreaksAnywhere(char32_t code) {
    return (code >= 0x3000 && code < 0xa000) || (code >= 0xff00 && code < 0xfff0);
}

struct Line {
    size_t from, to;
    float width;
};

class Arrangement {
public:
    Arrangement(FontLibrary& fonts, const std::vector<Letter>& letters, const TextStyle& style, float size)
        : fonts(fonts), letters(letters), style(style), size(size), metrics(fonts.LineOf(style.font, size)) {}

    void BreakLines(float width) {
        lines.clear();
        Line line{0, 0, 0};
        size_t lastBreak = 0;  // where the line could end so far
        float widthAtBreak = 0;
        for (size_t i = 0; i < letters.size(); ++i) {
            const char32_t code = letters[i].code;
            if (code == '\n') {
                lines.push_back({line.from, i, line.width});
                line = {i + 1, i + 1, 0};
                lastBreak = i + 1;
                continue;
            }
            if (code == ' ' || (BreaksAnywhere(code) && i > line.from)) {
                lastBreak = i;
                widthAtBreak = line.width;
            }
            const float advance = Advance(i);
            if (line.width + advance > width && code != ' ' && lastBreak > line.from) {
                lines.push_back({line.from, lastBreak, widthAtBreak});
                const size_t next = letters[lastBreak].code == ' ' ? lastBreak + 1 : lastBreak;
                line = {next, next, 0};
                for (size_t moved = next; moved < i; ++moved)
                    line.width += Advance(moved);
                lastBreak = next;
            }
            line.width += advance;
        }
        lines.push_back({line.from, letters.size(), line.width});
    }

    Vec2 Size() const {
        float width = 0;
        for (const Line& line : lines)
            width = std::max(width, line.width);
        return {width, LineHeight() * static_cast<float>(lines.size()) - style.lineSpacing};
    }

    TextLayout Place(const Rect& area) {
        TextLayout layout;
        layout.size = Size();
        layout.fontSize = size;
        layout.lineCount = static_cast<int>(lines.size());
        layout.characters.reserve(letters.size());
        float baseLine =
            area.y + (area.height - layout.size.y) * style.alignment.y + layout.size.y - metrics.ascent;
        for (const Line& line : lines) {
            float pen = area.x + (area.width - line.width) * style.alignment.x;
            for (size_t i = line.from; i < line.to; ++i) {
                layout.characters.push_back(Character(letters[i], {pen, baseLine}));
                pen += Advance(i);
            }
            baseLine -= LineHeight();
        }
        return layout;
    }

private:
    float Advance(size_t index) const {
        const char32_t next = index + 1 < letters.size() ? letters[index + 1].code : 0;
        return fonts.Advance(style.font, size, letters[index].code, next) + style.letterSpacing;
    }
    float LineHeight() const { return metrics.ascent + metrics.descent + style.lineSpacing; }

    TextCharacter Character(const Letter& letter, Vec2 pen) const {
        TextCharacter character;
        character.code = letter.code;
        character.hasOwnColor = letter.color.has_value();
        character.color = letter.color.value_or(white);
        character.glyph = letter.code == ' ' ? nullptr : fonts.Find(style.font, size, 0, letter.code);
        Rect area{0, 0, fonts.Advance(style.font, size, letter.code, 0), metrics.ascent};
        if (character.glyph) {
            area = character.glyph->area;
            if (style.outlineWidth > 0)
                character.outline = fonts.Find(style.font, size, style.outlineWidth, letter.code);
        }
        const float left = pen.x + area.x, bottom = pen.y + area.y;
        character.corners = {Vec2{left, bottom},
                             {left, bottom + area.height},
                             {left + area.width, bottom + area.height},
                             {left + area.width, bottom}};
        return character;
    }

    FontLibrary& fonts;
    const std::vector<Letter>& letters;
    const TextStyle& style;
    float size;
    FontLibrary::LineMetrics metrics;
    std::vector<Line> lines;
};

}  // namespace

char32_t NextCharacter(std::string_view text, size_t& position) {
    const auto byte = [&](size_t index) { return static_cast<std::uint8_t>(text[index]); };
    const std::uint8_t first = byte(position++);
    const int more = first >= 0xf8 ? 0 : first >= 0xf0 ? 3 : first >= 0xe0 ? 2 : first >= 0xc0 ? 1 : 0;
    char32_t code = first & (0x3f >> more);
    for (int i = 0; i < more; ++i) {
        if (position + i >= text.size() || (byte(position + i) & 0xc0) != 0x80) return first;
        code = code << 6 | (byte(position + i) & 0x3f);
    }
    position += more;
    return more > 0 ? code : first;
}

TextLayout LayOutText(FontLibrary& fonts, std::string_view text, const TextStyle& style, const Rect& area) {
    const std::vector<Letter> letters = ReadTags(text);
    for (float size = style.size;; size = std::max(style.smallestSize, std::floor(size * 0.94f))) {
        Arrangement arrangement(fonts, letters, style, size);
        arrangement.BreakLines(style.wrap ? area.width : unlimited);
        const Vec2 needed = arrangement.Size();
        const bool fits = needed.x <= area.width + 0.5f && needed.y <= area.height + 0.5f;
        if (fits || style.smallestSize <= 0 || size <= style.smallestSize) return arrangement.Place(area);
    }
}

TextLayout LayOutText(FontLibrary& fonts, std::string_view text, const TextStyle& style) {
    TextStyle free = style;
    free.wrap = false;
    free.smallestSize = 0;
    return LayOutText(fonts, text, free, {0, 0, 0, 0});
}

}  // namespace engine
