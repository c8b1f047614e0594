/*
 * Connects text fields and sliders to typed numbers and keeps a slider and its field in step.
 * Typed text goes from the field through TextInput to NumberInputField, which parses it and
 * reports numbers to NumberSlider. Values set by code take silent paths, so listeners hear of the
 * user's changes and the two controls do not set each other off in turn.
 */
#include "tools/panel/value_controls.h"

#include "engine/core/encoding/utf8.h"
#include "engine/core/parse_number.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/slider.h"
#include "engine/ui/text_field.h"

#include <cmath>

#include <fmt/format.h>

namespace tools {
namespace {

// Gives nothing for text that does not parse and for infinity or NaN. One leading plus is dropped
// first, so " +5 " is read as 5.
template <typename T>
std::optional<T> NumberIn(std::string_view text) {
    text = engine::Trim(text);
    if (text.starts_with('+')) text.remove_prefix(1);
    const std::optional<T> number = engine::ParseNumber<T>(text);
    return number && std::isfinite(*number) ? number : std::nullopt;
}

}  // namespace

const std::string& TextInput::Text() const {
    return inputField->Text();
}

bool TextInput::IsFocused() const {
    return inputField->IsFocused();
}

void TextInput::SetText(std::string_view text) {
    // While this is set, the field's change handler passes nothing on, so text shown by code does
    // not count as typed.
    isShowing = true;
    inputField->SetText(text);
    isShowing = false;
}

void TextInput::WhenCreated() {
    inputField = Object().Get<engine::TextField>();
    listening = inputField->OnChange([this](const std::string& text) {
        if (!isShowing) onTextChanged.Call(text);
    });
}

template <typename T>
NumberInputField<T>::NumberInputField()
    : parsing(onTextChanged.Add([this](const std::string& text) {
          // Text that is not yet a number, such as a lone minus sign, calls nobody, and listeners
          // keep the last number they got.
          if (const std::optional<T> number = NumberIn<T>(text)) onValueChanged.Call(*number);
      })) {}

template <typename T>
void NumberInputField<T>::SetValue(T value, std::optional<int> decimals) {
    // With two decimals 0.5 is shown as "0.50", and without a count as "0.5".
    SetText(decimals ? fmt::format("{:.{}f}", static_cast<double>(value), *decimals)
                     : fmt::format("{}", value));
}

template <typename T>
T NumberInputField<T>::GetValue(T defaultValue) const {
    return NumberIn<T>(Text()).value_or(defaultValue);
}

template <typename T>
NumberSlider<T>::NumberSlider(engine::Slider& slider, NumberInputField<T>& inputField,
                              std::optional<int> decimals)
    : slider(slider), inputField(inputField), decimals(decimals) {
    sliding = slider.OnChange([this](float position) {
        // The cast to int cuts off the fraction, so a position of 2.7 gives 2. Setting the field
        // is silent, which leaves the call below as the one report of this change.
        SetInputField(static_cast<T>(position));
        onValueChanged.Call(static_cast<T>(position));
    });
    // The text is left as typed, so the user's typing is not reformatted midway. Listeners get the
    // typed number itself, not the slider's position.
    typing = inputField.onValueChanged.Add([this](T value) {
        SetSlider(value);
        onValueChanged.Call(value);
    });
}

template <typename T>
void NumberSlider<T>::SetValue(T value) {
    SetSlider(value);
    SetInputField(value);
}

template <typename T>
void NumberSlider<T>::SetSlider(T value) {
    slider.SetValueSilently(static_cast<float>(value));
}

// The template bodies are in this source file, so another number type needs its own lines here or
// it will not link.
template class NumberInputField<int>;
template class NumberInputField<float>;
template class NumberSlider<int>;
template class NumberSlider<float>;

}  // namespace tools
