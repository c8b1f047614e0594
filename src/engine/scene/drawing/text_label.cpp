/*
 * Lays out a text when the layout is asked for and keeps it until something makes it stale.
 * Setters that affect the placing clear arranged, and the next call of Layout places the
 * characters anew. Changes of text, style, font size or material also announce a new content size
 * through WhenChanged. Draw adapts the fineness of the characters to the scale on the screen,
 * unless an effect has taken hold of them.
 */
#include "engine/scene/drawing/text_label.h"

#include "engine/graphics/painter.h"
#include "engine/scene/fields.h"
#include "engine/scene/layout_rect.h"
#include "engine/scene/scene.h"

#include <cmath>
#include <utility>

namespace engine {

void TextLabel::SetText(std::string newText) {
    if (newText == text) return;
    text = std::move(newText);
    WhenChanged();
}

void TextLabel::SetStyle(TextStyle newStyle) {
    // The magnification belongs to this label's scale on the screen, which FitTo follows, so a
    // style from elsewhere must not replace it.
    newStyle.magnification = style.magnification;
    style = std::move(newStyle);
    WhenChanged();
}

void TextLabel::SetFontSize(float size) {
    style.size = size;
    WhenChanged();
}

void TextLabel::SetAlignment(Vec2 alignment) {
    style.alignment = alignment;
    arranged = false;
}

void TextLabel::SetFontMaterial(std::string_view name) {
    const FontMaterial* material = GetScene().Assets().fonts.FindMaterial(name);
    if (!material) return;
    style.material = *material;
    WhenChanged();
}

void TextLabel::WhenChanged() {
    // Cleared before the others are told, so that one who asks for the layout in answer gets the
    // new one.
    arranged = false;
    TellContentSizeChanged(Object());
}

Vec2 TextLabel::PreferredSize() const {
    return MeasureText(GetScene().Assets().fonts, text, style);
}

float TextLabel::PreferredHeight(float width) const {
    return MeasureText(GetScene().Assets().fonts, text, style, width).y;
}

float TextLabel::PreferredHeight() const {
    const LayoutRect* rect = Object().Rect();
    return rect ? PreferredHeight(rect->Size().x) : PreferredSize().y;
}

std::optional<std::string> TextLabel::LinkAt(Vec2 world) const {
    // Draw shifts the text by the scroll, so it is taken off here: with a scroll of 30 upwards, a
    // touch at y = 50 meets what was laid out at y = 20.
    return Layout().LinkAt(Object().PointFromWorld(world).Flat() - scroll);
}

const TextLayout& TextLabel::Layout() const {
    FontLibrary& fonts = GetScene().Assets().fonts;
    // A new revision of the fonts makes the layout stale even when nothing in the label has
    // changed.
    if (arranged && revision == fonts.Revision()) return layout;
    const LayoutRect* rect = Object().Rect();
    layout = rect ? LayOutText(fonts, text, style, rect->Area()) : LayOutText(fonts, text, style);
    revision = fonts.Revision();
    arranged = true;
    ++arrangementCount;
    return layout;
}

std::vector<TextCharacter>& TextLabel::Characters() {
    // Never cleared again: from now on Draw leaves the magnification alone, as fitting it would
    // place the characters anew and undo the effect.
    hasEffects = true;
    Layout();
    return layout.characters;
}

int TextLabel::ArrangementCount() const {
    // Carries out a pending arrangement first, or an effect would see the old count and lose its
    // changes just afterwards.
    Layout();
    return arrangementCount;
}

void TextLabel::Draw(Painter& painter) {
    const Affine& place = painter.Transform();
    const float scale = Vec2{place.xy, place.yy}.Length() / GetScene().Screen().PixelsPerUnit();
    // The exchange stands first so that it runs at each draw and stores the scale, even when the
    // painter is still.
    const bool rests = std::exchange(shownScale, scale) == scale || painter.IsStill();
    // Must come before Layout is called below, since it may clear arranged.
    if (rests && !hasEffects) FitTo(scale);
    painter.SetTransform(place * Affine{.dx = scroll.x, .dy = scroll.y});
    painter.DrawText(Layout(), tint, Shade());
}

// An enlarged text wants finer characters, which are made once it rests: while it grows nobody sees them.
void TextLabel::FitTo(float scale) {
    constexpr float nobodySees = 0.02f;
    // What has shrunk to nothing has no characters to be made.
    if (scale < nobodySees || std::abs(scale - style.magnification) < nobodySees) return;
    style.magnification = scale;
    arranged = false;
}

Rect TextLabel::Bounds() const {
    if (const LayoutRect* rect = Object().Rect()) return rect->Area();
    const Vec2 size = Layout().size;
    // The alignment serves as a pivot: a text of 200 by 40 with the alignment (0.5, 1) reaches
    // from -100 to 100 across and from -40 to 0 upwards.
    return {-size.x * style.alignment.x, -size.y * style.alignment.y, size.x, size.y};
}

void TextLabel::Describe(Fields& fields) {
    Drawable::Describe(fields);
    fields.Add("text", text)
        .Add("font", style.font)
        .Add("fontSize", style.size)
        .Add("bold", style.bold)
        .Add("underlined", style.underlined)
        .Add("outline", style.outlineWidth)
        .Add("outlineColor", style.outlineColor)
        .Add("shadow", style.shadowOffset)
        .Add("shadowColor", style.shadowColor)
        .Add("alignment", style.alignment)
        .Add("lineSpacing", style.lineSpacing)
        .Add("letterSpacing", style.letterSpacing)
        .Add("wrap", style.wrap)
        .Add("smallestSize", style.smallestSize)
        .Add("ellipsis", style.ellipsis)
        .Add("tags", style.tags)
        .Add("sprites", style.sprites);
    fields.Set<std::string>("material", [this](const std::string& name) { SetFontMaterial(name); });
    // The fields above are written past the setters, so the arrangement has to be dropped here.
    arranged = false;
}

}  // namespace engine
