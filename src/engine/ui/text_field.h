#pragma once

#include "engine/core/listeners.h"
#include "engine/ui/selectable.h"

#include <string>
#include <string_view>

namespace engine {

class Image;
class TextLabel;

enum class TextFieldContent { Anything, LettersAndDigits, Digits, Integer, Decimal };

// Return submits the first two, and begins a new line in the third.
enum class TextFieldLines { One, Wrapped, Several };

// A text to type into. A tap begins the typing and sets the caret; a tap elsewhere, Escape or submitting ends
// it. The label shows as much as its rectangle holds, and scrolls with the caret.
class TextField final : public Selectable, public ClickListener {
public:
    using TextListener = Listeners<const std::string&>::Listener;

    TextField();

    const std::string& Text() const { return text; }
    // Shortened to the limit; characters that the field doesn't take are left out.
    void SetText(std::string_view newText);
    void SetLabels(TextLabel* shown, TextLabel* whileEmpty);
    // In UTF-16 units, as the servers count; 0 is none.
    int Limit() const { return limit; }
    void SetLimit(int units) { limit = units; }
    void SetContent(TextFieldContent allowed) { content = allowed; }
    void SetLines(TextFieldLines kind);
    // The byte of the text before which it stands.
    size_t Caret() const { return caret; }

    bool IsFocused() const { return focused; }
    void SetFocused(bool yes);

    // When the typing begins, whenever the text really changed, at Return, and when the typing ends in any
    // way.
    [[nodiscard]] Subscription OnSelected(TextListener action) { return selected.Add(std::move(action)); }
    [[nodiscard]] Subscription OnChange(TextListener action) { return changed.Add(std::move(action)); }
    [[nodiscard]] Subscription OnSubmit(TextListener action) { return submitted.Add(std::move(action)); }
    [[nodiscard]] Subscription OnEnd(TextListener action) { return ended.Add(std::move(action)); }

    void WhenCreated() override;
    void WhenDisabled() override;
    void EachFrame() override;
    void OnPointerClick(const PointerEvent& event) override;
    void OnDeselect() override;
    void Describe(Fields& fields) override;

private:
    bool Takes(char32_t character) const;
    // As much of it as the field takes, at the caret.
    void Insert(std::string_view typed);
    void Type(std::string_view typed);
    void Press(char key);
    // Where the caret goes when it is moved to a point seen from its middle, in lines and design units.
    size_t CaretBeside(float rightwards, float linesUp);
    // Listeners get a copy: they may change the text.
    void Tell(const Listeners<const std::string&>& listeners) const { listeners.Call(std::string(text)); }

    void PrepareLabel();
    void Show();
    void FollowCaret();

    TextLabel* label = nullptr;
    TextLabel* placeholder = nullptr;  // shown while there is no text
    Image* caretBar = nullptr;
    Image* compositionLine = nullptr;
    std::string text;
    std::string composition;  // shown at the caret until the keyboard has made up its mind
    size_t caret = 0;
    int limit = 0;
    TextFieldContent content = TextFieldContent::Anything;
    TextFieldLines lines = TextFieldLines::One;
    bool focused = false;
    double blinkStart = 0;
    Listeners<const std::string&> selected, changed, submitted, ended;
};

// Whether one of the scene's fields has the keyboard. Every key is then the field's.
bool IsTyping(Scene& scene);

}  // namespace engine
