#pragma once

#include "engine/core/listeners.h"
#include "engine/scene/component.h"

#include <optional>
#include <string>

namespace engine {
class Slider;
class TextField;
}  // namespace engine

namespace tools {

// These tell of what the designer types or moves, and never of what they are given to show.

// Lies beside a TextField.
class TextInput : public engine::Component {
public:
    const std::string& Text() const;
    bool IsFocused() const;
    void SetText(std::string_view text);

    void WhenCreated() override;

    engine::Listeners<const std::string&> onTextChanged;

private:
    engine::TextField* inputField = nullptr;
    engine::Subscription listening;
    bool isShowing = false;
};

// Text that is no number raises nothing.
template <typename T>
class NumberInputField final : public TextInput {
public:
    NumberInputField();

    // With so many decimals, or as short as it can be.
    void SetValue(T value, std::optional<int> decimals = {});
    T GetValue(T defaultValue) const;

    engine::Listeners<T> onValueChanged;

private:
    engine::Subscription parsing;
};

using IntInputField = NumberInputField<int>;
using FloatInputField = NumberInputField<float>;

// A slider and a field that follow each other. The field takes numbers beyond the slider's range too.
template <typename T>
class NumberSlider final : public engine::Component {
public:
    NumberSlider(engine::Slider& slider, NumberInputField<T>& inputField, std::optional<int> decimals);

    void SetValue(T value);
    void SetSlider(T value);
    void SetInputField(T value) { inputField.SetValue(value, decimals); }

    engine::Listeners<T> onValueChanged;

private:
    engine::Slider& slider;
    NumberInputField<T>& inputField;
    std::optional<int> decimals;
    engine::Subscription sliding, typing;
};

using IntSlider = NumberSlider<int>;
using FloatSlider = NumberSlider<float>;

}  // namespace tools
