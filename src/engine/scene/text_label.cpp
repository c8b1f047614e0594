#include "engine/scene/text_label.h"

#include "engine/graphics/painter.h"
#include "engine/scene/fields.h"
#include "engine/scene/layout_rect.h"
#include "engine/scene/scene.h"

namespace engine {

void TextLabel::SetText(std::string newText) {
    if (newText == text) return;
    text = std::move(newText);
    arranged = false;
}

void TextLabel::SetStyle(TextStyle newStyle) {
    style = std::move(newStyle);
    arranged = false;
}

void TextLabel::SetFontSize(float size) {
    style.size = size;
    arranged = false;
}

void TextLabel::SetAlignment(Vec2 alignment) {
    style.alignment = alignment;
    arranged = false;
}

Vec2 TextLabel::PreferredSize() const {
    return LayOutText(GetScene().Assets().fonts, text, style).size;
}

const TextLayout& TextLabel::Layout() const {
    FontLibrary& fonts = GetScene().Assets().fonts;
    if (arranged && revision == fonts.Revision()) return layout;
    const LayoutRect* rect = Object().Rect();
    layout = rect ? LayOutText(fonts, text, style, rect->Area()) : LayOutText(fonts, text, style);
    revision = fonts.Revision();
    arranged = true;
    return layout;
}

std::vector<TextCharacter>& TextLabel::Characters() {
    Layout();
    return layout.characters;
}

void TextLabel::Draw(Painter& painter) {
    painter.DrawText(Layout().characters, style, tint);
}

Rect TextLabel::Bounds() const {
    if (const LayoutRect* rect = Object().Rect()) return rect->Area();
    const Vec2 size = Layout().size;
    return {-size.x * style.alignment.x, -size.y * style.alignment.y, size.x, size.y};
}

void TextLabel::Describe(Fields& fields) {
    Drawable::Describe(fields);
    fields.Add("text", text)
        .Add("font", style.font)
        .Add("fontSize", style.size)
        .Add("outline", style.outlineWidth)
        .Add("outlineColor", style.outlineColor)
        .Add("shadow", style.shadowOffset)
        .Add("shadowColor", style.shadowColor)
        .Add("alignment", style.alignment)
        .Add("lineSpacing", style.lineSpacing)
        .Add("letterSpacing", style.letterSpacing)
        .Add("wrap", style.wrap)
        .Add("smallestSize", style.smallestSize);
    arranged = false;
}

}  // namespace engine
