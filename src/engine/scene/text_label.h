#pragma once

#include "engine/graphics/text_layout.h"
#include "engine/scene/drawable.h"

#include <string>

namespace engine {

// A text on a canvas or, with a sorting layer, in the world. It fills its object's LayoutRect, where it has
// one; otherwise it stands around the object's position.
//
// <color=#ff8800> or <color=red> colours the text up to </color>.
class TextLabel final : public Drawable {
public:
    const std::string& Text() const { return text; }
    void SetText(std::string newText);

    const TextStyle& Style() const { return style; }
    void SetStyle(TextStyle newStyle);
    void SetFontSize(float size);
    void SetAlignment(Vec2 alignment);

    // The size that the text takes when nothing limits it.
    Vec2 PreferredSize() const;

    // The characters as they are placed, for effects that move or tint them one by one. Changes last until
    // the text, its style or its rectangle changes.
    std::vector<TextCharacter>& Characters();
    // Places the characters anew, undoing such changes.
    void ArrangeAnew() { arranged = false; }

    void Draw(Painter& painter) override;
    Rect Bounds() const override;
    void WhenResized() override { arranged = false; }
    void Describe(Fields& fields) override;

private:
    const TextLayout& Layout() const;

    std::string text;
    TextStyle style;
    mutable bool arranged = false;
    mutable int revision = 0;  // of the fonts, when it was arranged
    mutable TextLayout layout;
};

}  // namespace engine
