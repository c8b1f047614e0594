/*
 * Edits a line or block of text while the field has the focus. Each frame EachFrame takes the
 * keyboard's composition and typed text; Type splits the latter into runs for Insert and single
 * keys for Press, then calls Show and tells the listeners of a change. Show rebuilds the label and
 * FollowCaret scrolls it and places the bars. The caret is a byte index into the text without the
 * composition, moved by whole signs. Focus and the scene's selection are kept in step by
 * SetFocused and OnDeselect.
 */
#include "engine/ui/text_field.h"

#include "engine/core/encoding/utf8.h"
#include "engine/core/frame_loop.h"
#include "engine/graphics/text_signs.h"
#include "engine/scene/drawing/clip_area.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "engine/scene/layout_rect.h"
#include "engine/scene/scene.h"
#include "engine/scene/tap_gate.h"
#include "engine/scene/typing.h"
#include "engine/ui/image.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace engine {
namespace {

constexpr double blinkSeconds = 0.5;
constexpr float caretWidth = 3;
constexpr float farAside = 1e9f;

// The cast matters: as a signed char, a byte of a multi-byte UTF-8 character would be negative and
// pass for a control key. A line break is left out because Insert handles it as text.
bool IsEditingKey(char typed) {
    return (static_cast<unsigned char>(typed) < ' ' && typed != typing::lineBreak) || typed == typing::erase;
}

Image& AddBar(SceneObject& parent, std::string name) {
    SceneObject& object = parent.AddChild(std::move(name));
    object.Add<LayoutRect>();
    auto& bar = object.Add<Image>();
    // The bars lie over the text and mustn't catch the taps meant for the field.
    bar.SetTouchable(false);
    object.SetActive(false);
    return bar;
}

void PlaceBar(Image& bar, const Rect& area, Color color) {
    bar.Object().Rect()->SetSize(area.Size());
    bar.Object().SetLocalPosition(area.Centre());
    bar.SetTint(color);
}

struct Stretch {
    float from, to;
};

// Along one axis: the scroll nearest to the present one that shows the caret and no needless gap.
float ScrollFor(float scroll, Stretch window, Stretch text, Stretch caret) {
    // The scrolls that bring the text's start or end to the same edge of the window. A window of 0
    // to 100 and a text of 0 to 300 give 0 and -200.
    const float toStart = window.from - text.from, toEnd = window.to - text.to;
    // The text fits, so it moves no further from 0 than it must to lie inside the window.
    if (toStart <= toEnd) return std::clamp(0.0f, toStart, toEnd);
    scroll = std::clamp(scroll, toEnd, toStart);
    // In the example above, a caret at 150 to 153 turns scroll 0 into -53, which puts it at the
    // right edge. The starting edge has the last word if the caret is larger than the window.
    return std::max(std::min(scroll, window.to - caret.to), window.from - caret.from);
}

}  // namespace

TextField::TextField() : Selectable(Transition::None) {}

void TextField::WhenCreated() {
    Selectable::WhenCreated();
    PrepareLabel();
}

void TextField::SetLabels(TextLabel* shown, TextLabel* whileEmpty) {
    label = shown;
    placeholder = whileEmpty;
    PrepareLabel();
}

void TextField::SetLines(TextFieldLines kind) {
    lines = kind;
    PrepareLabel();
}

// May run again at any change of the labels or the line kind. Bars are added only when there are
// none yet or the label is another one.
void TextField::PrepareLabel() {
    if (label) {
        TextStyle style = label->Style();
        style.tags = style.ellipsis = false;
        style.wrap = lines != TextFieldLines::One;
        label->SetStyle(style);
        SceneObject& object = label->Object();
        object.GetOrAdd<ClipArea>();
        if (!caretBar || caretBar->Object().Parent() != &object) {
            caretBar = &AddBar(object, "Caret");
            compositionLine = &AddBar(object, "Composition");
        }
    }
    Show();
}

bool TextField::Takes(char32_t character) const {
    // Nothing goes before a number's sign.
    const bool isNumber = content == TextFieldContent::Integer || content == TextFieldContent::Decimal;
    if (isNumber && caret == 0 && text.starts_with('-')) return false;
    const bool digit = character >= '0' && character <= '9';
    // A minus is a sign only at the very start, so "5-" can't be typed into a number.
    const bool sign = character == '-' && caret == 0;
    // Setting this bit turns A to Z into a to z. Beyond ASCII, whole ranges count as letters; the
    // last one stops where the UTF-16 surrogates begin.
    const char32_t lower = character | 0x20;
    const bool letter = (lower >= 'a' && lower <= 'z') || (character >= 0xc0 && character < 0x2000) ||
                        (character >= 0x3040 && character < 0xd800);
    switch (content) {
        case TextFieldContent::Digits:
            return digit;
        case TextFieldContent::Integer:
            return digit || sign;
        case TextFieldContent::Decimal:
            return digit || sign || (character == '.' && text.find('.') == text.npos);
        case TextFieldContent::LettersAndDigits:
            return digit || letter;
        case TextFieldContent::Anything:
            break;
    }
    // Insert has already turned line breaks into spaces where the field doesn't take them.
    return character == '\n' || !IsUnseen(character);
}

void TextField::Insert(std::string_view given) {
    // Made valid first, so that the text can be walked and cut sign by sign.
    const std::string typed = ToValidUtf8(given);
    auto length = static_cast<int>(Utf16Length(text));
    for (size_t start = 0, end = 0; start < typed.size(); start = end) {
        end = EndOfSign(typed, start);
        std::string_view sign = std::string_view(typed).substr(start, end - start);
        if (sign[0] == '\n' || sign[0] == typing::lineBreak)
            sign = lines == TextFieldLines::Several ? "\n" : " ";
        size_t second = 0;
        // A sign is judged by its first code point, and a refused one doesn't count towards the
        // limit.
        if (!Takes(DecodeUtf8(sign, second))) continue;
        length += static_cast<int>(Utf16Length(sign));
        // Stops at the first sign that doesn't fit instead of trying shorter ones after it. With
        // "ab" and a limit of 3, an emoji of two units would make 4, so it and the rest are
        // dropped.
        if (limit > 0 && length > limit) return;
        text.insert(caret, sign);
        caret += sign.size();
    }
}

void TextField::SetText(std::string_view newText) {
    if (newText == text) return;
    // Copied first: it may be a part of the present one.
    const std::string wanted(newText), before = std::exchange(text, {});
    // Insert must find an empty text and the caret at 0: with an old "-5" still there, Takes would
    // refuse everything before its sign.
    caret = 0;
    Insert(wanted);
    Show();
    // The filter or the limit may have led back to the old text, which is no change.
    if (text != before) Tell(changed);
}

void TextField::SetFocused(bool yes) {
    if (yes == focused || (yes && (!IsInteractable() || !IsActive()))) return;
    // Set before the selection changes, so that an OnDeselect arising from it returns at the first
    // line and ended is told once.
    focused = yes;
    composition.clear();
    caret = text.size();
    TouchDispatcher& touches = GetScene().Touches();
    // When the focus goes because another control was selected, that selection must stay.
    if (focused || touches.Selected() == &Object()) touches.Select(focused ? &Object() : nullptr);
    Show();
    Tell(focused ? selected : ended);
}

void TextField::WhenDisabled() {
    SetFocused(false);
    Selectable::WhenDisabled();
}

// A tap that selects something else ends the typing this way.
void TextField::OnDeselect() {
    Selectable::OnDeselect();
    SetFocused(false);
}

void TextField::OnPointerClick(const PointerEvent& event) {
    // Before the focus scrolls the text away from under the finger.
    const Vec2 point =
        label ? label->Object().PointFromWorld(event.position).Flat() - label->Scroll() : Vec2();
    const Vec2 scroll = label ? label->Scroll() : Vec2();
    // This puts the caret at the end and scrolls there, which is why the scroll was saved and is
    // put back below.
    SetFocused(true);
    // The focus may have been refused, or ended by a listener. During a composition the label
    // holds characters that the text lacks, so its indices wouldn't fit the caret.
    if (!focused || !label || !composition.empty()) return;
    caret = label->Layout().SourceAt(point);
    label->SetScroll(scroll);
    Show();
}

void TextField::EachFrame() {
    if (!focused) return;
    const Input& input = GetScene().Input();
    // std::exchange returns the old composition, which is compared with the new one.
    if (std::exchange(composition, input.Composition()) != composition) Show();
    Type(input.TypedText());
    if (input.WasKeyPressed("Escape")) SetFocused(false);
    // Needed even without typing, since it makes the caret blink. Typed text, Escape or a listener
    // may have ended the focus by now.
    if (focused) FollowCaret();
}

// Works through runs of plain text and single keys in their order, telling listeners after each
// step that changed the text. If a listener ends the focus, the rest is dropped.
void TextField::Type(std::string_view typed) {
    while (!typed.empty() && focused) {
        if (typed.front() == typing::enter && lines != TextFieldLines::Several) {
            // The handle lets the action notice that the field is gone.
            TapGate::Pass([field = Handle(this)] {
                if (!field) return false;
                field->Tell(field->submitted);
                return true;
            });
            SetFocused(false);
            return;
        }
        const auto plain = static_cast<size_t>(std::ranges::find_if(typed, IsEditingKey) - typed.begin());
        const std::string before = text;
        if (plain > 0) {
            Insert(typed.substr(0, plain));
        } else {
            Press(typed.front());
        }
        // A key is one byte long, and plain is 0 for it.
        typed.remove_prefix(std::max<size_t>(plain, 1));
        Show();
        if (text != before) Tell(changed);
    }
}

void TextField::Press(char key) {
    switch (key) {
        case typing::backspace:
            if (caret == 0) return;
            // Backspace is a step back followed by an erase. In "aé", with the caret at byte 3, it
            // moves to 1 and both bytes of the é go.
            caret = StartOfSign(text, caret);
            [[fallthrough]];
        case typing::erase:
            text.erase(caret, EndOfSign(text, caret) - caret);
            break;
        case typing::left:
            caret = StartOfSign(text, caret);
            break;
        case typing::right:
            caret = EndOfSign(text, caret);
            break;
        case typing::up:
        case typing::down:
            caret = CaretBeside(0, key == typing::up ? 1 : -1);
            break;
        case typing::home:
        case typing::end:
            caret = CaretBeside(key == typing::home ? -farAside : farAside, 0);
            break;
        // Reached only with Several; Type submits for the other kinds.
        case typing::enter:
            Insert("\n");
            break;
        default:
            break;
    }
}

// Home and End aim far to the side at the same height, so they find the ends of the line as it is
// wrapped. Up and Down aim one line height plus the spacing away.
size_t TextField::CaretBeside(float rightwards, float linesUp) {
    if (!label || !composition.empty()) return caret;
    const TextLayout& layout = label->Layout();
    const Rect place = layout.CaretBefore(caret);
    return layout.SourceAt(place.Centre() +
                           Vec2{rightwards, linesUp * (place.height + label->Style().lineSpacing)});
}

void TextField::Show() {
    // Starting the blink anew keeps the caret visible right after each change.
    blinkStart = FrameLoop::Current().UnscaledTime();
    if (placeholder) placeholder->Object().SetActive(text.empty() && composition.empty());
    // A text may be set before the template is complete.
    if (!label || !caretBar) return;
    // The composition goes into a copy, so Text() and the listeners don't see it.
    label->SetText(std::string(text).insert(caret, composition));
    FollowCaret();
}

void TextField::FollowCaret() {
    if (!label) return;
    const TextLayout& layout = label->Layout();
    // Without the focus the start of the text is followed, so a long text scrolls back to its
    // beginning.
    Rect bar = layout.CaretBefore(focused ? caret + composition.size() : 0);
    bar.width = caretWidth;
    // The caret counts as part of the text, so there is room to show it after the last letter.
    Rect all = bar;
    for (const TextLine& line : layout.lines)
        all = all.Union(line.area);
    const Rect window = label->Object().Rect() ? label->Bounds() : all;
    Vec2 scroll{
        ScrollFor(label->Scroll().x, {window.x, window.Right()}, {all.x, all.Right()}, {bar.x, bar.Right()}),
        ScrollFor(label->Scroll().y, {window.y, window.Top()}, {all.y, all.Top()}, {bar.y, bar.Top()})};
    if (lines != TextFieldLines::One) {
        // Blanks may hang over the edge of a wrapped text; the caret waits there.
        scroll.x = 0;
        bar.x = std::min(bar.x, window.Right() - caretWidth);
    } else {
        scroll.y = 0;
    }
    label->SetScroll(scroll);

    const double since = FrameLoop::Current().UnscaledTime() - blinkStart;
    // On for half a second, off for the next: after 0.7 seconds it is hidden, after 1.2 it is
    // back.
    caretBar->Object().SetActive(focused && std::fmod(since, 2 * blinkSeconds) < blinkSeconds);
    PlaceBar(*caretBar, Rect::Around(bar.Centre() + scroll, {caretWidth, layout.fontSize}), label->Tint());
    const Rect start = layout.CaretBefore(caret);
    // If the composition began on an earlier line, only the caret's line is underlined, from the
    // window's left edge.
    const float from = start.y == bar.y ? start.x : window.x;
    compositionLine->Object().SetActive(!composition.empty());
    PlaceBar(*compositionLine,
             {from + scroll.x, bar.Centre().y - layout.fontSize * 0.6f + scroll.y, bar.x - from, caretWidth},
             label->Tint());
}

void TextField::Describe(Fields& fields) {
    Selectable::Describe(fields);
    fields.Add("label", label)
        .Add("placeholder", placeholder)
        .Add("text", text)
        .Add("limit", limit)
        .Choice("content", content,
                {{"anything", TextFieldContent::Anything},
                 {"letters and digits", TextFieldContent::LettersAndDigits},
                 {"digits", TextFieldContent::Digits},
                 {"integer", TextFieldContent::Integer},
                 {"decimal", TextFieldContent::Decimal}})
        .Choice("lines", lines,
                {{"one", TextFieldLines::One},
                 {"wrapped", TextFieldLines::Wrapped},
                 {"several", TextFieldLines::Several}});
}

bool IsTyping(Scene& scene) {
    // A field with the focus is the scene's selected object, so no search is needed.
    const SceneObject* const selected = scene.Touches().Selected();
    const auto* const field = selected ? selected->Get<TextField>() : nullptr;
    return field && field->IsFocused();
}

}  // namespace engine
