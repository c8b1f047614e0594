#pragma once

#include "engine/core/listeners.h"
#include "engine/scene/component.h"
#include "engine/scene/touch_events.h"

#include <string>
#include <string_view>

namespace engine {

class TextLabel;

enum class TextFieldContent { Anything, LettersAndDigits, Digits };

// A line to type into. A tap begins the typing; a tap elsewhere, Return or Escape ends it.
class TextField final : public Component, public ClickListener {
public:
    const std::string& Text() const { return text; }
    // Shortened to the limit; characters that the field doesn't take are left out.
    void SetText(std::string_view newText);
    void SetLabels(TextLabel* shown, TextLabel* whileEmpty);
    void SetLimit(int characters) { limit = characters; }
    void SetContent(TextFieldContent allowed) { content = allowed; }

    bool IsFocused() const { return focused; }
    void SetFocused(bool yes);

    [[nodiscard]] Subscription OnChange(Listeners<const std::string&>::Listener action) {
        return changed.Add(std::move(action));
    }
    // When the typing ends.
    [[nodiscard]] Subscription OnEnd(Listeners<const std::string&>::Listener action) {
        return ended.Add(std::move(action));
    }

    void WhenCreated() override { Show(); }
    void WhenDisabled() override { SetFocused(false); }
    void EachFrame() override;
    void OnPointerClick(const PointerEvent&) override { SetFocused(true); }
    void Describe(Fields& fields) override;

private:
    bool Takes(char32_t character) const;
    void Show();

    TextLabel* label = nullptr;
    TextLabel* placeholder = nullptr;  // shown while there is no text
    std::string text;
    int limit = 0;  // 0: none
    TextFieldContent content = TextFieldContent::Anything;
    bool focused = false;
    bool showsCaret = false;
    Listeners<const std::string&> changed, ended;
};

}  // namespace engine
