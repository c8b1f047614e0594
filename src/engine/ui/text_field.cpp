#include "engine/ui/text_field.h"

#include "engine/core/frame_loop.h"
#include "engine/graphics/text_layout.h"
#include "engine/scene/fields.h"
#include "engine/scene/scene.h"
#include "engine/scene/text_label.h"

#include <cmath>

namespace engine {
namespace {

constexpr double blinkSeconds = 0.5;

void RemoveLast(std::string& text) {
    while (!text.empty() && (text.back() & 0xc0) == 0x80)
        text.pop_back();
    if (!text.empty()) text.pop_back();
}

}  // namespace

void TextField::SetLabels(TextLabel* shown, TextLabel* whileEmpty) {
    label = shown;
    placeholder = whileEmpty;
    Show();
}

bool TextField::Takes(char32_t character) const {
    const bool digit = character >= '0' && character <= '9';
    if (content == TextFieldContent::Digits) return digit;
    const char32_t lower = character | 0x20;
    const bool letter = (lower >= 'a' && lower <= 'z') || character >= 0xc0;
    return content == TextFieldContent::Anything ? character >= ' ' : digit || letter;
}

void TextField::SetText(std::string_view newText) {
    std::string taken;
    int count = 0;
    for (size_t position = 0; position < newText.size();) {
        const size_t start = position;
        const char32_t character = NextCharacter(newText, position);
        if (!Takes(character)) continue;
        if (limit > 0 && ++count > limit) break;
        taken += newText.substr(start, position - start);
    }
    if (taken == text) return;
    text = std::move(taken);
    Show();
    changed.Call(text);
}

void TextField::SetFocused(bool yes) {
    if (yes == focused) return;
    focused = yes;
    Show();
    if (!focused) ended.Call(text);
}

void TextField::EachFrame() {
    if (!focused) return;
    const Input& input = GetScene().Input();
    std::string typed = text;
    for (const char character : input.TypedText()) {
        if (character == '\b') {
            RemoveLast(typed);
        } else if (character != '\n') {
            typed += character;
        }
    }
    SetText(typed);

    bool ends = input.TypedText().find('\n') != std::string::npos || input.WasKeyPressed("Escape");
    for (const Touch& touch : input.Touches()) {
        const Drawable* touched = GetScene().Touches().TouchableAt(touch.position);
        const bool isOwn =
            touched && (&touched->Object() == &Object() || touched->Object().IsBelow(Object()));
        if (touch.phase == TouchPhase::Began && !isOwn) ends = true;
    }
    if (ends) SetFocused(false);

    const bool caret =
        focused && std::fmod(FrameLoop::Current().UnscaledTime(), 2 * blinkSeconds) < blinkSeconds;
    if (caret != showsCaret) Show();
}

void TextField::Show() {
    showsCaret = focused && std::fmod(FrameLoop::Current().UnscaledTime(), 2 * blinkSeconds) < blinkSeconds;
    if (label) label->SetText(showsCaret ? text + "|" : text);
    if (placeholder) placeholder->Object().SetActive(text.empty() && !focused);
}

void TextField::Describe(Fields& fields) {
    fields.Add("label", label)
        .Add("placeholder", placeholder)
        .Add("text", text)
        .Add("limit", limit)
        .Choice("content", content,
                {{"anything", TextFieldContent::Anything},
                 {"letters and digits", TextFieldContent::LettersAndDigits},
                 {"digits", TextFieldContent::Digits}});
}

}  // namespace engine
