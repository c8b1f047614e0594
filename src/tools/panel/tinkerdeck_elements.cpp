/*
 * Passes calls on the panel's controls to the engine widgets behind them and moves their values to
 * and from the preferences. The base class decides whether there is a key to load or save under,
 * and a control with a value supplies the two transfers. Loading happens when the control is
 * created, while saving waits for a call of Save and does not follow from a change. The slider
 * also rounds its value and shows it as text.
 */
#include "tools/panel/tinkerdeck_elements.h"

#include "engine/core/preferences.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "engine/ui/button.h"
#include "engine/ui/slider.h"
#include "engine/ui/text_field.h"
#include "engine/ui/toggle.h"
#include "tools/panel/cheat_manager.h"

#include <cmath>

#include <fmt/format.h>

namespace tools {

using engine::Preferences;

void TinkerdeckElement::Load() {
    // The check for a stored value lets a control keep the state it was set up with until
    // something has been saved under its key.
    if (!key.empty() && Preferences::Current().HasKey(key)) LoadFrom(key);
}

void TinkerdeckElement::Save() const {
    if (!key.empty()) SaveTo(key);
}

void TinkerdeckElement::Describe(engine::Fields& fields) {
    fields.Add("key", key);
}

void TinkerdeckButton::Initialize(const CheatInfo& info) {
    Object().SetLocalScale(1);
    Object().SetName(info.attribute.ButtonName);
    text->SetText(info.attribute.ButtonName);
    // The listener holds its own copy of the info, so the caller's may go away. It is added to
    // those already there, which is why WhenDisabled has to clear them before the next use.
    button->AddListener([info] { info.Invoke(); });
}

bool TinkerdeckButton::Interactable() const {
    return button->IsInteractable();
}

void TinkerdeckButton::SetInteractable(bool yes) {
    button->SetInteractable(yes);
}

void TinkerdeckButton::WhenDisabled() {
    // The action is gone after this, so a button that is enabled again needs a new Initialize.
    button->RemoveAllListeners();
}

void TinkerdeckButton::Describe(engine::Fields& fields) {
    TinkerdeckElement::Describe(fields);
    fields.Add("button", button).Add("text", text);
}

const std::string& TinkerdeckInputField::Text() const {
    return inputField->Text();
}

void TinkerdeckInputField::SetText(const std::string& text) {
    inputField->SetText(text);
}

bool TinkerdeckInputField::Interactable() const {
    return inputField->IsInteractable();
}

void TinkerdeckInputField::SetInteractable(bool yes) {
    inputField->SetInteractable(yes);
}

void TinkerdeckInputField::LoadFrom(const std::string& key) {
    SetText(Preferences::Current().GetString(key));
}

void TinkerdeckInputField::SaveTo(const std::string& key) const {
    Preferences::Current().SetString(key, Text());
}

void TinkerdeckInputField::Describe(engine::Fields& fields) {
    TinkerdeckElement::Describe(fields);
    fields.Add("inputField", inputField);
}

float TinkerdeckSliderField::Value() const {
    return slider->Value();
}

void TinkerdeckSliderField::SetValue(float value) {
    slider->SetValue(value);
}

bool TinkerdeckSliderField::Interactable() const {
    return slider->IsInteractable();
}

void TinkerdeckSliderField::SetInteractable(bool yes) {
    slider->SetInteractable(yes);
}

void TinkerdeckSliderField::OnChangeSlider(float value) {
    // A half goes to the even neighbour.
    const float rounded = isInteger ? std::nearbyint(value) : std::nearbyint(value * 10) / 10;
    // Set silently because this runs as the slider's own change handler, and a set that notified
    // would enter it again.
    slider->SetValueSilently(rounded);
    RedrawText(rounded);
}

// The text is optional, and without it the slider still works. A value of 3 reads "x3" as an
// integer and "x3.0" otherwise.
void TinkerdeckSliderField::RedrawText(float value) {
    if (!sliderText) return;
    sliderText->SetText(isInteger ? fmt::format("x{}", static_cast<int>(value))
                                  : fmt::format("x{:.1f}", value));
}

// Replaces the base version and so has to call Load itself. The loaded or initial value is then
// rounded and shown by a direct call, since the handler is connected last.
void TinkerdeckSliderField::WhenCreated() {
    Load();
    OnChangeSlider(Value());
    sliding = slider->OnChange([this](float value) { OnChangeSlider(value); });
}

void TinkerdeckSliderField::LoadFrom(const std::string& key) {
    // The current value is the fallback, so a read that finds nothing leaves the slider where it
    // was.
    SetValue(Preferences::Current().GetFloat(key, Value()));
}

void TinkerdeckSliderField::SaveTo(const std::string& key) const {
    Preferences::Current().SetFloat(key, Value());
}

void TinkerdeckSliderField::Describe(engine::Fields& fields) {
    TinkerdeckElement::Describe(fields);
    fields.Add("slider", slider).Add("sliderText", sliderText).Add("isInteger", isInteger);
}

bool TinkerdeckToggle::IsOn() const {
    return toggle->IsOn();
}

void TinkerdeckToggle::SetOn(bool on) {
    toggle->SetOn(on);
}

bool TinkerdeckToggle::Interactable() const {
    return toggle->IsInteractable();
}

void TinkerdeckToggle::SetInteractable(bool yes) {
    toggle->SetInteractable(yes);
}

void TinkerdeckToggle::LoadFrom(const std::string& key) {
    // Save writes 0 or 1, but any number other than 0 is read as on.
    SetOn(Preferences::Current().GetInt(key) != 0);
}

void TinkerdeckToggle::SaveTo(const std::string& key) const {
    Preferences::Current().SetInt(key, IsOn() ? 1 : 0);
}

void TinkerdeckToggle::Describe(engine::Fields& fields) {
    TinkerdeckElement::Describe(fields);
    fields.Add("toggle", toggle);
}

TinkerdeckComponentCtrl::TinkerdeckComponentCtrl(TinkerdeckLabel& label, TinkerdeckButton& button,
                                                 std::function<void()> callback)
    : _label(label), _button(button) {
    // Without a callback nothing is connected, and the pair merely holds its label and control.
    if (callback) listening = button.Button().OnClick(std::move(callback));
}

TinkerdeckComponentCtrl::TinkerdeckComponentCtrl(TinkerdeckLabel& label, TinkerdeckSliderField& slider,
                                                 std::function<void()> callback)
    : _label(label), _slider(slider) {
    // The slider reports its new value, which the callback does not take; the wrapper drops it.
    // Whoever needs the value reads it from the slider field.
    if (callback)
        listening = slider.Slider().OnChange([callback = std::move(callback)](float) { callback(); });
}

}  // namespace tools
