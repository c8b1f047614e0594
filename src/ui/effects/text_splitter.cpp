/*
 * Cuts a label's text into signs and builds a row of small labels beside the label's object, under
 * the same parent. The row layout sets them side by side, each as wide as its fitter makes it, and
 * the original is switched off at the end.
 */
#include "ui/effects/text_splitter.h"

#include "engine/graphics/text_signs.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "engine/scene/layout_rect.h"
#include "engine/ui/layout_element.h"
#include "engine/ui/layout_group.h"
#include "foundation/diagnostics/debugger.h"

namespace ui {

using namespace engine;

namespace {

// Only font, size and tint are taken over; the rest of the style keeps its defaults.
void AddCharacterLabel(SceneObject& row, const std::string& character, const TextLabel& original) {
    SceneObject& object = row.AddChild("Char_" + character);
    object.Add<LayoutRect>();
    TextStyle style;
    style.font = original.Style().font;
    style.size = original.Style().size;
    auto& label = object.Add<TextLabel>();
    label.SetStyle(style);
    label.SetTint(original.Tint());
    label.SetText(character);
    object.Add<SizeFitter>().SetFit(SizeFitter::Fit::Width);
}

}  // namespace

void TextSplitter::Split() {
    if (!originalText) return foundation::Debugger::Error("OriginalText reference not set.");
    SceneObject& source = originalText->Object();
    SceneObject& row = source.Parent()->AddChild("SplitRoot");
    row.Add<LayoutRect>();
    row.SetLocalPosition(source.LocalPosition());
    row.Add<RowLayout>();
    row.SetSiblingIndex(source.SiblingIndex());

    const std::string& text = originalText->Text();
    // Steps by whole signs, not bytes, so that a character of several bytes stays in one label. An
    // empty text gives an empty row.
    for (size_t start = 0, end = 0; start < text.size(); start = end) {
        end = EndOfSign(text, start);
        AddCharacterLabel(row, text.substr(start, end - start), *originalText);
    }
    source.SetActive(false);
}

void TextSplitter::Describe(Fields& fields) {
    fields.Add("originalText", originalText).Operation("Split", [this] { Split(); });
}

}  // namespace ui
