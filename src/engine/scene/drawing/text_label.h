#pragma once

#include "engine/graphics/text_layout.h"
#include "engine/scene/content_size.h"
#include "engine/scene/drawing/drawable.h"

#include <optional>
#include <string>
#include <string_view>

namespace engine {

// A text on a canvas or, with a sorting layer, in the world. It fills its object's LayoutRect, where it has
// one; otherwise it stands around the object's position. Its tags are listed in docs/screens.md.
class TextLabel final : public Drawable, public SizedContent {
public:
    const std::string& Text() const { return text; }
    void SetText(std::string newText);

    const TextStyle& Style() const { return style; }
    void SetStyle(TextStyle newStyle);
    void SetFontSize(float size);
    void SetAlignment(Vec2 alignment);
    // By its name in the table of font materials; an unknown one is reported once and changes nothing.
    void SetFontMaterial(std::string_view name);

    // The size that the text takes when nothing limits it.
    Vec2 PreferredSize() const;
    float PreferredWidth() const override { return PreferredSize().x; }
    // Of all of the text, wrapped at that width or at the rectangle's if the style wraps.
    float PreferredHeight(float width) const override;
    float PreferredHeight() const;

    // The id of the <link> at a place in the world.
    std::optional<std::string> LinkAt(Vec2 world) const;

    const TextLayout& Layout() const;
    // The characters as they are placed, for effects that move or tint them one by one. Changes last until
    // the text, its style, its rectangle or the screen's size changes.
    std::vector<TextCharacter>& Characters();
    // Places the characters anew, undoing such changes.
    void ArrangeAnew() { arranged = false; }
    // Counts the times that they were placed: an effect can tell by it that its changes are gone.
    int ArrangementCount() const;

    // Moves what is drawn within the rectangle, as a text field scrolls.
    Vec2 Scroll() const { return scroll; }
    void SetScroll(Vec2 offset) { scroll = offset; }

    void Draw(Painter& painter) override;
    Rect Bounds() const override;
    void WhenResized() override { arranged = false; }
    void Describe(Fields& fields) override;

private:
    void WhenChanged();
    void FitTo(float scale);

    std::string text;
    TextStyle style;
    float shownScale = 1;     // when it was last drawn
    bool hasEffects = false;  // which a new arrangement would undo
    Vec2 scroll;
    mutable bool arranged = false;
    mutable int revision = 0;  // of the fonts, when it was arranged
    mutable int arrangementCount = 0;
    mutable TextLayout layout;
};

}  // namespace engine
