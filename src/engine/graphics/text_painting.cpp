#include "engine/graphics/font_library.h"
#include "engine/graphics/painter.h"

namespace engine {

// One coat of a text: its shadow, its outline or its face.
struct Painter::TextCoat {
    bool outlines;
    Vec2 offset;
    std::optional<Color> instead;  // of the characters' colours
    Color tint, shade;

    Color ColorOf(Color own, bool ignoresTint) const {
        // An invisible character has no visible outline or shadow either.
        const float alpha = own.a * tint.a;
        if (instead) return instead->WithAlpha(instead->a * alpha) * shade;
        return (ignoresTint ? own.WithAlpha(alpha) : own * tint) * shade;
    }
};

void Painter::DrawText(const TextLayout& text, Color tint, Color shade) {
    const bool outlined = text.outlineWidth > 0;
    if (text.shadowOffset != Vec2())
        DrawCoat(text, {outlined, text.shadowOffset, text.shadowColor, tint, shade});
    if (outlined) DrawCoat(text, {true, {}, text.outlineColor, tint, shade});
    DrawCoat(text, {false, {}, std::nullopt, tint, shade});
}

void Painter::DrawCoat(const TextLayout& text, const TextCoat& coat) {
    const float margin = coat.outlines ? text.outlineWidth : 0;
    for (const TextUnderline& line : text.underlines) {
        FillRect(Rect::Around(line.area.Centre() + coat.offset, line.area.Size() + Vec2{margin, margin} * 2),
                 coat.ColorOf(line.color, line.hasOwnColor));
    }
    const Affine place = toPixels;
    for (const TextCharacter& character : text.characters) {
        const Glyph* glyph = coat.outlines ? character.outline : character.glyph;
        if (!glyph && (!character.sprite || coat.instead)) continue;
        // From the rectangle that the character would cover by itself to its quad, which effects may have
        // moved.
        const Rect own = glyph ? character.glyph->area : Rect::Around({}, character.sprite->size);
        const std::array<Vec2, 4>& corners = character.corners;
        const Vec2 along = (corners[3] - corners[0]) / own.width, up = (corners[1] - corners[0]) / own.height;
        const Vec2 origin = corners[0] + coat.offset - along * own.x - up * own.y;
        toPixels = place * Affine{along.x, up.x, along.y, up.y, origin.x, origin.y};
        const Color color = coat.ColorOf(character.color, character.hasOwnColor);
        if (glyph) {
            DrawTexture(*glyph->texture, glyph->part, glyph->area, color, Sampling::SmoothAlone);
        } else {
            DrawSprite(*character.sprite, own, color);
        }
    }
    toPixels = place;
}

}  // namespace engine
